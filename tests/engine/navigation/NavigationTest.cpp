#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/RigidBody.h"
#include "support/Stage.h"

using namespace engine;

namespace {

/// A wall at x = 0 has a door at z = 8; behind it stand a solid block, a crate that moves and a trigger.
/// The island is marked, and out of reach.
constexpr std::string_view GROUNDS = R"(
navigation: NavMesh places=start,islander
start at=-5,0,0
islander at=30,0,0
ground at=0,-0.5,0 scale=30,1,30: BoxCollider
island at=30,-0.5,0 scale=6,1,6: BoxCollider
wall at=0,1.5,-4 scale=0.4,3,22: BoxCollider
wallEnd at=0,1.5,12 scale=0.4,3,6: BoxCollider
block at=8,2,-8 scale=6,4,6: BoxCollider
crate at=8,1,8 scale=2,2,2: BoxCollider moves=true
puddle at=8,1,2 scale=2,2,2: BoxCollider isTrigger=true
)";

struct Navigation : testing::Test, Stage {
    NavAgent& AddAgent(const glm::vec3& at, std::string_view more = "") {
        return *Load(fmt::format("agent at={},{},{}: NavAgent {}", at.x, at.y, at.z, more)).Get<NavAgent>();
    }
    void RunToArrival(NavAgent& agent, double seconds, const std::function<void()>& eachFrame = [] {}) {
        RunUntil([&] { return eachFrame(), !agent.HasPath() && !agent.IsPathPending(); }, seconds);
    }
    static float DistanceOf(const Component& from, const glm::vec3& to) {
        return glm::distance(from.Owner().WorldPosition(), to);
    }
};

TEST_F(Navigation, SamplesLieOnlyWhereMarkedPlacesLeadTo) {
    Load(GROUNDS);
    const std::tuple<glm::vec3, float, bool> cases[] = {
        {{-5, 0, 0}, .2f, true}, {{8, 0, 8}, .2f, true},  {{8, 0, 2}, .2f, true},       {{30, 0, 0}, .2f, true},
        {{8, 0, -8}, 3, false},  {{8, 4, -8}, 3, false},  {{8, 0, -8}, 4, true},        {{0, 0, 0}, .3f, false},
        {{17, 2, 17}, 3, false}, {{NAN, 0, 0}, 9, false}, {{90, 0, 90}, INFINITY, true}};
    for (const auto& [point, distance, isFound] : cases) {
        const auto found = NavMesh::Sample(point, distance);
        EXPECT_EQ(found.has_value(), isFound) << point.x << "," << point.y << "," << point.z << " within " << distance;
        EXPECT_NEAR(found.value_or(glm::vec3(0)).y, 0, .11f);
    }
}

TEST_F(Navigation, APathIsWholeOrEndsAsNearAsItCan) {
    Load(GROUNDS);
    const NavPath whole = NavMesh::FindPath({-5, 0, 0}, {5, 0, 0});
    EXPECT_EQ(whole.status, NavPath::Status::Complete);
    EXPECT_NEAR(whole.Length(), 18.4f, .6f);
    EXPECT_NEAR(whole.corners.at(1).z, 7.3f, .5f);

    const NavPath partial = NavMesh::FindPath({-5, 0, 0}, {30, 0, 0});
    ASSERT_EQ(partial.status, NavPath::Status::Partial);
    EXPECT_NEAR(partial.corners.back().x, 14.5f, .5f);
    EXPECT_EQ(NavMesh::FindPath({-5, 0, 0}, {8, 0, -8}).status, NavPath::Status::Partial);
    EXPECT_EQ(NavMesh::FindPath({-5, 9, 0}, {5, 0, 0}).status, NavPath::Status::Invalid);
}

TEST(NavMesh, ClimbsWhatASoldierCan) {
    const std::pair<std::string_view, bool> cases[] = {{"at=0,0,6 scale=6,0.5,6", true},
                                                       {"at=0,0,6 scale=6,1,6", false},
                                                       {"at=0,1.5,6 rotation=-39,0,0 scale=4,0.2,8", true},
                                                       {"at=0,1.5,6 rotation=-45,0,0 scale=4,0.2,8", false}};
    for (const auto& [place, isClimbed] : cases) {
        Stage stage;
        stage.Load("navigation: NavMesh\nground at=0,-0.5,0 scale=30,1,30: BoxCollider");
        const glm::vec3 top = stage.Load(fmt::format("rise {}: BoxCollider", place)).ToWorld({0, .5f, 0});
        EXPECT_EQ(NavMesh::FindPath({0, 0, -5}, top).status == NavPath::Status::Complete, isClimbed) << place;
    }
}

TEST_F(Navigation, AnAgentWalksToAGoalBesideAWallAndHoldsItsBody) {
    Load(GROUNDS);
    auto& agent = AddAgent({-5, 0, 0}, "speed=4, CapsuleCollider center=0,1,0, RigidBody, NavObstacle center=0,1,0");
    const auto& body = *agent.Owner().Get<RigidBody>();
    ASSERT_TRUE(agent.SetDestination({.7f, 0, 0}));
    EXPECT_TRUE(agent.IsPathPending());
    EXPECT_FALSE(agent.HasPath());
    Stage::Run(.5);
    ASSERT_GE(agent.Corners().size(), 3u);
    EXPECT_LT(DistanceOf(agent, agent.Corners()[0]), .15f);
    EXPECT_NEAR(glm::length(agent.Velocity()), 4, .1f);
    EXPECT_TRUE(body.IsKinematic());

    agent.SetStopped(true);
    Stage::Run(.3);
    const glm::vec3 rest = agent.Owner().WorldPosition();
    Stage::Run(1);
    EXPECT_LT(DistanceOf(agent, rest), .001f);
    agent.SetStopped(false);
    RunToArrival(agent, 4.5, [&] { EXPECT_NEAR(agent.Owner().WorldPosition().y, 0, .01f); });
    EXPECT_LT(DistanceOf(agent, {.7f, 0, 0}), .45f);
    EXPECT_EQ(agent.Owner().Rotation(), glm::quat(1, 0, 0, 0));
    agent.SetEnabled(false);
    EXPECT_FALSE(body.IsKinematic());
}

TEST_F(Navigation, WarpingEndsAPathAndBeingMovedDoesNot) {
    Load(GROUNDS);
    auto& agent = AddAgent({-5, 0, 0});
    agent.SetDestination({5, 0, 0});
    RunFrames(5);
    agent.Owner().SetPosition({5, 0, -3});
    RunToArrival(agent, 1.5);
    EXPECT_LT(DistanceOf(agent, {5, 0, 0}), .45f);

    agent.SetDestination({-5, 0, 0});
    RunFrames(5);
    EXPECT_TRUE(agent.Warp({30, 0, 0}));
    RunFrames(5);
    EXPECT_FALSE(agent.HasPath());
    EXPECT_LT(DistanceOf(agent, {30, 0, 0}), .01f);
}

TEST_F(Navigation, AnAgentSteersAroundAnObstacle) {
    Load(GROUNDS);
    const auto& barrel = *Load("barrel at=-6,0,0: NavObstacle center=0,1,0").Get<NavObstacle>();
    auto& agent = AddAgent({-6, 0, -6});
    agent.SetDestination({-6, 0, 6});
    RunToArrival(agent, 5, [&] { EXPECT_GT(DistanceOf(barrel, agent.Owner().WorldPosition()), .8f); });
    EXPECT_EQ(barrel.Owner().Position(), glm::vec3(-6, 0, 0));
}

TEST_F(Navigation, TwoGroupsGetThroughOneDoorAgainstEachOther) {
    Load(GROUNDS);
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 8; ++i) {
        const float side = i % 2 ? 1 : -1, z = 5 + float(i);
        agents.push_back(&AddAgent({4 * side, 0, z}, fmt::format("priority={}", i)));
        agents.back()->SetDestination({-9 * side, 0, z});
    }
    Stage::Run(10);
    for (NavAgent* agent : agents) EXPECT_LT(DistanceOf(*agent, agent->Destination()), 1);
}

TEST_F(Navigation, NothingBreaksWithoutAMeshOrOffIt) {
    auto& agent = AddAgent({-5, 0, 0}, ", NavObstacle");
    const auto expectIdle = [&] {
        const glm::vec3 place = agent.Owner().Position();
        EXPECT_FALSE(agent.SetDestination({1, 0, 1}));
        RunFrames(3);
        EXPECT_FALSE(agent.IsOnMesh());
        EXPECT_TRUE(agent.Corners().empty());
        EXPECT_EQ(agent.Owner().Position(), place);
    };
    expectIdle();
    SceneObject& overNothing = Load("navigation: NavMesh");
    expectIdle();
    overNothing.DestroyNow();
    SceneObject& navigation = Load(GROUNDS);
    EXPECT_FALSE(agent.Warp({-5, 9, 0}));
    expectIdle();
    EXPECT_TRUE(agent.Warp({-5, 0, 0}));
    EXPECT_FALSE(agent.Warp({NAN, 0, 0}) || agent.SetDestination({0, INFINITY, 0}));
    agent.SetDestination({5, 0, 0});
    RunFrames(3);
    navigation.DestroyNow();
    expectIdle();
    EXPECT_EQ(Logged("not finite"), 1);
    EXPECT_THAT(errors, testing::IsEmpty());
}

}  // namespace
