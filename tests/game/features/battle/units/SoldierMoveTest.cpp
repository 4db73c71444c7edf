#include <random>
#include "engine/graphics/Camera.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/battle/units/soldier/SoldierMove.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "support/Battle.h"

using namespace engine;
using testing::Contains;
using testing::HasSubstr;

namespace {
/// Open sand beside the town.
constexpr float QUAY = 70;  // beyond this z lies the sea

/// The own soldier on the field, at a chosen frame rate.
class Walk : public Battle {
public:
    explicit Walk(int framesPerSecond = 50) : frame(1.0 / framesPerSecond) {
        Get<GameData>().rules.maxInactivityTime = 1e6;
        BattleCamera::Instance->SetEnabled(false);  // Pass places the lens
        PutAt(FIELD);
    }

    void PutAt(const glm::vec3& position) {
        Me().Owner().SetWorldPosition(position);
        Me().Rb()->SetVelocity({});
        Face(0);
    }
    /// Turns the view, which the body follows.
    void Face(float yaw) {
        _yaw = yaw;
        Pass(.6);
    }
    void Press(Key key, bool isHeld = true) { engine::Input::Current().ReportKey(key, isHeld); }
    void Pass(double seconds, const std::function<void()>& afterFrame = {}) {
        for (int i = 0; i < RoundToInt(seconds / frame); ++i) {
            Camera::Main()->Owner().SetWorldPosition(Me().Position() + glm::vec3(0, 2, 0));
            Camera::Main()->Owner().SetWorldRotation(FromEuler({0, _yaw, 0}));
            loop.RunFrameAhead(frame);
            if (afterFrame) afterFrame();
        }
    }
    /// Over the ground, as the picture shows it.
    float SpeedOver(double seconds) {
        const glm::vec3 from = Me().Position();
        const double start = Time().scaled;
        Pass(seconds);
        return glm::length(ProjectOnPlane(Me().Position() - from, {0, 1, 0})) / float(Time().scaled - start);
    }
    /// Adds a box of scenery; the place counts from the field.
    void AddBox(glm::vec3 at, std::string_view size, float pitch = 0) {
        at += FIELD;
        Load(fmt::format("box at={},{},{} rotation={},0,0 layer=Terrain: BoxCollider size={}", at.x, at.y, at.z, pitch,
                         size));
    }

    const double frame;

private:
    float _yaw = 0;
};

class SoldierAtRate : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Frames, SoldierAtRate, testing::Values(30, 60, 144));
}  // namespace

TEST_P(SoldierAtRate, WalksAtATenthOfHisSpeedAndRunsForwardsAtHalfAsMuchAgain) {
    Walk walk(GetParam());
    const float pace = walk.Me().Speed() / 10;
    const std::vector<std::pair<std::vector<Key>, float>> cases{
        {{Key::W}, 1.5f}, {{Key::S}, 1}, {{Key::A}, 1}, {{Key::W, Key::D}, 1.5f}, {{Key::S, Key::A}, 1}};
    for (const auto& [keys, factor] : cases) {
        walk.PutAt(FIELD);
        for (Key key : keys) walk.Press(key);
        walk.Pass(.25);
        EXPECT_GT(walk.SpeedOver(.04), pace * .9f) << "starts";
        walk.Pass(.5);
        EXPECT_NEAR(walk.SpeedOver(1), pace * factor, pace * .04f) << NameOf(keys.back());
        for (Key key : keys) walk.Press(key, false);
        walk.Pass(.25);
        EXPECT_LT(walk.SpeedOver(.04), pace * .1f) << "stops";
    }
}

TEST_P(SoldierAtRate, RunsWithoutJudderAndHisPlantedFeetHold) {
    Walk walk(GetParam());
    walk.Press(Key::W);
    walk.Pass(1);
    const float run = walk.Me().Speed() * .15f;
    for (int i = 0; i < GetParam(); ++i) ASSERT_NEAR(walk.SpeedOver(walk.frame), run, run * .03f);

    const SceneObject& foot = *walk.Me().Owner().Below("leftFoot");
    std::optional<glm::vec3> planted;
    int plantedFrames = 0;
    walk.Pass(2, [&] {
        if (foot.WorldPosition().y > .135f) return planted.reset();
        if (!planted) planted = foot.WorldPosition();
        ++plantedFrames;
        EXPECT_LT(glm::distance(*planted, foot.WorldPosition()), .05f);
    });
    EXPECT_GT(plantedFrames, 4);
}

TEST_P(SoldierAtRate, TakesKerbsAndSlopesSlidesAlongWallsAndFallsOffEdges) {
    Walk walk(GetParam());
    walk.AddBox({0, 0, 3}, "4,0.5,2");
    walk.AddBox({0, 0, 8}, "4,0.2,12", -35);
    walk.Press(Key::W);
    float onKerb = 0;
    for (int i = 0; i < 1000 && walk.Me().Position().y < 1.5f; ++i) {
        walk.Pass(walk.frame);
        if (std::abs(walk.Me().Position().z - FIELD.z - 3.6f) < .3f) onKerb = walk.Me().Position().y;
    }
    EXPECT_NEAR(onKerb, .25f, .06f);

    walk.Press(Key::W, false);
    walk.Pass(.6);
    const glm::vec3 onSlope = walk.Me().Position();
    walk.Pass(2);
    EXPECT_GT(onSlope.y, 1.5f);
    EXPECT_LT(glm::distance(walk.Me().Position(), onSlope), .01f);

    walk.Press(Key::W);
    walk.Pass(2.5);
    EXPECT_NEAR(walk.Me().Position().y, 0, .02f) << "has left the slope's upper end";

    walk.AddBox({0, 0, 35}, "60,6,1");
    walk.Press(Key::D);
    walk.Pass(4);
    EXPECT_NEAR(walk.Me().Position().z, FIELD.z + 34.5f - .35f, .05f);
    EXPECT_GT(walk.SpeedOver(.5), 2);
}

TEST(SoldierMove, TurnsToTheViewAndReportsItInItsLine) {
    Walk walk;
    walk.Face(90);
    EXPECT_THAT(walk.Me().FindPart<IStatusSource>()->StatusLines(),
                Contains(HasSubstr("soldier: x=50.0 z=-30.0 yaw=90.0")));
    walk.Press(Key::W);
    walk.Pass(1);
    EXPECT_GT(walk.Me().Position().x, FIELD.x + 4);
    EXPECT_NEAR(walk.Me().Position().z, FIELD.z, .3f);
}

TEST(SoldierMove, ASpinTurnsHimOnTheSpotWhateverHangsOnHim) {
    Walk walk;
    walk.Me().Owner().Add<BoxCollider>([](BoxCollider& pole) { pole.SetCenter({2, 1, 0}); });
    const glm::vec3 place = walk.Me().Position();
    walk.Me().Rb()->SetAngularVelocity({0, 40, 0});
    walk.Pass(.04);
    EXPECT_LT(glm::distance(walk.Me().Position(), place), .01f);
}

TEST(SoldierMove, OfTwoPlayersInOnePlaceTheLaterOneStepsOut) {
    for (const bool amLater : {false, true}) {
        Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
        if (amLater) {
            Guest& host = battle.AddHost("Ann");
            battle.Spawn(host, Battle::Describe(host), FIELD);
        }
        battle.Enter();
        if (!amLater) battle.AddPlayer("Ann", 0, FIELD);
        battle.Me().Owner().SetWorldPosition(FIELD);
        battle.Run(2);
        const glm::vec3 place = battle.Me().Position();
        EXPECT_NEAR(glm::distance(place, FIELD), amLater ? .7f : 0, .05f);
        battle.Run(1);
        EXPECT_LT(glm::distance(battle.Me().Position(), place), .01f);
    }
}

TEST(UnitOdometer, CountsWhatHeWalksButNotTheWayToASpawnPoint) {
    Walk walk;
    const float before = walk.Me().Odometer();
    walk.Press(Key::S);
    walk.Pass(2);
    walk.Press(Key::S, false);
    walk.Pass(1);
    walk.Me().MakeRespawn(true, true, false);
    walk.Pass(1);
    EXPECT_NEAR(walk.Me().Odometer() - before, 2 * walk.Me().Speed() / 10, .4f);
}

TEST(SoldierMove, WhoJoinsWhileHeRunsSeesHimRun) {
    Battle battle;
    engine::Input::Current().ReportKey(Key::W, true);
    battle.Run(1);
    const Guest& late = battle.AddPlayer("Late");
    battle.Run(.2);
    const auto runs = std::ranges::count_if(late.Got(realtime::event::REMOTE_CALL), [](const auto& event) {
        return realtime::RemoteCall::Read(event.CustomData())->method == "Run";
    });
    EXPECT_EQ(runs, 1);
}

TEST(SoldierMove, ASpeedEffectChangesHisPace) {
    Walk walk;
    walk.Me().SetSpeed(-20);
    walk.Press(Key::S);
    walk.Pass(.5);
    EXPECT_NEAR(walk.SpeedOver(1), 2, .05f);
}

/// With the three rates this makes ten minutes; one battle does not last so long.
TEST_P(SoldierAtRate, RandomKeysInTownNeverLeaveHimStuckOrUnderTheGround) {
    Walk walk(GetParam());
    std::mt19937 dice(GetParam());
    const auto& points = SpawnPoints::Instance->PointsList().at(0);
    const std::array keys{Key::W, Key::A, Key::S, Key::D};
    for (int round = 0; round < 10; ++round) {
        walk.PutAt(points.at(std::size_t(round)).transform->WorldPosition());
        for (int change = 0; change < 20; ++change) {
            for (Key key : keys) walk.Press(key, dice() % 2 == 0);
            walk.Pass(1, [&] { ASSERT_TRUE(walk.Me().Position().y > -.05f || walk.Me().Position().z > QUAY); });
        }
        for (Key key : keys) walk.Press(key, false);
        const glm::vec3 end = walk.Me().Position();
        float furthest = 0;
        for (Key key : keys) {
            walk.Press(key);
            walk.Pass(.5, [&] { furthest = std::max(furthest, glm::distance(walk.Me().Position(), end)); });
            walk.Press(key, false);
        }
        EXPECT_GT(furthest, 1) << end.x << ", " << end.z;
    }
}

TEST(SoldierMove, WhatLooksSolidOnTheFirstMapIsTerrainAndLeavesTheSpawnPointsFree) {
    Battle battle;
    const auto heightAt = [](float x, float z) {
        const auto hit = Physics::Current().Raycast({x, 40, z}, {0, -1, 0}, 50, BattleLayers::TerrainLayerMask());
        return hit ? hit->point.y : -1;
    };
    for (const glm::vec2& place : {glm::vec2{-8.6f, 8.5f},
                                   {-1.2f, 58},
                                   {-3.9f, 14.5f},
                                   {2.35f, 10.9f},
                                   {5.95f, 7.2f},
                                   {1.2f, 29},
                                   {6, 15.5f},
                                   {-7.2f, 2.6f},
                                   {125, 0},
                                   {-125, 0},
                                   {10, -100}})
        EXPECT_GT(heightAt(place.x, place.y), .4f) << place.x << ", " << place.y;

    for (const char* name : {"SpawnPoints_D", "SpawnPoints_T"})
        Scenes::Current().Root().Below(name)->ForEachBelow([](SceneObject& point) {
            if (point.Name() != "point") return;
            const glm::vec3 middle = point.WorldPosition() + glm::vec3(0, 1.1f, 0);
            EXPECT_THAT(Physics::Current().OverlapSphere(middle, 1, BattleLayers::TerrainLayerMask()),
                        testing::IsEmpty())
                << middle.x << ", " << middle.z;
        });
}

TEST(SoldierMove, ThePointBehindHimTwistsTheSpineByOneRadianAtMost) {
    EXPECT_EQ(SoldierMove::GetAimingDirection({1, 0, -5}).x, 1);
    EXPECT_EQ(SoldierMove::GetAimingDirection({0, 0, -5}).x, -1);
    EXPECT_NEAR(SoldierMove::GetAimingDirection({0, 2, 2}).y, glm::radians(45.f), 1e-5f);
}
