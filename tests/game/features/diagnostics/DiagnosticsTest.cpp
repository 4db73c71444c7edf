/*
 * Checks the frame rate display, the diagnostics panel of a debug build, the freeze detector and
 * the two screenshot cameras. Time is driven by hand, frame by frame, so that rates and freezes
 * have exact values. For the screenshots, Studio plays the window: it takes the picture orders
 * while drawing, writes empty files for them and notes what each picture would show.
 */
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/diagnostics/AnrDetector.h"
#include "game/features/diagnostics/FPSCalculator.h"
#include "game/features/diagnostics/ScreenShoot.h"
#include "game/features/diagnostics/SignalColors.h"
#include "game/features/report/BattleServer.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "support/Game.h"

using namespace engine;
using namespace SignalColors;
using testing::ElementsAre;

namespace {
using Shown = std::pair<std::string, ui::Color>;

Shown ShownBy(Stage& stage, std::string_view name) {
    const ui::TextMesh& label = *stage.Find(name).Get<ui::TextMesh>();
    return {label.Text(), label.Color()};
}

// One frame held and one released, so that a second call with the same key counts as a new press.
void Press(Stage& stage, Key key) {
    for (bool isHeld : {true, false}) {
        Input::Current().ReportKey(key, isHeld);
        stage.RunFrames();
    }
}

/// Writes the pictures that are ordered, as a window does, and notes what they would show.
struct Studio : Stage {
    Studio() {
        loop.onDraw.Add(On([this] {
            for (const PictureOrder& order : Screen::Current().TakePictureOrders()) {
                // Without film no file appears, which is how a failed screenshot looks to the
                // camera.
                if (hasFilm) WriteFile(order.file, "");
                // Asked at the moment of drawing, because the interface may be hidden just for the
                // picture.
                const bool showsInterface = !Get<ui::Interface>().WhatIsSeen().empty();
                pictures.push_back(fmt::format("{} x{}{}{}", order.file.stem().string(), order.scale,
                                               order.isTransparent ? " transparent" : "",
                                               showsInterface ? " gui" : ""));
            }
        }));
    }
    // The camera gets the path from base here, so a test that wants another one has to change base
    // first.
    SceneObject& Put(std::string_view camera) {
        return Load(fmt::format("camera: {} name=\"{}\"", camera, base.string()));
    }

    Path base = DataFolder() / "shots/shot";
    bool hasFilm = true;
    std::vector<std::string> pictures;
};
}  // namespace

TEST(FPSCalculator, ShowsTheRateItsAverageAndItsLeastAfterTheCooldown) {
    Stage stage;
    SceneObject& display = stage.Show(R"(
display: FPSCalculator wrapper=labels mainTextMesh=now averageTextMesh=average minTextMesh=least averageCountnterval=4 minCountingCooldown=3
  labels
    now: Text
    average: Text
    least: Text)");
    EXPECT_FALSE(display.Below("labels")->IsActive());
    display.Below("labels")->SetActive(true);
    display.Get<FPSCalculator>()->InitFpsCalculations();
    // A frame of no length, which still counts: with the nine that follow, the first second has
    // 10.
    stage.loop.RunFrame(0);
    // Fits a number of frames into one second. For 25 frames, 24 steps of 1/64 run, the clock
    // jumps by 39/64 and the last step completes 64/64. Sixty-fourths are exact in binary, so no
    // rounding moves the end of the second.
    const auto runSecond = [&](int frames) {
        // The last frame ends the second exactly.
        for (int frame = 1; frame < frames; ++frame) stage.loop.RunFrame(1. / 64);
        Time().scaled += (64 - frames) / 64.;
        stage.loop.RunFrame(1. / 64);
    };
    runSecond(9);  // the frame without a length counts too
    EXPECT_EQ(ShownBy(stage, "now"), Shown("FPS: 10", RED));
    runSecond(25);
    EXPECT_EQ(ShownBy(stage, "now"), Shown("FPS: 25", YELLOW));
    // Two seconds are over, but the least rate stays hidden until the cooldown of 3 has passed.
    EXPECT_FALSE(display.Below("least")->IsActive());
    runSecond(30);
    EXPECT_EQ(ShownBy(stage, "now"), Shown("FPS: 30", GREEN));
    // (10 + 25 + 30) / 3 = 21.67.
    EXPECT_EQ(ShownBy(stage, "average"), Shown("AVR: 21.67", RED));
    for (int frames : {28, 60}) runSecond(frames);
    // The average spans the last four seconds: (25 + 30 + 28 + 60) / 4 = 35.75. The 10 has dropped
    // out.
    EXPECT_EQ(ShownBy(stage, "average"), Shown("AVR: 35.75", GREEN));
    // The least is 28 although the first second had 10, because seconds within the cooldown do not
    // count.
    EXPECT_EQ(ShownBy(stage, "least"), Shown("MIN: 28", YELLOW));

    // The interface goes dark for a while and returns by itself: it is gone after 1 s and back
    // after 11.
    display.Get<FPSCalculator>()->TurnCameraOff();
    stage.Run(1);
    EXPECT_TRUE(stage.Get<ui::Interface>().WhatIsSeen().empty());
    stage.Run(10);
    EXPECT_FALSE(stage.Get<ui::Interface>().WhatIsSeen().empty());

    // With no labels below it, the display logs the lack once and goes on.
    stage.Load("bare: FPSCalculator wrapper=self").Get<FPSCalculator>()->InitFpsCalculations();
    EXPECT_EQ(stage.Logged("no text label"), 1);
}

TEST(Diagnostics, AreReachedByTheHomeKeyOfADebugBuild) {
    Game game;
    // Set before the game gets to its menus, where the Home key is to work.
    platform::Build().isDebug = true;
    auto& reporter = game.Get<Http::BattleServer>();
    game.Until("options").Get<GameData>().rules.maxPing = 300;
    Press(game, Key::Home);
    for (auto button : {"Frame rate", "Ping and session"}) {
        game.Tap(button);
        game.RunFrames(2);
    }
    // With a limit of 300, yellow begins at exactly half of it, 150, and red at the limit itself.
    const std::pair<int, Shown> CASES[] = {{149, {"PING:  149", BLUE}},
                                           {150, {"PING:  150", YELLOW}},
                                           {299, {"PING:  299", YELLOW}},
                                           {300, {"PING:  300", RED}}};
    for (const auto& [ping, shown] : CASES) {
        game.Get<realtime::Client>().roundTripTime = ping;
        // A little over a second, so that the label has taken up the new ping.
        game.Run(1.1);
        EXPECT_EQ(ShownBy(game, "lblPing"), shown);
    }
    EXPECT_EQ(ShownBy(game, "lblFps"), Shown("FPS: 50", GREEN));
    EXPECT_EQ(ShownBy(game, "lblPlayer").first, fmt::format("ID {} N Alt/Auto/Off", game.Get<ProfileInfo>().profileId));
    // The label follows the value at once, with no frame in between. An id of 0 stands for no
    // battle and empties the text.
    reporter.BattleId.Set(77);
    EXPECT_EQ(ShownBy(game, "lblBattle").first, "Battle 77");
    reporter.BattleId.Set(0);
    EXPECT_EQ(ShownBy(game, "lblBattle").first, "");
    Press(game, Key::Home);
    EXPECT_ANY_THROW(game.Find("Frame rate"));
}

TEST(Diagnostics, AreNotInABuildForPlayers) {
    Game game;
    game.Until("country");
    Press(game, Key::Home);
    // P would slow down time if the screenshot camera's keys were at work here; the scale has to
    // stay 1.
    Press(game, Key::P);
    EXPECT_ANY_THROW(game.Find("Frame rate"));
    EXPECT_EQ(Time().scale, 1);
    EXPECT_EQ(game.Logged("AnrDetector"), 0);
}

TEST(AnrDetector, CountsFreezesAndTellsOfTheFocus) {
    Stage stage;
    stage.services.Create<AnrDetector>();
    // The interval of 0.5 is itself a freeze: .6 and .5 are counted as numbers 0 and 1, while .02
    // and .4 are not.
    for (double seconds : {.02, .6, .4, .5}) stage.loop.RunFrame(seconds);
    stage.onFocus.Raise(false);
    EXPECT_THAT(stage.log,
                ElementsAre("AnrDetector initialized with interval 0.5",
                            testing::ContainsRegex("freeze 0: elapsed 0.6 .*:[0-9]{2}\\.[0-9]{3} [AP]M"),
                            testing::HasSubstr("freeze 1: elapsed 0.5 "), testing::HasSubstr("_focusChanged:False")));
}

TEST(ScreenShoot, SkipsFilesThatAreThereAndTriesAFailedNumberAgain) {
    Studio studio;
    studio.Show("label: Text text=Hello");
    auto& camera = *studio.Put("ScreenShoot scale=2").Get<ScreenShoot>();
    const auto shoot = [&] {
        Press(studio, Key::F12);
        studio.RunFrames(2);
    };
    shoot();
    // Number 1 is taken by hand, so the next shot has to move on to 2.
    WriteFile(studio.base.string() + "_1.png", "");
    studio.hasFilm = false;
    shoot();
    // The failed shot left no file, so number 2 is tried again, this time with the interface
    // hidden.
    studio.hasFilm = camera.hideGUI = true;
    shoot();
    // The second mode makes the picture transparent and shows the interface, although hideGUI is
    // still set.
    camera.mode2 = true;
    shoot();
    EXPECT_THAT(studio.pictures,
                ElementsAre("shot_0 x2 gui", "shot_2 x2 gui", "shot_2 x2", "shot_3 x2 transparent gui"));
    EXPECT_EQ(studio.Logged("error create screenshot"), 1);
    EXPECT_EQ(studio.Logged(".png complete!"), 3);
}

TEST(ScreenShoot, HasATimerAndSlowMotionAndStaysTheOnlyOne) {
    Studio studio;
    studio.Put("ScreenShoot screenOnStart=true");
    // The first camera outlives the change of scene and the newcomer is removed, so the second
    // one's start picture is never ordered.
    studio.scenes.Load("next", Template::FromText("next", "second: ScreenShoot screenOnStart=true"));
    studio.RunFrames(3);
    EXPECT_ANY_THROW(studio.Find("second"));
    // P switches between a tenth of the speed and full speed.
    for (double scale : {.1, 1.}) {
        Press(studio, Key::P);
        EXPECT_NEAR(Time().scale, scale, 1e-6);
    }
    // Each press of F11 with the 2.5 s after it adds one picture to the one taken at the start.
    for (int turn = 0; turn < 2; ++turn) {
        Press(studio, Key::F11);
        studio.Run(2.5);
    }
    EXPECT_THAT(studio.pictures, ElementsAre("shot_0 x1", "shot_1 x1", "shot_2 x1"));
}

TEST(ScreenShoot2, CountsFromZeroOverWhatIsThere) {
    Studio studio;
    studio.base = studio.DataFolder() / "shot";
    // This camera does not look for existing files: the picture at the start takes number 0 again,
    // and Space takes number 1.
    WriteFile(studio.base.string() + "_0.png", "");
    studio.Put("ScreenShoot2 screenOnStart=true quality=3 transparencyCapture=true");
    Press(studio, Key::Space);
    EXPECT_THAT(studio.pictures, ElementsAre("shot_0 x3 transparent", "shot_1 x3 transparent"));
    EXPECT_EQ(studio.Logged("ScreenShoot_2_Complete"), 1);
}
