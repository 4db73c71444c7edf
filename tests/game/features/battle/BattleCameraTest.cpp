#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"

#include <random>

#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Mouse.h"
#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/maps/Map.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/ui/messagebox/Inform.h"
#include "platform/Device.h"
#include "platform/ads/AdConsentSheet.h"
#include "support/BotBattle.h"
#include "support/Hud.h"

using namespace engine;
using testing::TestWithParam;
using testing::Values;

namespace {

BattleCamera& View() { return *BattleCamera::Instance; }
glm::vec3 Lens() { return View().CamTransform().WorldPosition(); }
float Yaw() { return ToEuler(View().CamTransform().WorldRotation()).y; }
float Pitch() { return DeltaAngle(0, ToEuler(View().CamTransform().WorldRotation()).x); }
bool IsCaptured() { return Screen::Current().isCursorLocked; }

void MoveMouse(float right, float down = 0) {
    Input::Current().ReportAxis(Axis::MouseX, right * MOUSE_UNITS_PER_COUNT);
    Input::Current().ReportAxis(Axis::MouseY, -down * MOUSE_UNITS_PER_COUNT);
}

void Press(Stage& stage, Key key) {
    Input::Current().ReportKey(key, true);
    Input::Current().ReportKey(key, false);
    stage.RunFrames(2);
}

/// A platform above the town, on which tests build their own walls.
constexpr glm::vec3 ROOF{0, 50, 0};
constexpr float DEGREES_PER_COUNT = .06f;

void PutOnRoof(Battle& battle) {
    auto& me = dynamic_cast<SoldierController&>(battle.Me());
    me.Respawn(ROOF, {1, 0, 0, 0}, true, false, me.PlayerId());
}

/// Builds the platform, and stands the player on it, facing along z.
void MoveToRoof(Battle& battle) {
    battle.Load("roof at=0,49.5,0 layer=Terrain: BoxCollider size=200,1,200");
    battle.Run(.5);
    PutOnRoof(battle);
    battle.Run(.5);
    MoveMouse(DeltaAngle(Yaw(), 0) / DEGREES_PER_COUNT);
    battle.Run(1);
}

bool IsInPicture(const glm::vec3& point) {
    const glm::vec3 seen = Camera::Main()->WorldToViewport(point);
    return seen.z > 0 && std::max(std::abs(seen.x - .5f), std::abs(seen.y - .5f)) < .5f;
}

bool IsTrunkDrawn(const VehicleController& unit) {
    return unit.Owner().Below("chest")->Get<MeshRenderer>()->IsEnabled();
}

void Kill(VehicleController& victim, int killerId) {
    victim.SetArmor(0);
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(victim.PlayerId(), killerId));
}

struct CameraAtRate : TestWithParam<int> {
    CameraAtRate() {
        MoveToRoof(battle);
        Play(1);
    }
    void Frame() { battle.loop.RunFrameAhead(1. / GetParam()); }
    void Play(double seconds, const std::function<void()>& afterEachFrame = [] {}) {
        for (int frames = RoundToInt(seconds * GetParam()); frames > 0; --frames) Frame(), afterEachFrame();
    }

    Battle battle;
};
INSTANTIATE_TEST_SUITE_P(Rates, CameraAtRate, Values(30, 60, 144));

TEST_P(CameraAtRate, StandsOverTheShoulderAndTurnsWithTheMouseInTheSameFrame) {
    const glm::vec3 place = battle.Me().Owner().ToLocal(Lens());
    EXPECT_LT(glm::distance(place, {.95f, 2.12f, -4.3f}), .15f);

    const float yaw = Yaw(), pitch = Pitch();
    MoveMouse(500, 100);
    Frame();
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 30, .05);
    EXPECT_NEAR(Pitch() - pitch, 6, .05);
    Play(.5);
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 30, .05);

    for (float flick : {3500.f, -4000.f, -6500.f, 6000.f}) {
        MoveMouse(0, flick);
        Frame();
        EXPECT_NEAR(Pitch(), std::copysign(40.f, flick), .05) << flick;
    }
}

TEST_P(CameraAtRate, WhatAQuickTurnBringsUnderTheSightStaysThere) {
    for (const float counts : {1500.f, -3000.f}) {
        MoveMouse(counts);
        Frame();
        const glm::vec3 target = Lens() + View().CamTransform().Forward() * 12.f;
        Play(.5, [&] {
            const glm::vec2 seen(Camera::Main()->WorldToViewport(target));
            EXPECT_LT(glm::distance(seen, glm::vec2(.5f)), .01f);
        });
    }
}

TEST_P(CameraAtRate, TheLensGoesBackWithoutAJumpWhenAWallEnds) {
    auto& wall = battle.Load("back at=0,53,-1.6: BoxCollider size=40,6,0.2");
    Play(1);
    wall.SetActive(false);
    glm::vec3 last = Lens();
    EXPECT_GT(last.z, -1.5f);
    Play(1.5, [&] { EXPECT_LT(glm::distance(std::exchange(last, Lens()), Lens()), .35f); });
    EXPECT_LT(Lens().z, -4);
}

TEST_P(CameraAtRate, TheLensComesInBeforeAPillarCutsItOff) {
    battle.Load("pillar at=-2.5,53,-2: BoxCollider size=1,6,1");
    const auto distance = [&] { return glm::distance(Lens(), View().Owner().WorldPosition()); };
    float last = distance(), nearest = last;
    Play(1, [&] {
        const float now = distance();
        EXPECT_LT(last - now, 25.f / float(GetParam()));
        last = now;
        nearest = std::min(nearest, now);
        MoveMouse(2000.f / float(GetParam()));
    });
    EXPECT_LT(nearest, 2.8f);
}

TEST_P(CameraAtRate, BeginsEachLifeOverTheShoulderWithTheRifleForward) {
    battle.Me().Owner().SetWorldRotation(FromEuler({0, 120, 0}));
    Play(2);
    PutOnRoof(battle);
    const auto& me = dynamic_cast<SoldierController&>(battle.Me());
    for (int frame = 0; frame < 10; ++frame) {
        Frame();
        EXPECT_NEAR(glm::distance(me.Owner().WorldPosition(), Lens()), 4.9, .4) << frame;
        EXPECT_GT(glm::dot(me.WeaponForward(), View().CamTransform().Forward()), .97) << frame;
    }
}

TEST_P(CameraAtRate, FollowsARunWithoutJudder) {
    Input::Current().ReportKey(Key::W, true);
    Play(1.5);
    std::vector<float> speeds;
    glm::vec3 last = Lens();
    Play(1, [&] { speeds.push_back(glm::distance(Lens(), last) * float(GetParam())), last = Lens(); });
    const auto [slowest, fastest] = std::ranges::minmax(speeds);
    EXPECT_GT(slowest, 3);
    EXPECT_LT(fastest - slowest, .03f * fastest);
}

TEST_P(CameraAtRate, TheLensStaysOutOfWalls) {
    battle.Load("right at=1.1,53,0: BoxCollider size=0.2,6,40");
    battle.Load("back at=0,53,-1.1: BoxCollider size=40,6,0.2");
    int framesOutside = 0, longest = 0;
    const auto watch = [&] {
        const glm::vec3 lens = Lens();
        framesOutside = lens.x > .98f || lens.z < -.98f || lens.y < ROOF.y + .02f ? framesOutside + 1 : 0;
        longest = std::max(longest, framesOutside);
    };
    const auto turnAround = [&](float countsInASecond) {
        Play(2, [&] { watch(), MoveMouse(countsInASecond / float(GetParam()), -200.f / float(GetParam())); });
    };

    for (Key key : {Key::S, Key::D}) Input::Current().ReportKey(key, true);
    Play(1.5, watch);
    for (Key key : {Key::S, Key::D}) Input::Current().ReportKey(key, false);
    Play(.5, watch);
    EXPECT_FALSE(IsTrunkDrawn(battle.Me())) << "backed into the corner, the lens is inside him";
    turnAround(6000);
    turnAround(-6000);
    View().ZoomIn();
    turnAround(13000);
    View().ZoomOut();
    Play(.5, watch);
    PutOnRoof(battle);
    Play(1, watch);
    EXPECT_LE(double(longest) / GetParam(), .1);

    MoveMouse(DeltaAngle(Yaw(), 0) / DEGREES_PER_COUNT);
    Input::Current().ReportKey(Key::W, true);
    Play(1);
    EXPECT_TRUE(IsTrunkDrawn(battle.Me()));
}

/// He runs at each house, tree and piece of cover of the town, and scrapes round it while he looks about.
TEST_P(CameraAtRate, TheLensStaysOutOfTheTown) {
    const LayerMask scenery = LayerMask::Of({"Default", "Terrain"});
    const auto isBlocked = [&](const glm::vec3& from, const glm::vec3& to) {
        return Physics::Current().Raycast(from, to - from, glm::distance(from, to), scenery, Triggers::Ignore);
    };
    int framesBlocked = 0;
    const auto watch = [&] {
        const glm::vec3 chest = battle.Me().WeaponPosition(), shoulder = View().Owner().WorldPosition();
        const glm::vec3 head{chest.x, shoulder.y, chest.z};
        const bool isOut = isBlocked(chest, head) || isBlocked(head, shoulder) || isBlocked(shoulder, Lens());
        framesBlocked = isOut ? framesBlocked + 1 : 0;
        EXPECT_NE(framesBlocked, GetParam() / 10 + 1) << "at " << chest.x << ", " << chest.y << ", " << chest.z;
    };
    std::vector<glm::vec3> places;
    battle.Find("scenery").ForEachBelow([&](SceneObject& thing) {
        if (thing.Get<Collider>() && glm::length(thing.WorldPosition()) < 60) places.push_back(thing.WorldPosition());
    });
    ASSERT_GT(places.size(), 30u);

    std::mt19937 dice(GetParam());
    for (const glm::vec3& place : places) {
        const float yaw = float(dice() % 360);
        const glm::vec3 start = glm::vec3(place.x, 0, place.z) - FromEuler({0, yaw, 0}) * glm::vec3(0, 0, 7);
        if (!Physics::Current().OverlapSphere(start + glm::vec3(0, 1.2f, 0), 1, scenery).empty() ||
            isBlocked(start + glm::vec3(0, 30, 0), start + glm::vec3(0, 1, 0)))
            continue;
        dynamic_cast<SoldierController&>(battle.Me()).Respawn(start, {1, 0, 0, 0}, true, false, battle.Me().PlayerId());
        Frame();
        MoveMouse(DeltaAngle(Yaw(), yaw) / DEGREES_PER_COUNT);
        Input::Current().ReportKey(Key::W, true);
        Play(1.5, watch);
        for (int change = 0; change < 4; ++change) {
            for (Key key : {Key::W, Key::A, Key::S, Key::D}) Input::Current().ReportKey(key, dice() % 2 == 0);
            const glm::vec2 counts =
                glm::vec2(int(dice() % 8001) - 4000, int(dice() % 2001) - 1000) / float(GetParam());
            Play(.5, [&] { watch(), MoveMouse(counts.x, counts.y); });
        }
        for (Key key : {Key::W, Key::A, Key::S, Key::D}) Input::Current().ReportKey(key, false);
    }
}

TEST(BattleCamera, OnAPhoneTheViewSlowsDownOnATargetUnlessHeReloads) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    battle.preferences.SetInt("MouseControl", 1);
    battle.Enter().Run(1);
    for (const auto& [isAimed, isReloading, degrees] :
         {std::tuple{false, false, 60.f}, {true, false, 21.f}, {true, true, 60.f}}) {
        const float yaw = Yaw();
        isAimed ? battle.Me().KeepTargetAimed() : battle.Me().LoseTarget();
        isReloading ? battle.Me().BeginReload() : battle.Me().EndReload();
        MoveMouse(1000);
        battle.RunFrames();
        EXPECT_NEAR(DeltaAngle(yaw, Yaw()), degrees, .1);
    }
}

TEST(BattleCamera, BesideAWallThePlayerLooksOverHisSoldiersHead) {
    Battle battle;
    MoveToRoof(battle);
    battle.Load("wall at=0.6,52,0: BoxCollider size=0.2,4,30");
    battle.Run(1);
    const glm::vec3 top = Camera::Main()->WorldToViewport(battle.Me().Position() + glm::vec3(0, 2, 0));
    EXPECT_NEAR(top.x, .5, .05);
    EXPECT_LT(top.y, .5);
}

TEST(BattleCamera, WithAWallBehindHimHeStaysInThePicture) {
    Battle battle;
    MoveToRoof(battle);
    auto& wall = battle.Load("wall: BoxCollider center=0,0,-0.5 size=40,8,1");
    const VehicleController& me = battle.Me();
    for (const float metres : {1.4f, 1.7f, 2.5f})
        for (const float yaw : {-30.f, 0.f, 30.f}) {
            wall.SetWorldRotation(FromEuler({0, yaw, 0}));
            wall.SetWorldPosition(me.Position() - wall.Forward() * metres);
            battle.Run(1);
            EXPECT_TRUE(IsTrunkDrawn(me) && IsInPicture(me.Position() + glm::vec3(0, 1.6f, 0)) &&
                        IsInPicture(me.WeaponPosition() + me.WeaponForward() * .5f))
                << metres << " m behind him, at " << yaw << " degrees";
        }
}

TEST(BattleCamera, InACornerThePlayerLooksAlongHisSoldiersWeapon) {
    Battle battle;
    MoveToRoof(battle);
    auto &back = battle.Load("back at=0,52,-0.9: BoxCollider size=40,8,1"),
         &right = battle.Load("right at=0.9,52,0: BoxCollider size=1,8,40");
    battle.Run(1);
    const VehicleController& me = battle.Me();
    EXPECT_FALSE(IsTrunkDrawn(me)) << "he would fill the picture";
    EXPECT_TRUE(me.WeaponKit()->IsVisible() && IsInPicture(me.CannonEnd()->WorldPosition()));

    View().ZoomIn();
    battle.Run(1);
    EXPECT_FALSE(me.WeaponKit()->IsVisible());
    View().ZoomOut();
    for (SceneObject* wall : {&back, &right}) wall->SetActive(false);
    battle.Run(1);
    EXPECT_TRUE(IsTrunkDrawn(me) && me.WeaponKit()->IsVisible());
}

TEST(BattleCamera, WhoComesUpBehindHimDoesNotCoverTheView) {
    Battle battle;
    MoveToRoof(battle);
    const VehicleController& ann = Battle::UnitOf(battle.AddPlayer("Ann", 0, Lens() - glm::vec3(0, 2.1f, .1f)));
    battle.Run(1);
    EXPECT_FALSE(IsTrunkDrawn(ann));
    MoveMouse(3000);
    battle.Run(1);
    EXPECT_TRUE(IsTrunkDrawn(ann)) << "she stands before the lens now";
}

TEST(BattleCamera, WithHisBackAtAWallThePlayerSeesWhatHisSoldierLooksAt) {
    Battle battle;
    MoveToRoof(battle);
    battle.Load("back at=0,52,-1.1: BoxCollider size=40,8,1");
    battle.Load("corner at=1.8,52,1.7: BoxCollider size=3,6,0.4");
    battle.Run(1);
    EXPECT_FALSE(Physics::Current().Raycast(Lens(), View().CamTransform().Forward(), 5, LayerMask::Of({"Default"})))
        << "he looks past the corner";
    EXPECT_FALSE(IsTrunkDrawn(battle.Me())) << "his head would cover the sight";
}

TEST(BattleCamera, TheWireOfAFenceStopsTheLens) {
    Battle battle;
    MoveToRoof(battle);
    battle.Load("fence at=0,50,-1: Maps/Solid model=maps/airfield/fence");
    battle.Run(1);
    EXPECT_GT(Lens().z, -1);
}

TEST(BattleCamera, TheLensStaysBelowTheBoughsOfATree) {
    Battle battle;
    MoveToRoof(battle);
    battle.Load("wood: Scenery\n  pine at=2.2,50,-2: Maps/Solid model=maps/outpost/pine")
        .SetParent(*Map::LevelObjectsRoot(), Keep::World);
    MoveMouse(0, 30 / DEGREES_PER_COUNT);
    battle.Run(1);
    ASSERT_GT(Lens().y, 53) << "without them it is higher";
    battle.Load("overhangs layer=\"Ignore Raycast\": Overhangs");
    battle.Run(1);
    EXPECT_LT(Lens().y, 52.7f);
}

TEST(BattleCamera, ACornerBehindHimDoesNotCoverHim) {
    Battle battle;
    MoveToRoof(battle);
    battle.Load("corner at=-0.2,52,-2: BoxCollider size=1.8,6,0.4");
    battle.Run(1);
    const glm::vec3 head = battle.Me().Position() + glm::vec3(0, 1.6f, 0);
    EXPECT_FALSE(Physics::Current().Linecast(Lens(), head, LayerMask::Of({"Default"}), Triggers::Ignore));
    EXPECT_GT(glm::distance(Lens(), head), 1.2f);
}

TEST(BattleCamera, ParksWhenTheWatchedUnitLeavesAndGoesOnAtATap) {
    Battle battle;
    Guest &ann = battle.AddPlayer("Ann"), &bob = battle.AddPlayer("Bob", 0, {3, 0, -20});
    Kill(battle.Me(), ann.ActorNumber());
    battle.Run(1);
    ann.Leave();
    battle.Run(.5);
    EXPECT_LT(glm::distance(Lens(), Map::CameraInitialPlace()->WorldPosition()), .01f);

    Press(battle, Key::MouseLeft);
    battle.Run(.5);
    EXPECT_EQ(View().VehicleInView(), &Battle::UnitOf(bob));
    EXPECT_LT(glm::distance(Lens(), Battle::UnitOf(bob).Position()), 5.2f);
}

TEST(BattleCamera, TheEndOfTheBattleDoesNotShowADeadSoldierAgain) {
    Battle battle;
    battle.Me().SetArmor(0);
    battle.Me().SetIsAvailable(false);
    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(0));
    EXPECT_FALSE(battle.Me().IsVisible());
}

TEST(DisableThisInBattle, SwitchesItsCameraOffWhenTheOwnUnitEnters) {
    Battle battle;
    battle.Load("switch: DisableThisInBattle\n  cameraUI3D");
    battle.RunFrames();
    const SceneObject& camera = battle.Find("cameraUI3D");
    EXPECT_TRUE(camera.IsActive());
    Dispatcher::Send(EventId::MainTankAppeared);
    EXPECT_FALSE(camera.IsActive());
}

TEST(BattleCamera, TheRightButtonZoomsAndSlowsTheLook) {
    Battle battle;
    battle.Run(1);
    const auto& changes = battle.Listen(EventId::ZoomStateChanged);
    Press(battle, Key::MouseRight);
    battle.Run(1);
    EXPECT_NEAR(View().Cam().FieldOfView(), 20, .1);
    EXPECT_FALSE(battle.Me().IsVisible());
    EXPECT_TRUE(battle.Find("scope").Child("wrapper")->IsActive());
    const float yaw = Yaw();
    battle.Take("--look 1000 0");
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 27, .1);

    Press(battle, Key::MouseRight);
    battle.Run(1);
    EXPECT_NEAR(View().Cam().FieldOfView(), 42, .1);
    EXPECT_TRUE(battle.Me().IsVisible());
    EXPECT_FALSE(battle.Find("scope").Child("wrapper")->IsActive());
    EXPECT_EQ(changes.size(), 3);

    Dispatcher::Send(EventId::BattleEnd, EventInfo_I(0));
    const glm::vec3 parked = Lens();
    battle.Take("--hold Mouse1 0.1 --look 100 0");
    EXPECT_FALSE(View().IsZoomed());
    EXPECT_EQ(Lens(), parked);
    EXPECT_FALSE(IsCaptured());
}

TEST(BattleCamera, TakesTheStoredSettingsAndAGamepadBesideTheMouse) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.preferences.SetFloat("TurretRotationSensitivity", 1);
    battle.preferences.SetFloat("CamToTankScrollValue", 0);
    Input::Current().gamepads = {"Pad"};
    battle.Enter().Run(1);
    EXPECT_NEAR(View().CamTransform().Position().z, -1.19, .01);

    const float yaw = Yaw();
    MoveMouse(100);
    battle.RunFrames();
    Input::Current().ReportAxis(Axis::PadRightX, 1);
    battle.RunFrames();
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 3.1 * (100 * MOUSE_UNITS_PER_COUNT + 100 * Stage::FRAME), .05);
}

TEST(BattleCamera, ShowsTheKillerThenEachOfTheLivingInTurn) {
    Battle battle;
    std::vector<VehicleController*> others;
    for (const char* name : {"Ann", "Bob", "Cid"}) others.push_back(&Battle::UnitOf(battle.AddPlayer(name)));
    Press(battle, Key::MouseLeft);
    EXPECT_EQ(View().VehicleInView(), &battle.Me());

    Kill(battle.Me(), others[1]->PlayerId());
    for (int shot = 0; shot < 5; ++shot) {  // he fires on, and still sees who has killed him
        EXPECT_EQ(View().VehicleInView(), shot < 4 ? &battle.Me() : others[1]);
        Press(battle, Key::MouseLeft);
        battle.Run(.16);
    }
    EXPECT_EQ(View().VehicleInView(), others[1]);
    battle.Run(.5);
    for (int round = 0; round < 3; ++round) {
        std::set<const VehicleController*> shown;
        for (int tap = 0; tap < 3; ++tap) {
            Press(battle, Key::MouseLeft);
            shown.insert(View().VehicleInView());
        }
        EXPECT_EQ(shown.size(), 3u);
    }
    others[1]->SetArmor(0);
    for (int tap = 0; tap < 3; ++tap) {
        const VehicleController* before = View().VehicleInView();
        Press(battle, Key::MouseLeft);
        EXPECT_NE(View().VehicleInView(), before);
        EXPECT_NE(View().VehicleInView(), others[1]);
    }

    battle.Me().MakeRespawn(true, true, false);
    battle.Run(.5);
    EXPECT_EQ(View().VehicleInView(), &battle.Me());
    EXPECT_LT(glm::distance(Lens(), battle.Me().Position()), 5.2f);
}

TEST(BattleCamera, TheLensStaysInFrontOfAWallBehindAWatchedBot) {
    BotBattle battle;
    MoveToRoof(battle);
    battle.Load("wall at=0,53,18: BoxCollider size=40,6,0.2");
    Bots::BotAI& brain = battle.AddBot(BotBattle::Kind::Target);
    brain.SetEnabled(false);
    brain.Owner().Get<SoldierAiming>()->botAimingPoint = [] { return ROOF + glm::vec3(0, 1.3f, 40); };
    brain.Owner().Get<NavAgent>()->SetEnabled(false);
    brain.Owner().SetWorldPosition(ROOF + glm::vec3(0, 0, 20));
    battle.Run(.5);
    Kill(battle.Me(), brain.SlaveController().PlayerId());
    battle.Run(1);
    EXPECT_LT(glm::distance(Lens(), brain.SlaveController().Position()), 5);
    EXPECT_GT(Lens().z, 18.1f);
}

TEST(BattleCamera, ATeamBattleShowsATeamMateInTheKillersPlace) {
    Battle battle(Battle::Mode::Team);
    const auto& enemy = Battle::UnitOf(battle.AddPlayer("Enemy", 1 - battle.Me().TeamId()));
    const auto& mate = Battle::UnitOf(battle.AddPlayer("Mate", battle.Me().TeamId()));
    battle.Run(5);
    Kill(battle.Me(), enemy.PlayerId());
    battle.Run(1);
    for (int tap = 0; tap < 3; ++tap, Press(battle, Key::MouseLeft)) EXPECT_EQ(View().VehicleInView(), &mate);
}

TEST(BattleCursor, IsFreeWhileAnyWindowIsOpenAndCapturingItTurnsNothing) {
    Battle battle;
    battle.Run(1);
    const float yaw = Yaw();
    EXPECT_TRUE(IsCaptured());
    EXPECT_FALSE(Screen::Current().isCursorVisible);

    battle.Take("--click btnQuickChat --look 300 0 --click btnQuickChat");
    EXPECT_TRUE(IsCaptured());
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 0, .01) << "pointing at a phrase turns nothing";

    Input::Current().ReportKey(Key::LeftControl, true);
    battle.Take("--look 300 0");
    EXPECT_FALSE(IsCaptured());
    Input::Current().ReportKey(Key::LeftControl, false);
    battle.RunFrames(2);
    EXPECT_TRUE(IsCaptured());

    battle.Take("--click btnBattleSettings --look 300 0");
    Dispatcher::Send(EventId::ShowCursor, EventInfo_B(true));
    Dispatcher::Send(EventId::ShowCursor, EventInfo_B(false));
    EXPECT_FALSE(IsCaptured());

    Input::Current().ReportFinger(0, Touch::Phase::Began,
                                  Screen::Current().ToPixels(battle.Find("btnSubmitSettings").WorldPosition()));
    battle.RunFrames();
    Input::Current().ReportFinger(0, Touch::Phase::Ended, Input::Current().Touches().front().position);
    MoveMouse(300);
    battle.RunFrames();
    EXPECT_TRUE(IsCaptured());
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 0, .01);
}

TEST(BattleCursor, IsCapturedAgainByItsKeyWhichEndsTheQuickChat) {
    Battle battle;
    battle.Take("--click btnQuickChat --wait 0.5");
    EXPECT_TRUE(BattleChatCommands::OnScreen() && !IsCaptured());
    battle.Take("--hold LeftControl 0.1");
    EXPECT_TRUE(!BattleChatCommands::OnScreen() && IsCaptured());

    platform::AdConsentSheet::Show({});
    battle.RunFrames(2);
    EXPECT_FALSE(IsCaptured());
    battle.Take("--click btnRefuseAds");
    EXPECT_TRUE(IsCaptured());
}

TEST(BattleCursor, ComesFreeOnTheTablesTitleForAWindowAndWhereThePlayerLeftItForHimself) {
    Battle battle;
    battle.Run(1);
    const glm::vec2 left(300, -200);
    const auto distance = [&](Key key, bool isHeld, const glm::vec2& from) {
        Input::Current().ReportKey(key, isHeld);
        battle.RunFrames(2);
        return glm::distance(ui::Hand::Place(), from);
    };
    EXPECT_EQ(distance(Key::LeftControl, true, {0, 0}), 0);
    Input::Current().ReportMouse(Screen::Current().ToPixels(left));
    battle.RunFrames();
    distance(Key::LeftControl, false, left);
    distance(Key::Escape, true, left);
    const glm::vec2 freed = ui::Hand::Place();
    battle.RunFrames();
    EXPECT_TRUE(ui::RectOf(Hud::Object("board/header")).Holds(freed));
    distance(Key::Escape, false, left);
    distance(Key::Escape, true, left);
    distance(Key::Escape, false, left);
    EXPECT_LT(distance(Key::LeftControl, true, left), 1);
}

TEST(BattleCursor, ComesFreeForAWindowOnceThePlayerRestsHoldsTheButtonOrHasFiredOnForLong) {
    for (const auto& [shotSeconds, shots, soonest, latest] :
         {std::tuple(.1, 1, .25, .45), {5., 1, .25, .45}, {.1, 50, 1.9, 2.1}}) {
        Battle battle;
        battle.Run(1);
        double shownAt = 0, freeAt = 0;
        for (int frame = 0; frame < 3 * 60; ++frame) {
            const double seconds = frame / 60.;
            const int shot = int(seconds / (2 * shotSeconds));
            Input::Current().ReportKey(Key::MouseLeft, shot < shots && seconds < (2 * shot + 1) * shotSeconds);
            if (frame == 6) BattleSettings::SetActive(true), shownAt = Time().unscaled;
            battle.Run(1 / 60.);
            if (freeAt == 0 && !IsCaptured()) freeAt = Time().unscaled;
        }
        EXPECT_THAT(freeAt - shownAt, testing::AllOf(testing::Ge(soonest), testing::Le(latest))) << shots;
    }
}

TEST(BattleCursor, StaysFreeInABattleThatIsPlayedByTouch) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.preferences.SetInt("MouseControl", 0);
    battle.Enter().Run(1);
    const float yaw = Yaw();
    battle.Take("--look 300 0");
    EXPECT_FALSE(IsCaptured());
    EXPECT_EQ(battle.scenes.Find<CursorManager>(), nullptr);
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 0, .01);
}

TEST(BattleCursor, StaysFreeForAMessageThatWasOpenInTheHangar) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Novaru::MessageBox::Inform("PhotonDisconnect");
    battle.Enter();
    EXPECT_FALSE(IsCaptured());
    battle.Take("--click okButton --wait 1");
    EXPECT_TRUE(IsCaptured());
}

/// The maps are Marrowgate's, so the camera is exchanged in a running battle.
TEST(VantorraCamera, PlacesItsCraneByFourStrategies) {
    Battle battle;
    MoveToRoof(battle);
    BattleSettings::Instance->Owner().Below<ui::Toggle>("camToTankDistanceCheckbox").SetOn(false);
    View().Owner().DestroyNow();
    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    battle.Load("camera: Battle/Camera");
    battle.RunFrames();
    Dispatcher::Send(EventId::MainTankAppeared);
    const auto expectCrane = [&](double after, glm::vec3 place, float fieldOfView, const char* what) {
        battle.Run(after);
        EXPECT_LT(glm::distance(View().Crane().Position(), place), .01f) << what;
        EXPECT_NEAR(View().Cam().FieldOfView(), fieldOfView, .01) << what;
    };
    const glm::vec3 high{.1f, 1.1f, -3.6f}, low{.1f, .8f, -2.2f};
    const int me = battle.Me().PlayerId();
    expectCrane(1, high, 50, "idle");

    Dispatcher::Send(EventId::SelfStartBurstFire, EventInfo_II(me, 0));
    expectCrane(.5, high, 50, "firing with the setting off");
    battle.Get<ProfileInfo>().camToTankDistanceCheckbox = true;
    Dispatcher::Send(EventId::SelfStopBurstFire, EventInfo_II(me + 1, 0));
    expectCrane(.5, low, 44, "firing");
    Dispatcher::Send(EventId::SelfStopBurstFire, EventInfo_II(me, 0));
    expectCrane(1, high, 50, "idle again");

    battle.Me().SetIsAiming(false);
    battle.Me().SetIsSprinting(false);
    View().ZoomIn();
    EXPECT_FALSE(View().IsZoomed());
    battle.Me().SetIsAiming(true);
    View().ZoomIn();
    expectCrane(Stage::FRAME, {.1f, 1.1f, 0}, 20, "zoomed");
    EXPECT_FALSE(battle.Me().IsVisible());
    battle.Load("wall at=1,53,0: BoxCollider size=0.2,6,40");
    battle.RunFrames(3);
    EXPECT_NEAR(Lens().x, .9 - .16, .02);

    View().ReloadZoomOut();
    expectCrane(0, high, 50, "back from the zoom");
    EXPECT_TRUE(battle.Me().IsVisible());
}

}  // namespace
