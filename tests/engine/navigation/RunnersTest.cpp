#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "support/Stage.h"

using namespace engine;

namespace {

void LoadCourse(Stage& stage) {
    stage.Load("course: Maps/Course");
    stage.Load("navigation: NavMesh places=start layers=Terrain\nstart");
    stage.random.Seed(17);
}

/// A soldier who runs from one random place to the next, and must keep going, on the ground and outside of all solids.
struct Runner {
    static constexpr glm::vec3 MIDDLE{-18, 1.4f, 4}, HALF_AREA{11, 1.4f, 15};

    static glm::vec3 RandomPlace() {
        Random& random = Random::Current();
        const auto any = [&] { return random.Range(-1.f, 1.f); };
        while (true)
            if (const auto place = NavMesh::Sample(MIDDLE + HALF_AREA * glm::vec3(any(), any(), any()), 1))
                return *place;
    }
    void GoOn() {
        constexpr float SHORTEST_RUN = 4;
        if (agent->HasPath() || agent->IsPathPending()) return;
        const glm::vec3 goal = RandomPlace();
        if (glm::distance(goal, agent->Owner().WorldPosition()) >= SHORTEST_RUN) runs += agent->SetDestination(goal);
    }
    void Check() {
        const glm::vec3 feet = agent->Owner().WorldPosition();
        const std::string where = fmt::format("at {}, {}, {} after {} s", feet.x, feet.y, feet.z, Time().scaled);
        if (glm::distance(feet, anchor) >= 1) anchor = feet, anchorTime = Time().scaled;
        ASSERT_LT(Time().scaled - anchorTime, 3) << "stalls " << where;

        const LayerMask terrain = LayerMask::Of({"Terrain"});
        Physics& physics = Physics::Current();
        const auto ground = physics.Raycast(feet + glm::vec3(0, 1, 0), {0, -1, 0}, 2, terrain, Triggers::Ignore);
        ASSERT_TRUE(ground) << "floats " << where;
        ASSERT_NEAR(ground->point.y, feet.y, .25f) << where;  // it eases over a step
        ASSERT_TRUE(physics.OverlapSphere(feet + glm::vec3(0, .6f, 0), .15f, terrain, Triggers::Ignore).empty())
            << "stands in a solid " << where;
    }

    NavAgent* agent;
    int runs = 0;
    glm::vec3 anchor{0};
    double anchorTime = 0;
};

class RunnersAt : public testing::TestWithParam<int> {};

TEST_P(RunnersAt, NeitherStallNorFloatForTenMinutes) {
    Stage stage;
    LoadCourse(stage);
    std::vector<Runner> runners;
    for (int priority = 1; priority <= 9; ++priority) {
        const glm::vec3 place = Runner::RandomPlace();
        runners.push_back({stage
                               .Load(fmt::format("runner at={},{},{} layer=Enemy: NavAgent speed=3.8 priority={}",
                                                 place.x, place.y, place.z, priority))
                               .Get<NavAgent>()});
    }
    float highest = 0;
    for (int tenth = 0; tenth < 6000; ++tenth) {
        while (Time().scaled < .2 + tenth * .1) {
            for (Runner& runner : runners) runner.GoOn();
            stage.loop.RunFrame(1. / GetParam());
        }
        for (Runner& runner : runners) {
            ASSERT_NO_FATAL_FAILURE(runner.Check());
            highest = std::max(highest, runner.anchor.y);
        }
    }
    int runs = 0;
    for (const Runner& runner : runners) runs += runner.runs;
    EXPECT_GT(runs, 800);
    EXPECT_NEAR(highest, 2.8f, .02f);
}
INSTANTIATE_TEST_SUITE_P(FrameRates, RunnersAt, testing::Values(30, 60, 144));

TEST(Runners, FindNoPlaceInOrOnAClosedHouse) {
    Stage stage;
    LoadCourse(stage);
    const glm::vec3 house = stage.Find("house").WorldPosition();
    for (int x = -5; x <= 5; ++x)
        for (int z = -4; z <= 4; ++z)
            for (float height : {0.f, 3.f})
                EXPECT_FALSE(NavMesh::Sample(house + glm::vec3(.5 * x, height, .5 * z), .5f)) << x << ", " << z;
    EXPECT_TRUE(NavMesh::Sample(house + glm::vec3(4, 0, 0), .5f));
}

TEST(Runners, TakeTheStairs) {
    Stage stage;
    LoadCourse(stage);
    const NavPath path = NavMesh::FindPath({-19, 0, 0}, {-19, 2.8f, 9});
    EXPECT_EQ(path.status, NavPath::Status::Complete);
    EXPECT_LT(path.Length(), 10);
}

}  // namespace
