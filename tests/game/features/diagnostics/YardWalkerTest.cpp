/*
 * Walks a physics body about the proving ground by reported keys and checks what the walker does
 * with its height, speed and place. The fixture's tests run at 30, 60 and 144 frames a second, so
 * limits on one frame's movement are divided by the rate. Put sets him down facing a direction,
 * Hold presses a key while Play runs frames, and a callback looks at him after each frame. The
 * last test does without the fixture and plays the scene through a line of commands.
 */
#include "game/features/diagnostics/yard/YardWalker.h"

#include "game/features/diagnostics/yard/YardCamera.h"
#include "support/Game.h"

using namespace engine;

namespace {
/// The proving ground at so many frames a second. The walker has it to himself.
struct Walking : testing::TestWithParam<int>, Stage {
    // Every body but the walker is destroyed at once, so nothing else that moves can stand in his
    // way or push him.
    Walking() {
        scenes.Load("ProvingGround");
        RunFrames();
        for (RigidBody* each : scenes.FindAll<RigidBody>()) {
            if (each->Name() == "walker") body = each;
            else each->Owner().DestroyNow();
        }
    }
    ~Walking() override { EXPECT_THAT(errors, testing::IsEmpty()); }

    glm::vec3 Place() const { return body->Position(); }
    void Play(double seconds, const std::function<void()>& eachFrame = [] {}) {
        // The frame count is rounded: 0.1 s at 144 frames a second is 14.4, so 14 frames run. The
        // callback comes after the frame and sees its result.
        for (int frames = RoundToInt(seconds * GetParam()); frames > 0; --frames) {
            loop.RunFrame(1. / GetParam());
            eachFrame();
        }
    }
    void Put(const glm::vec3& place, float yaw) {
        auto& camera = *scenes.Find<YardCamera>();
        // Turn takes a difference, so the present yaw is subtracted to make the argument an
        // absolute direction.
        camera.Turn(yaw - camera.Yaw(), 0);
        Play(.6);
        // Height is unfrozen before he is moved, so that he can settle on the ground in the 0.1 s
        // that follow.
        body->frozen.position.y = false;
        body->SetPosition(place);
        Play(.1);
    }
    void Hold(Key key, double seconds, const std::function<void()>& eachFrame = [] {}) {
        Get<Input>().ReportKey(key, true);
        Play(seconds, eachFrame);
        Get<Input>().ReportKey(key, false);
    }
    /// Walks ahead, and expects him to keep the ground and his speed, and his drawn height not to jump.
    void ExpectFreeWalk(const glm::vec3& from, float yaw, double seconds, float endHeight) {
        SCOPED_TRACE(fmt::format("from {},{},{} at {} degrees", from.x, from.y, from.z, yaw));
        Put(from, yaw);
        // The first half second is for gaining speed and goes unchecked.
        Hold(Key::W, .5);
        float shown = body->Owner().Position().y;
        Hold(Key::W, seconds - .5, [&] {
            ASSERT_TRUE(body->IsGrounded());
            ASSERT_NEAR(glm::length(body->Velocity()), YardWalker::SPEED, .1);
            // The drawn height is the owner's, not the body's. Seven metres a second allow 0.233
            // in a frame at 30 frames a second and 0.049 at 144.
            ASSERT_LT(std::abs(body->Owner().Position().y - shown), 7. / GetParam());
            shown = body->Owner().Position().y;
        });
        EXPECT_NEAR(Place().y, endHeight, .01);
    }
    /// How far he moves in a second.
    float Unrest() {
        float way = 0;
        // Adds up the way from frame to frame, so trembling that ends where it began still counts.
        Play(1, [&, last = Place()]() mutable { way += glm::distance(std::exchange(last, Place()), Place()); });
        return way;
    }

    Ref<RigidBody> body;
};
}  // namespace

INSTANTIATE_TEST_SUITE_P(FrameRates, Walking, testing::Values(30, 60, 144));

TEST_P(Walking, TakesKerbStairsAndRampsWithoutLosingGroundOrSpeed) {
    for (float yaw : {0, 30, 60, 75})
        ExpectFreeWalk(glm::vec3(0, 0, 4) - FromEuler({0, yaw, 0}) * glm::vec3(0, 0, 2.5f), yaw, 1, .25f);
    // Both climbs to 2.8 are also walked back down at yaw 180. The last walk goes on from the top
    // at x = -19 and comes down the far side.
    ExpectFreeWalk({0, 0, 0}, 0, 3.6, 2.8f);
    ExpectFreeWalk({0, 2.8f, 14}, 180, 3.6, 0);
    ExpectFreeWalk({-19, 0, -1}, 0, 2.6, 2.8f);
    ExpectFreeWalk({-19, 2.8f, 9}, 180, 2.6, 0);
    ExpectFreeWalk({-19, 2.8f, 9}, 0, 2.4, 0);

    // Without the walker component the bare body has to get up the kerb at 0.2 m/s, about 0.8 m in
    // four seconds.
    body->Owner().Get<YardWalker>()->SetEnabled(false);
    body->SetPosition({0, 0, 3.5f});
    Play(4, [&] { body->SetVelocity({0, 0, .2f}); });
    EXPECT_NEAR(Place().y, .25, .001);
}

TEST_P(Walking, StandsStillOnSlopesAndRestsInCorners) {
    for (const glm::vec3& place : {glm::vec3(0, 1.4f, 9), glm::vec3(-19, 1.4f, 3.6f)}) {
        Put(place, 0);
        // Exactly zero: even the slightest creep down the slope fails.
        EXPECT_EQ(Unrest(), 0);
        EXPECT_NEAR(Place().y, 1.4, .01);
    }
    for (const auto& [place, yaw] : {std::pair{glm::vec3(-12, 0, -3), 178.f}, {glm::vec3(5, 0, -8), 135.f}}) {
        Put(place, yaw);
        Hold(Key::W, 3);
        // Hold has let go of the key, and Unrest plays its own second, so the key is pressed again
        // by hand to keep him pushing into the corner.
        Get<Input>().ReportKey(Key::W, true);
        EXPECT_LT(Unrest(), .01) << yaw;
        Get<Input>().ReportKey(Key::W, false);
    }
}

TEST_P(Walking, SlidesAlongWallsAndFallsOffEdges) {
    Put({-2, 2.8f, 15}, 45);
    Hold(Key::W, 1, [&] { ASSERT_LT(Place().z, 15.61); });
    // The wall takes the part of his speed that points at it; at 45 degrees 0.707 of it is left
    // along x. No frame has run since the key was released, so this is still the walking speed.
    EXPECT_NEAR(body->Velocity().x, YardWalker::SPEED * std::sqrt(.5), .05);
    Put({0, 2.8f, 13}, -90);
    Hold(Key::W, 2);
    EXPECT_NEAR(Place().y, 0, .001);
    EXPECT_LT(Place().x, -6);

    Put({-11, .5f, 2}, 0);
    Hold(Key::W, 1, [&, shown = .5f]() mutable {
        // The exchange gives the height of the frame before, so a fall is positive. The first
        // frame is compared with the 0.5 he was put at.
        const float drop = std::exchange(shown, body->Owner().Position().y) - body->Owner().Position().y;
        ASSERT_LT(drop, 8. / GetParam());
    });
    EXPECT_NEAR(Place().y, 0, .001);
}

TEST_P(Walking, NeverClimbsHalfAMetreOr45Degrees) {
    for (float yaw : {-60, -30, 0, 20, 50}) {
        for (auto [goal, ahead] : {std::pair{glm::vec3(-11, 0, 1.5f), 0.f}, {glm::vec3(6.3f, 0, 13.5f), -90.f}}) {
            // He starts one metre short of the goal, and yaw turns his approach away from the
            // straight one.
            Put(goal - FromEuler({0, ahead + yaw, 0}) * glm::vec3(0, 0, 1), ahead + yaw);
            Hold(Key::W, 1.5, [&] { ASSERT_NEAR(Place().y, 0, .1) << ahead << " + " << yaw; });
        }
    }
}

TEST_P(Walking, IsPressedThroughNoWallByAKinematicSoldier) {
    SceneObject& runner = Load(
        "runner at=0.1,0,-9 layer=Enemy: RigidBody isKinematic=true, "
        "CapsuleCollider center=0,0.95,0 radius=0.4 height=1.9");
    Put({0, 0, -6}, 180);
    Hold(Key::W, .6);
    EXPECT_GT(glm::distance(Place(), runner.Position()), .78);
    Put({0, 0, -11.5f}, 0);
    Play(3, [&] {
        // The runner covers its 2.55 m at 5 m/s in about half a second and then stays almost on
        // the walker's own place, pressing him for the rest of the three seconds.
        runner.SetPosition(MoveTowards(runner.Position(), {0, 0, -11.55f}, 5.f / float(GetParam())));
        ASSERT_GT(Place().z, -11.62);
    });
}

TEST_P(Walking, IsNeitherStuckNorUnderTheGroundInTenMinutesOfRandomKeys) {
    // The rate is the seed, so each rate has its own walk, and the same one in every run.
    random.Seed(std::uint64_t(GetParam()));
    constexpr std::array KEYS{Key::W, Key::A, Key::S, Key::D, Key::LeftArrow, Key::RightArrow};
    // One of the four walking keys is enough. The distance is measured from the place before the
    // first key, so what several keys achieve adds up.
    auto isFree = [&] {
        const glm::vec3 before = Place();
        return std::ranges::any_of(std::span(KEYS).first(4), [&](Key key) {
            Hold(key, .5);
            return glm::distance(Place(), before) > .7f;
        });
    };
    // A failed ASSERT in a callback leaves just that callback, so the loop has to ask for failures
    // itself.
    while (Time().scaled < 600 && !HasFailure()) {
        for (int turn = 0; turn < 6; ++turn) {
            for (Key key : KEYS) Get<Input>().ReportKey(key, random.Value() < (key == Key::W ? .8 : .25));
            Play(random.Range(.1f, 2.f), [&] {
                // The ray starts a metre above him, so ground that he has sunk into by less than
                // that is still hit from above. No hit at all also fails.
                const auto top =
                    Get<Physics>().Raycast(Place() + glm::vec3(0, 1, 0), {0, -1, 0}, 9, LayerMask::Of({"Terrain"}));
                ASSERT_TRUE(top && top->point.y < Place().y + .01f)
                    << Place().x << "," << Place().y << "," << Place().z;
            });
        }
        for (Key key : KEYS) Get<Input>().ReportKey(key, false);
        ASSERT_TRUE(isFree()) << Place().x << "," << Place().y << "," << Place().z;
    }
}

TEST(ProvingGround, TheWalkerReachesTheWallAndShootsAtIt) {
    Game game;
    game.scenes.Load("ProvingGround");
    game.Take("--wait 0.1 --hold W 6 --hold Mouse0 1 --hold G 0.1");
    EXPECT_THAT(game.Read(),
                testing::Contains(testing::MatchesRegex("walker: x=0.0 y=2.8 z=15.6 steps=.* puddles=1 hits=8 .*")));
    const Ref<SceneObject> ball = game.scenes.Find("Ball(Clone)");
    ASSERT_TRUE(ball);
    EXPECT_LT(ball->Position().z, 16);
    // The reference turns false once the ball is destroyed, which has to happen within these six
    // seconds.
    game.Run(6);
    EXPECT_FALSE(ball);
}
