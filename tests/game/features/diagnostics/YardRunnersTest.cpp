/*
 * Lets the runners of the proving ground move for ten simulated minutes and checks that they
 * neither stall, float nor enter solids, then tests the navigation mesh, the stairs and the gun on
 * their own. Watch keeps the state of one runner between checks, while LoadYard gives all tests
 * the same seed and start.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/Trail.h"
#include "engine/physics/Physics.h"
#include "game/features/diagnostics/yard/YardCamera.h"
#include "game/features/diagnostics/yard/YardScore.h"
#include "support/Stage.h"

using namespace engine;

namespace {

void LoadYard(Stage& stage) {
    stage.random.Seed(17);
    stage.scenes.Load("ProvingGround");
    stage.RunFrames(2);
}

/// Checks that a runner keeps going, on the ground and outside of all solids.
struct Watch {
    void Check() {
        const glm::vec3 feet = agent->Owner().WorldPosition();
        const std::string where = fmt::format("at {}, {}, {} after {} s", feet.x, feet.y, feet.z, Time().scaled);
        // The anchor moves on once the runner is at least 1 unit away from it. Staying within that
        // circle for 3 s is a stall, even if the runner keeps pacing about.
        if (glm::distance(feet, anchor) >= 1) anchor = feet, anchorTime = Time().scaled;
        ASSERT_LT(Time().scaled - anchorTime, 3) << "stalls " << where;

        const LayerMask terrain = LayerMask::Of({"Terrain"});
        Physics& physics = Physics::Current();
        // Starts 1 above the feet and reaches 1 below them, so it also finds ground that lies
        // slightly higher.
        const auto ground = physics.Raycast(feet + glm::vec3(0, 1, 0), {0, -1, 0}, 2, terrain, Triggers::Ignore);
        ASSERT_TRUE(ground) << "floats " << where;
        ASSERT_NEAR(ground->point.y, feet.y, .25f) << where;  // it eases over a step
        // The sphere spans .45 to .75 above the feet, which keeps the floor and low steps out of
        // it.
        ASSERT_TRUE(physics.OverlapSphere(feet + glm::vec3(0, .6f, 0), .15f, terrain, Triggers::Ignore).empty())
            << "stands in a solid " << where;
    }

    NavAgent* agent;
    glm::vec3 anchor{0};
    double anchorTime = 0;
};

class YardRunnersAt : public testing::TestWithParam<int> {};

TEST_P(YardRunnersAt, NeitherStallNorFloatForTenMinutes) {
    Stage stage;
    LoadYard(stage);
    std::vector<Watch> watches;
    for (NavAgent* agent : stage.scenes.FindAll<NavAgent>()) watches.push_back({agent});
    ASSERT_EQ(watches.size(), 9u);
    float highest = 0;
    // 6000 tenths of a second are ten minutes. Frames run until the clock reaches the next tenth,
    // so the checks come equally often at any frame rate.
    for (int tenth = 0; tenth < 6000; ++tenth) {
        while (Time().scaled < .2 + tenth * .1) stage.loop.RunFrame(1. / GetParam());
        for (Watch& watch : watches) {
            // A failed ASSERT leaves just Check(); this wrapper ends the test as well.
            ASSERT_NO_FATAL_FAILURE(watch.Check());
            highest = std::max(highest, watch.anchor.y);
        }
    }
    EXPECT_GT(stage.scenes.Find<YardScore>()->arrivals, 800);
    // The top of the stairs lies at 2.8, so somebody has to have been up there, and nobody higher.
    EXPECT_NEAR(highest, 2.8f, .02f);
}
INSTANTIATE_TEST_SUITE_P(FrameRates, YardRunnersAt, testing::Values(30, 60, 144));

TEST(YardRunners, FindNoPlaceInOrOnTheClosedHouse) {
    Stage stage;
    LoadYard(stage);
    const glm::vec3 house = stage.Find("house").WorldPosition();
    // Half-unit steps cover 2.5 to either side in x and 2 in z, at floor height and 3 above it.
    for (int x = -5; x <= 5; ++x)
        for (int z = -4; z <= 4; ++z)
            for (float height : {0.f, 3.f})
                EXPECT_FALSE(NavMesh::Sample(house + glm::vec3(.5 * x, height, .5 * z), .5f)) << x << ", " << z;
    // A place 4 units off is found, so the misses above are due to the house and not to a missing
    // mesh.
    EXPECT_TRUE(NavMesh::Sample(house + glm::vec3(4, 0, 0), .5f));
}

TEST(YardRunners, TakeTheStairs) {
    Stage stage;
    LoadYard(stage);
    const NavPath path = NavMesh::FindPath({-19, 0, 0}, {-19, 2.8f, 9});
    EXPECT_EQ(path.status, NavPath::Status::Complete);
    // The straight line is sqrt(81 + 7.84), about 9.4, which leaves little room for a detour.
    EXPECT_LT(path.Length(), 10);
}

TEST(YardGun, StrikesSparksWhereItAimsAndThrowsABallWithATrail) {
    Stage stage;
    LoadYard(stage);
    // Both stay held: the mouse button fires and G throws the ball.
    for (Key key : {Key::MouseLeft, Key::G}) stage.Get<Input>().ReportKey(key, true);
    stage.Run(.2);
    const Extent sparks = stage.Find("Sparks(Clone)").Get<ParticleSystem>()->WorldExtent();
    // Sparks spread out, so the distance is taken from their whole extent and not from a single
    // point.
    EXPECT_LT(sparks.DistanceTo(stage.scenes.Find<YardCamera>()->AimPoint()), .1f);
    EXPECT_GT(stage.scenes.Find<Trail>()->WorldExtent().Size().z, 1);
}

}  // namespace
