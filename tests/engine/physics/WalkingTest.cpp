#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "support/Stage.h"

using namespace engine;

namespace {
constexpr float SPEED = 3.8f;

/// A soldier's body alone on the course, at so many frames a second.
struct Walking : testing::TestWithParam<int>, Stage {
    Walking() { Load("course: Maps/Course"); }
    ~Walking() override { EXPECT_THAT(errors, testing::IsEmpty()); }

    glm::vec3 Place() const { return body.Position(); }
    /// Sets his velocity in each frame, as a battle does. Without ground under his middle he cannot be steered.
    void Play(double seconds, const std::function<void()>& afterFrame = [] {}) {
        for (int frames = RoundToInt(seconds * GetParam()); frames > 0; --frames) {
            const glm::vec3 current = body.Velocity();
            const bool hasGround = Get<Physics>().Raycast(Place() + glm::vec3(0, 1, 0), {0, -1, 0}, 1.2f).has_value();
            body.SetVelocity(hasGround ? glm::vec3(velocity.x, current.y, velocity.z)
                                       : glm::vec3(current.x, -std::abs(current.y), current.z));
            loop.RunFrame(1. / GetParam());
            afterFrame();
        }
    }
    void Put(const glm::vec3& place) {
        velocity = {};
        body.SetPosition(place);
        Play(.1);
    }
    void Walk(float yaw, double seconds, const std::function<void()>& afterFrame = [] {}) {
        velocity = FromEuler({0, yaw, 0}) * glm::vec3(0, 0, SPEED);
        Play(seconds, afterFrame);
    }
    /// Expects him to keep the ground and his speed, and his drawn height not to jump.
    void ExpectFreeWalk(const glm::vec3& from, float yaw, double seconds, float endHeight) {
        SCOPED_TRACE(fmt::format("from {},{},{} at {} degrees", from.x, from.y, from.z, yaw));
        Put(from);
        float shown = body.Owner().Position().y;
        Walk(yaw, seconds, [&] {
            ASSERT_TRUE(body.IsGrounded());
            ASSERT_NEAR(glm::length(body.Velocity()), SPEED, .1);
            ASSERT_LT(std::abs(body.Owner().Position().y - shown), 7. / GetParam());
            shown = body.Owner().Position().y;
        });
        EXPECT_NEAR(Place().y, endHeight, .01);
    }
    /// How far he moves in a second.
    float Unrest() {
        float way = 0;
        Play(1, [&, last = Place()]() mutable { way += glm::distance(std::exchange(last, Place()), Place()); });
        return way;
    }

    RigidBody& body = *Load(R"(
walker layer=Player: RigidBody isWalking=true mass=1000 frozen=rotationX,rotationZ
  : CapsuleCollider center=0,0.95,0 radius=0.4 height=1.9)")
                           .Get<RigidBody>();
    glm::vec3 velocity{0};
};
}  // namespace

INSTANTIATE_TEST_SUITE_P(FrameRates, Walking, testing::Values(30, 60, 144));

TEST_P(Walking, TakesKerbStairsAndRampsWithoutLosingGroundOrSpeed) {
    for (float yaw : {0, 30, 60, 75})
        ExpectFreeWalk(glm::vec3(0, 0, 4) - FromEuler({0, yaw, 0}) * glm::vec3(0, 0, 2.5f), yaw, 1, .25f);
    ExpectFreeWalk({0, 0, 0}, 0, 3.6, 2.8f);
    ExpectFreeWalk({0, 2.8f, 14}, 180, 3.6, 0);
    ExpectFreeWalk({-19, 0, -1}, 0, 2.6, 2.8f);
    ExpectFreeWalk({-19, 2.8f, 9}, 180, 2.6, 0);
    ExpectFreeWalk({-19, 2.8f, 9}, 0, 2.4, 0);

    Put({0, 0, 3.5f});
    velocity = {0, 0, .2f};
    Play(4);
    EXPECT_NEAR(Place().y, .25, .001);
}

TEST_P(Walking, StandsStillOnSlopesAndRestsInCorners) {
    for (const glm::vec3& place : {glm::vec3(0, 1.4f, 9), glm::vec3(-19, 1.4f, 3.6f)}) {
        Put(place);
        EXPECT_EQ(Unrest(), 0);
        EXPECT_NEAR(Place().y, 1.4, .01);
    }
    for (const auto& [place, yaw] : {std::pair{glm::vec3(-12, 0, -3), 178.f}, {glm::vec3(5, 0, -8), 135.f}}) {
        Put(place);
        Walk(yaw, 3);
        EXPECT_LT(Unrest(), .01) << yaw;
    }
}

TEST_P(Walking, SlidesAlongWallsAndFallsOffEdges) {
    Put({-2, 2.8f, 15});
    Walk(45, 1, [&] { ASSERT_LT(Place().z, 15.61); });
    EXPECT_NEAR(body.Velocity().x, SPEED * std::sqrt(.5), .05);
    Put({0, 2.8f, 13});
    Walk(-90, 2);
    EXPECT_NEAR(Place().y, 0, .001);
    EXPECT_LT(Place().x, -6);

    Put({-11, .5f, 2});
    Walk(0, 1, [&, shown = .5f]() mutable {
        const float drop = std::exchange(shown, body.Owner().Position().y) - body.Owner().Position().y;
        ASSERT_LT(drop, 8. / GetParam());
    });
    EXPECT_NEAR(Place().y, 0, .001);
}

TEST_P(Walking, NeverClimbsHalfAMetreOr45Degrees) {
    for (float yaw : {-60, -30, 0, 20, 50}) {
        for (auto [goal, ahead] : {std::pair{glm::vec3(-11, 0, 1.5f), 0.f}, {glm::vec3(6.3f, 0, 13.5f), -90.f}}) {
            Put(goal - FromEuler({0, ahead + yaw, 0}) * glm::vec3(0, 0, 1));
            Walk(ahead + yaw, 1.5, [&] { ASSERT_NEAR(Place().y, 0, .1) << ahead << " + " << yaw; });
        }
    }
}

TEST_P(Walking, IsPressedThroughNoWallByAKinematicSoldier) {
    SceneObject& runner = Load(
        "runner at=0.1,0,-9 layer=Enemy: RigidBody isKinematic=true, "
        "CapsuleCollider center=0,0.95,0 radius=0.4 height=1.9");
    Put({0, 0, -6});
    Walk(180, .6);
    EXPECT_GT(glm::distance(Place(), runner.Position()), .78);
    Put({0, 0, -11.5f});
    Play(3, [&] {
        runner.SetPosition(MoveTowards(runner.Position(), {0, 0, -11.55f}, 5.f / float(GetParam())));
        ASSERT_GT(Place().z, -11.62);
    });
}

TEST_P(Walking, IsNeitherStuckNorUnderTheGroundInTenMinutesOfRandomWays) {
    random.Seed(std::uint64_t(GetParam()));
    const auto isFree = [&] {
        const glm::vec3 before = Place();
        return std::ranges::any_of(std::array{0, 90, 180, 270}, [&](int yaw) {
            Walk(float(yaw), .5);
            return glm::distance(Place(), before) > .7f;
        });
    };
    while (Time().scaled < 600 && !HasFailure()) {
        for (int turn = 0; turn < 6; ++turn) {
            Walk(random.Range(0.f, 360.f), random.Range(.1f, 2.f), [&] {
                const auto top =
                    Get<Physics>().Raycast(Place() + glm::vec3(0, 1, 0), {0, -1, 0}, 9, LayerMask::Of({"Terrain"}));
                ASSERT_TRUE(top && top->point.y < Place().y + .01f)
                    << Place().x << "," << Place().y << "," << Place().z;
            });
        }
        ASSERT_TRUE(isFree()) << Place().x << "," << Place().y << "," << Place().z;
    }
}
