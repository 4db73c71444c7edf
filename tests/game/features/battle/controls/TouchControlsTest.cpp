/*
 * Checks the on-screen controls of a hand-held from raw finger reports to what they cause: the
 * movement axes, the fire button, the camera's turn, zoom and reload. Points are given in
 * interface units around the middle of the screen and turned into pixels for the input, so most
 * tests hold for any window size. A finger keeps its number from Began through Held to Ended, and
 * what it first touched decides what it does until it is lifted. Frames must run between the
 * reports for the controls to notice them. The last tests cover the desk, the punch button and the
 * mirrored layout.
 */
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/FireButtonBase.h"
#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/controls/PunchButton.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/settings/layout/SwapControls.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/Input.h"
#include "platform/Device.h"
#include "support/FiringRange.h"
#include "support/Hud.h"

using namespace engine;
using enum Touch::Phase;
using testing::Contains;
using testing::Not;

namespace {

// The numbers also serve as indexes into the arrays of places, so they must stay 0, 1 and 2.
constexpr int STICK = 0, LOOK = 1, FIRE = 2;
// Both count from the middle of the screen with y upwards: one point is at the lower left, where a
// floating stick appears, and the other is free of controls.
constexpr glm::vec2 ON_STICK{-700, -300}, ON_NOTHING{200, 100};
// STICK_REACH is the travel of a full push in interface units. A swipe of 100 units turns the view
// by 100 * .16 = 16 degrees.
constexpr float STICK_REACH = 108, DEGREES_PER_UNIT = .16f;

float Yaw() { return ToEuler(BattleCamera::Instance->CamTransform().WorldRotation()).y; }
float Forward() { return Novaru::Input::GetAxis("Move Forward/Backward"); }
float Sideways() { return Novaru::Input::GetAxis("Turn Left/Right"); }
bool IsFiring() { return Novaru::Input::GetButton("Fire Primary"); }

void Finger(int finger, Touch::Phase phase, const glm::vec2& point) {
    Input::Current().ReportFinger(finger, phase, Screen::Current().ToPixels(point));
}

// Returns the signed turn in degrees. The finger is lifted where it was last held, so lifting adds
// no way, and DeltaAngle keeps the result right when the yaw passes 360.
float TurnOfASwipe(Battle& battle, float way) {
    const float yaw = Yaw();
    Finger(LOOK, Began, ON_NOTHING);
    Finger(LOOK, Held, ON_NOTHING + glm::vec2(way, 0));
    battle.RunFrames();
    Finger(LOOK, Ended, ON_NOTHING + glm::vec2(way, 0));
    battle.RunFrames(2);
    return DeltaAngle(yaw, Yaw());
}

// A battle on a hand-held. The device type and the preferences must be set before Open, because
// the controls are built from them. A map that is passed in replaces the default one entirely, so
// AutoFire is then unset unless it is named again; with AutoFire unset there is no btnFire to
// touch.
struct Phone : FiringRange {
    explicit Phone(std::map<std::string, int> stored = {{"AutoFire", 0}}, Mode mode = Mode::Deathmatch,
                   float deadZone = .07f)
        : FiringRange(mode, Start::InHangar) {
        platform::Device().type = platform::DeviceType::Handheld;
        for (const auto& [key, value] : stored) preferences.SetInt(key, value);
        for (const char* key : {"MoveJDeadZoneX", "MoveJDeadZoneY"}) preferences.SetFloat(key, deadZone);
        Open();
    }
    glm::vec2 PlaceOf(std::string_view name) { return Find(name).WorldPosition(); }
    // Reports the finger directly and lifts it after a single frame, without waiting for the
    // button to become ready. The tests use it for taps that come too early.
    void TapAtOnce(std::string_view button) {
        const glm::vec2 place = PlaceOf(button);
        Finger(FIRE, Began, place);
        RunFrames();
        Finger(FIRE, Ended, place);
        RunFrames(2);
    }
    // Leaves both fingers down, so that a test can interrupt them; Lift must follow before the
    // next use.
    void WalkAndFire() {
        Finger(STICK, Began, ON_STICK);
        Finger(STICK, Held, ON_STICK + glm::vec2(0, 300));
        Finger(FIRE, Began, PlaceOf("btnFire"));
        RunFrames();
    }
    // Also ends fingers that are not down, which must do no harm.
    void Lift() {
        for (int finger : {STICK, LOOK, FIRE}) Finger(finger, Ended, ON_NOTHING);
        RunFrames(2);
    }
};

TEST(TouchControls, ThreeFingersWorkAtOnceInAnyOrder) {
    Phone phone;
    const glm::vec2 places[] = {ON_STICK, ON_NOTHING, phone.PlaceOf("btnFire")};
    // Starts in ascending order, so next_permutation goes through all six orders before it reports
    // that it is back at the first.
    std::array order{STICK, LOOK, FIRE};
    do {
        const float yaw = Yaw();
        for (int finger : order) Finger(finger, Began, places[finger]), phone.RunFrames();
        Finger(STICK, Held, ON_STICK + glm::vec2(300, 0));
        Finger(LOOK, Held, ON_NOTHING + glm::vec2(50, 0));
        phone.RunFrames();
        EXPECT_TRUE(IsFiring());
        EXPECT_NEAR(Sideways(), 1, .01);
        EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 50 * DEGREES_PER_UNIT, .01);

        // A finger that began on the fire button keeps firing when it slides off, and turns the
        // view as well.
        Finger(FIRE, Held, places[FIRE] - glm::vec2(200, 0));
        phone.RunFrames();
        EXPECT_TRUE(IsFiring());
        const glm::vec2 lasts[] = {ON_STICK, ON_NOTHING + glm::vec2(50, 0), places[FIRE] - glm::vec2(200, 0)};
        for (int finger : order) {
            Finger(finger, Ended, lasts[finger]);
            phone.RunFrames();
            if (finger == FIRE) EXPECT_FALSE(IsFiring());
            if (finger == STICK) EXPECT_EQ(Sideways(), 0);
        }
        // The look finger moved 50 to the right and the fire finger 200 to the left, which makes
        // -150 units or -24 degrees in all, whatever the order of lifting.
        EXPECT_NEAR(DeltaAngle(yaw, Yaw()), -150 * DEGREES_PER_UNIT, .01);
    } while (std::ranges::next_permutation(order).found);
}

TEST(TouchControls, ASwipeTurnsAlikeOnEveryScreenAndAtEveryFrameRate) {
    Phone phone;
    for (const auto& [window, frames] : {std::pair(glm::ivec2(1920, 1080), 1), {{2400, 1080}, 4}, {{1024, 768}, 30}}) {
        Screen::Current().SetSize(window);
        phone.Run(.2);  // a hand-held narrows a very wide picture
        // Read again after the frames have run, because the picture may be narrower than the
        // window that was set.
        const glm::ivec2 size = Screen::Current().Size();
        const float yaw = Yaw();
        // The way is half the picture's width, which is 960 units on each of these screens. That
        // makes 153.6 degrees, still below 180, so DeltaAngle cannot take it for a turn the other
        // way.
        const glm::vec2 from = glm::vec2(size) * glm::vec2(.45f, .6f), way(float(size.x) / 2, 0);
        Input::Current().ReportFinger(LOOK, Began, from);
        // The same way is split into 1, 4 or 30 steps. The last step ends exactly at from + way,
        // so the sum does not depend on the number of frames.
        for (int frame = 1; frame <= frames; ++frame) {
            Input::Current().ReportFinger(LOOK, Held, from + way * float(frame) / float(frames));
            phone.RunFrames();
        }
        Input::Current().ReportFinger(LOOK, Ended, from + way);
        phone.RunFrames(2);
        EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 960 * DEGREES_PER_UNIT, .1) << size.x;
    }
}

TEST(TouchControls, AGamepadDoesNotSpeedUpASwipe) {
    FiringRange range(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    // Connected before the battle opens, unlike in the next test, where the pad comes later.
    Input::Current().gamepads = {"Pad"};
    range.Open();
    EXPECT_NEAR(TurnOfASwipe(range, 100), 100 * DEGREES_PER_UNIT, .01);
}

TEST(TouchControls, AGamepadThatComesDuringABattleLooksAroundAndLeavesTheFingersWhatTheyHad) {
    Phone phone;
    const float before = Yaw();
    Input::Current().gamepads = {"Pad"};
    Input::Current().ReportAxis(Axis::PadRightX, 1);
    phone.RunFrames(5);
    EXPECT_GT(DeltaAngle(before, Yaw()), 5);
    // Both the pad and its axis are taken back, since an axis left at 1 would go on turning the
    // view during the swipe that is measured.
    Input::Current().gamepads.clear();
    Input::Current().ReportAxis(Axis::PadRightX, 0);
    phone.RunFrames();
    EXPECT_NEAR(TurnOfASwipe(phone, 100), 100 * DEGREES_PER_UNIT, .01);
}

TEST(TouchControls, OnADeskTheMouseIsOneFingerAndTheKeysStillWork) {
    Phone phone;
    Input& input = Input::Current();
    const auto drag = [&](const glm::vec2& from, const glm::vec2& way) {
        input.ReportMouse(Screen::Current().ToPixels(from));
        input.ReportKey(Key::MouseLeft, true);
        phone.RunFrames();
        input.ReportMouse(Screen::Current().ToPixels(from + way));
        phone.RunFrames();
        // Read while the mouse button is still down, as its release ends both firing and walking.
        const std::tuple held(IsFiring(), Forward() > .9f);
        input.ReportKey(Key::MouseLeft, false);
        phone.RunFrames(2);
        return held;
    };
    const float yaw = Yaw();
    EXPECT_EQ(drag(ON_NOTHING, {100, 0}), std::tuple(false, false));
    EXPECT_EQ(drag(ON_STICK, {0, 300}), std::tuple(false, true));
    input.ReportKey(Key::W, true);
    phone.Run(.5);
    // The mouse is busy on the fire button, so the forward movement can only come from the W key.
    EXPECT_EQ(drag(phone.PlaceOf("btnFire"), {0, 0}), std::tuple(true, true));
    // Only the first drag began on a free place. The one on the stick and the press on the button
    // add nothing, which leaves 16 degrees.
    EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 100 * DEGREES_PER_UNIT, .01);
}

TEST(TouchControls, AFixedStickHasADeadZoneAndACurve) {
    Phone phone({{"TurretControlType", 1}});
    const glm::vec2 middle = phone.PlaceOf("Joystick");
    // This finger lands first, 250 units to the right and so outside the stick's reach of 108, and
    // stays down. The stick must not follow it.
    Finger(LOOK, Began, middle + glm::vec2(250, 0));
    Finger(LOOK, Held, middle + glm::vec2(250, 100));
    // Lands off the middle on purpose: a fixed stick measures from its own middle and not from the
    // first touch, so the values below still hold.
    Finger(STICK, Began, middle + glm::vec2(20, 20));
    std::vector<float> ways;
    // The pushes are shares of the reach. .05 (5.4 units) lies inside the dead zone of .07 and
    // gives 0, .5 (54 units) gives .59, and 3 (324 units) is capped at 1.
    for (const auto& [push, value] : {std::pair(.05f, 0.f), {.5f, .59f}, {3, 1}}) {
        Finger(STICK, Held, middle + glm::vec2(0, push * STICK_REACH));
        // The first .3 lets the vehicle settle to its new speed; only the second .3 is measured.
        phone.Run(.3);
        const glm::vec3 before = phone.Me().Position();
        phone.Run(.3);
        ways.push_back(glm::distance(before, phone.Me().Position()));
        EXPECT_NEAR(Forward(), value, .01);
    }
    EXPECT_GT(ways[1], .2f);
    EXPECT_LT(ways[1], ways[2] * .9f);

    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    // A push of 60 sideways against 300 forward is about 11 degrees off straight ahead, and in
    // this game it must not turn the vehicle.
    Finger(STICK, Held, middle + glm::vec2(60, 300));
    phone.RunFrames();
    EXPECT_EQ(Sideways(), 0);
}

TEST(TouchControls, NothingStaysPressed) {
    Phone phone;
    Guest& enemy = phone.AddTarget();
    // Each entry must stop firing and walking although the fingers stay on the screen. Death comes
    // last because the rounds before it need a living unit.
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"a window", [] { BattleSettings::SetActive(true), BattleSettings::SetActive(false); }},
        {"lost focus", [&] { phone.onFocus.Raise(false); }},
        {"hidden", [&] { phone.Find("controls").SetActive(false); }},
        {"death", [&] {
             phone.SendFrom(enemy, EventId::ShellHit,
                            EventInfo_IIIIV(phone.Me().PlayerId(), 99'999, enemy.ActorNumber(), 0));
         }}};
    SceneObject& controls = phone.Find("controls");
    for (const auto& [what, interrupt] : interruptions) {
        phone.WalkAndFire();
        EXPECT_TRUE(IsFiring() && Forward() > 0) << what;
        interrupt();
        phone.RunFrames();
        EXPECT_FALSE(IsFiring() || Forward() > 0) << what;
        // The fingers are still down here, and the third interruption has hidden the controls;
        // both must be undone for the next round.
        phone.Lift();
        controls.SetActive(true);
    }
}

TEST(TouchControls, AutoFireHidesTheButtonAndSparesTeamMates) {
    Phone phone({}, Battle::Mode::Team);
    EXPECT_THAT(phone.Read(), Not(Contains("button: btnFire")));
    const int full = phone.Firearm().Counter();
    // The team mate comes first, because the counter is compared with the full value read before
    // the loop and the foe makes it drop.
    for (const bool isEnemy : {false, true}) {
        const int team = isEnemy ? 1 - phone.Me().TeamId() : phone.Me().TeamId();
        VehicleController& other = Battle::UnitOf(phone.AddTarget(isEnemy ? "Foe" : "Mate", team));
        phone.PutUnderSight(other, other.AimPoint(), isEnemy ? 6 : 10);
        phone.Run(.3);
        EXPECT_EQ(phone.Firearm().Counter() < full, isEnemy);
        EXPECT_EQ(phone.Me().TargetAimed(), isEnemy);
        // Over an enemy the view turns at .35 of its speed: 5 units give .28 degrees instead of
        // .8.
        EXPECT_NEAR(TurnOfASwipe(phone, 5), 5 * DEGREES_PER_UNIT * (isEnemy ? .35f : 1), .1);
    }
}

TEST(TouchControls, ButtonsZoomAndReloadAndFollowTheEditor) {
    Phone phone;
    const int full = phone.Firearm().Counter();
    phone.Take("--click sprZoom");
    EXPECT_TRUE(BattleCamera::Instance->IsZoomed());
    // The shot takes the counter below full before the reload button is tried.
    phone.Take("--click sprZoom --click btnFire");
    EXPECT_LT(phone.Firearm().Counter(), full);
    phone.Take("--click btnReload");
    EXPECT_TRUE(phone.Me().IsReloading());

    const auto fire = BattleGUI::FireButtons().at(ShellType::Usual);
    fire->SimulateReloading();
    // News of another shell type must leave this button reloading. The missile has to come first,
    // as the second event ends the reloading.
    for (const ShellType reloaded : {ShellType::Missile_Med, ShellType::Usual}) {
        Dispatcher::Send(EventId::WeaponReloaded, EventInfo_I(int(reloaded)));
        EXPECT_EQ(fire->IsReloading(), reloaded != ShellType::Usual);
    }

    const float designed = ui::RectOf(fire->Owner()).min.y;
    phone.Take("--click btnBattleSettings --click btnBattleInterface");
    phone.Swipe(phone.Find("editFire"), {0, 300});
    phone.Take("--click btnUpScale --click btnSaveLayout --click btnSubmitSettings");
    // The lower edge moves by exactly the swipe of 300 units although the button has also grown by
    // one step to 1.1, so scaling must leave that edge where it is.
    EXPECT_NEAR(ui::RectOf(fire->Owner()).min.y, designed + 300, .1);
    EXPECT_FLOAT_EQ(fire->Owner().Scale().x, 1.1f);
}

TEST(TouchControls, TheTapWithWhichOneDiesPressesNothing) {
    Phone phone;
    Guest& enemy = phone.AddTarget();
    phone.SendFrom(enemy, EventId::ShellHit, EventInfo_IIIIV(phone.Me().PlayerId(), 99'999, enemy.ActorNumber(), 0));
    phone.RunUntil([] { return Hud::Shows("statTable/wrapper"); });
    // The table has only just appeared under the finger, so this tap belongs to the fight and must
    // be ignored; the same tap half a second later counts.
    phone.TapAtOnce("btnObserve");
    EXPECT_TRUE(Hud::Shows("bgAllScreen"));
    phone.Run(.5);
    phone.TapAtOnce("btnObserve");
    EXPECT_FALSE(Hud::Shows("bgAllScreen")) << "the player watches others";
}

TEST(TouchControls, ATapForASupplyAsTheBattleEndsKeepsTheFinalTable) {
    Phone phone;
    StatTable::Show(*BattleController::GameStat(), StatTable::TableState::BattleEnd);
    phone.RunFrames();
    int clicks = 0;
    phone.Find("btnEnd").Get<ui::TouchItem>()->onClick.Add(On([&] { ++clicks; }));
    // A tap .2 after the table has come is still too early to count; after a further .5 and more
    // it does.
    phone.Run(.2);
    phone.TapAtOnce("btnEnd");
    EXPECT_EQ(clicks, 0);
    phone.Run(.5);
    phone.TapAtOnce("btnEnd");
    EXPECT_EQ(clicks, 1);
}

TEST(TouchControls, AStickOnTheRightIsCalledThere) {
    Phone phone;
    phone.Take(
        "--click btnBattleSettings --click btnBattleInterface --click btnSwapHands --click btnSaveLayout "
        "--click btnSubmitSettings");
    const glm::vec2 place(700, -300);
    Finger(STICK, Began, place);
    Finger(STICK, Held, place + glm::vec2(0, 150));
    phone.RunFrames(2);
    EXPECT_GT(Forward(), .9f);
    // Without this the finger would still hold the stick on the right, and the check of the left
    // side would prove nothing.
    phone.Lift();
    Finger(STICK, Began, ON_STICK);
    Finger(STICK, Held, ON_STICK + glm::vec2(0, 150));
    phone.RunFrames(2);
    EXPECT_EQ(Forward(), 0);
}

TEST(TouchControls, AFloatingStickReachesAFullPushToEachEdge) {
    for (const glm::ivec2& size : {glm::ivec2(2400, 1080), {1920, 1080}, {1024, 768}}) {
        Phone phone;
        Screen::Current().SetSize(size);
        // The extents change with the window, so they are read only after the frames have run.
        phone.Run(.2);
        const ui::Rect screen = phone.Get<ui::Interface>().Extents();
        // Only 30 units from the left and lower edges, far less than the stick's reach of 108. The
        // stick must still give a nearly full push before the finger meets the edge.
        const glm::vec2 start = screen.min + 30.f;
        Finger(STICK, Began, start);
        phone.RunFrames(2);
        Finger(STICK, Held, {start.x, screen.min.y});
        phone.RunFrames(2);
        EXPECT_LT(Forward(), -.6f) << size.x;
        // The finger also rises by 80 units, so the sideways push has to win against some upward
        // way.
        Finger(STICK, Held, {screen.min.x, start.y + 80});
        phone.RunFrames(2);
        EXPECT_LT(Sideways(), -.9f) << size.x;
        phone.Lift();
    }
}

TEST(TouchControls, ADeadZoneNeverSwitchesTheStickOff) {
    // A dead zone of 1 would take up the whole reach if it were used as stored; a full push must
    // still give 1.
    Phone phone({{"AutoFire", 0}, {"TurretControlType", 1}}, Battle::Mode::Deathmatch, 1);
    const glm::vec2 middle = phone.PlaceOf("Joystick");
    Finger(STICK, Began, middle);
    Finger(STICK, Held, middle + glm::vec2(0, 300));
    phone.RunFrames(2);
    EXPECT_NEAR(Forward(), 1, .01);
}

TEST(TouchControls, ASwipeFromASmallButtonTurnsTheViewAndPressesNothing) {
    Phone phone;
    // A shot first, so that the counter is below full when the reload button is tapped.
    phone.Take("--click btnFire");
    // Moving 40 units makes the touch a swipe, while 10 units still count as a press. Both turn
    // the view, by 6.4 and 1.6 degrees. The swipe has to be tried first, because the zoom and the
    // reloading that a press starts would last into the next round.
    for (const auto& [way, isPressed] : {std::pair(40.f, false), {10.f, true}}) {
        for (const char* button : {"btnReload", "sprZoom"}) {
            const float yaw = Yaw();
            const glm::vec2 place = phone.PlaceOf(button);
            Finger(LOOK, Began, place);
            phone.RunFrames(2);
            Finger(LOOK, Held, place + glm::vec2(way, 0));
            phone.RunFrames();
            // Checked before the finger is lifted, so the press that may follow cannot disturb the
            // angle.
            EXPECT_NEAR(DeltaAngle(yaw, Yaw()), way * DEGREES_PER_UNIT, .01) << button;
            Finger(LOOK, Ended, place + glm::vec2(way, 0));
            phone.RunFrames(2);
        }
        EXPECT_EQ(BattleCamera::Instance->IsZoomed(), isPressed);
        EXPECT_EQ(phone.Me().IsReloading(), isPressed);
    }
}

TEST(TouchControls, ArrangingTheButtonsIsActivityAndShowsWhereNoneCanLie) {
    Phone phone;
    phone.Take("--click btnBattleSettings --click btnBattleInterface");
    const auto& rim = phone.Find("editReload").Below<ui::Sprite>("rim");
    const glm::vec2 place = phone.PlaceOf("editReload");
    phone.Press(0, place);
    // Reports each point twice, as a raw finger and as a pointer of the interface, and returns the
    // rim's color after a frame: the danger color where the button may not lie and green where it
    // may.
    const auto moveTo = [&](const glm::vec2& point) {
        Finger(LOOK, Held, point);
        phone.Get<ui::Interface>().Move(0, point);
        phone.RunFrames();
        return rim.Color();
    };
    EXPECT_EQ(moveTo({0, 0}), ui::Color("danger"));
    EXPECT_EQ(moveTo({400, 100}), ui::Color(0, 1, 0));
    EXPECT_EQ(moveTo({0, 0}), ui::Color("danger"));
    // Let go over a forbidden place, so the button must return to where it was.
    phone.Get<ui::Interface>().Release(0);
    EXPECT_LT(glm::distance(phone.PlaceOf("editReload"), place), 1);

    phone.Run(3);
    // Nothing was touched for 3, so the inactivity has grown; a finger on an empty place is enough
    // to reset it.
    EXPECT_GT(phone.Me().InactivityTime(), 2);
    Finger(LOOK, Began, {0, 0});
    phone.RunFrames(2);
    EXPECT_LT(phone.Me().InactivityTime(), .1);
}

TEST(TouchControls, TheEditorsRedZonesCoverTheFixedPartsOfTheHud) {
    Phone phone;
    const std::pair<const char*, const char*> PARTS[] = {
        {"minimap/plate", "zoneMap"},        {"btnProlongGame", "zoneMoreTime"}, {"topPanel/ownSide", "zoneScore"},
        {"topPanel/enemySide", "zoneScore"}, {"btnBattleSettings", "zoneMenu"},  {"btnQuickChat", "zoneMenu"},
        {"topPanel/player", "zoneMenu"},     {"ownBars/plate", "zoneHealth"}};
    for (const glm::ivec2& size : {glm::ivec2(1920, 1080), {1024, 768}}) {
        Screen::Current().SetSize(size);
        phone.Run(.2);
        for (const auto& [part, zone] : PARTS) {
            const ui::Rect rect = ui::RectOf(Hud::Object(part));
            // If the zone covers the part, what they have in common is as large as the part
            // itself. Up to 4 units may stick out.
            EXPECT_LT(glm::distance(rect.Common(ui::RectOf(Hud::Object(zone))).Size(), rect.Size()), 4) << part;
        }
    }
}

TEST(TouchControls, TheSightWaitsForItsLessonInTheTutorial) {
    Phone phone;
    const auto sight = GUIControlSpriteGroups::GunSightCircleSprites();
    for (const bool isTutorial : {false, true}) {
        phone.Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = !isTutorial;
        // Switched off before the event, so an active sight can only come from the event itself
        // and not from the round before.
        GUIControlSpriteGroups::SetActiveSpriteGroups(sight, false);
        Dispatcher::Send(EventId::MainTankAppeared);
        EXPECT_EQ(sight.at(0)->Owner().IsActive(), !isTutorial);
    }
}

TEST(DeskControls, TheTouchControlsStayAwayAndAGamepadLooksByTime) {
    Battle battle;
    Screen::Current().SetSize({2400, 1080});
    const std::vector<std::string> screen = battle.Read();
    EXPECT_THAT(screen, Contains("text: r"));
    for (const std::string name : {"Joystick", "joystickArea", "btnFire", "sprZoom", "btnReload"})
        EXPECT_THAT(screen, Not(Contains("button: " + name)));

    Input::Current().ReportAxis(Axis::PadRightX, .5f);
    // The axis is held at .5 for half a second, cut into 10 or 60 frames. Both must turn 40
    // degrees, so the turn follows time and not the number of frames.
    for (const int frames : {10, 60}) {
        const float yaw = Yaw();
        for (int frame = 0; frame < frames; ++frame) FrameLoop::Current().RunFrame(.5 / frames);
        EXPECT_NEAR(DeltaAngle(yaw, Yaw()), 40, .1) << frames;
    }
}

TEST(PunchButton, IsOfferedForThreeSecondsAndCoolsDownAfterAStrike) {
    Phone phone;
    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    // A cooldown of 1 lets the shares and times below be read off directly.
    phone.Get<GameData>().consumableInfos.Find(4)->reloadTime = 1;
    const auto& strikes = phone.Listen(EventId::OnPunchActivated);
    const auto offer = [&] { Dispatcher::Send(EventId::SetActivePunchButton, EventInfo_IB(77, true)); };
    offer();
    phone.Run(2);
    // Must start the three seconds anew: the button is still ready below, more than 3.3 after the
    // first offer.
    offer();
    phone.Tap("btnPunch");
    *PunchButton::IsPunchReady = false;  // as the soldier who strikes does
    EXPECT_THAT(strikes, testing::ElementsAre(EventInfo_I(77).ToString()));
    phone.Run(.3);
    phone.Tap("btnPunch");
    const auto& cooldown = *phone.Find("reloadSprite").Get<ui::Sprite>();
    // The sprite shows the share of the cooldown that has passed, about .3 of 1.
    EXPECT_NEAR(cooldown.Shown().max.x, .3, .1);
    EXPECT_FALSE(*PunchButton::IsPunchReady);
    phone.Run(1);
    EXPECT_TRUE(*PunchButton::IsPunchReady);
    phone.Run(2);
    // By now .3 + 1 + 2 = 3.3 have passed since the second offer, so the button is gone although
    // the cooldown has long ended.
    EXPECT_FALSE(*PunchButton::IsVisible || *PunchButton::IsPunchReady || cooldown.IsWorking());
}

TEST(SwapControls, MirrorsAboutTheMiddle) {
    Stage stage;
    SceneObject& root =
        stage.Load("swap: SwapControls objectsToSwap=a objectsToRotate=a\n  anchorMiddleCenter at=10,0\n  a at=40,5");
    root.Get<SwapControls>()->Swap();
    root.Get<SwapControls>()->Rotate();
    // The middle lies at x = 10 and the object 30 to its right, so it lands 30 to the left at -20.
    // Its height stays.
    EXPECT_EQ(root.Child("a")->Position(), glm::vec3(-20, 5, 0));
    EXPECT_NEAR(root.Child("a")->Right().x, -1, 1e-5);
}

}  // namespace
