/*
 * Checks the debugging aids on a bare stage: key bindings, the layout of debug buttons, the panel
 * drawn anew in every frame, the stopwatch and the log of state changes. Input goes in as reported
 * keys or taps and takes effect when frames run, so the tests alternate between the two.
 */
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/diagnostics/panels/BattleDebugConfig.h"
#include "game/features/diagnostics/panels/DebugGui.h"
#include "game/features/diagnostics/panels/DebugStopwatch.h"
#include "support/Stage.h"

using namespace engine;
using Novaru::Core::Debugging::Battle::BattleDebugConfig;

// Calls draw once a frame, as the debug panels need. Set draw before the first frame, because
// calling an empty std::function throws.
struct DrawnPanel : Component {
    void OnFrame() override { draw(); }
    std::function<void()> draw;
};
COMPONENT(DrawnPanel);

TEST(DebugAction, NeedsItsKeyWithExactlyItsModifiers) {
    using enum Key;
    // An extra modifier spoils the match: LeftControl with N makes a simple bot, but LeftControl
    // and LeftShift with N do nothing. R stays silent because its key is disabled in the loaded
    // config.
    const std::pair<std::vector<Key>, std::string> CASES[] = {{{K}, "kill"},
                                                              {{LeftControl, K}, ""},
                                                              {{LeftControl, N}, "simple"},
                                                              {{RightControl, N}, "agressor"},
                                                              {{LeftShift, N}, "remove"},
                                                              {{LeftControl, LeftShift, N}, ""},
                                                              {{N}, ""},
                                                              {{R}, ""}};
    Stage stage;
    auto& config = *stage.Load("keys: BattleDebugConfig respawn.enableKey=false").Get<BattleDebugConfig>();
    const auto whatIsDown = [&] {
        stage.RunFrames();
        config.Update();
        // The names are strung together, so two actions firing at once would show as a joined word
        // and fail.
        return std::string(config.IsSelfKill() ? "kill" : "") + (config.IsCreateSimpleBot() ? "simple" : "") +
               (config.IsCreateAgressorBot() ? "agressor" : "") + (config.IsRemoveBot() ? "remove" : "") +
               (config.IsRespawn() ? "respawn" : "");
    };
    for (const auto& [keys, action] : CASES) {
        for (Key key : keys) Input::Current().ReportKey(key, true);
        EXPECT_EQ(whatIsDown(), action);
        // A second frame with the keys still down must give nothing: an action belongs to the
        // press, not to the holding.
        EXPECT_EQ(whatIsDown(), "") << "while it is held";
        for (Key key : keys) Input::Current().ReportKey(key, false);
        stage.RunFrames();
    }
    // A set action waits for the next update, is reported once and is then used up. The self-kill
    // is withdrawn before any update sees it.
    config.SetIsRespawn(true);
    config.SetIsSelfKill(true);
    config.SetIsSelfKill(false);
    EXPECT_EQ(whatIsDown(), "respawn");
    EXPECT_EQ(whatIsDown(), "");
}

TEST(DebugLayout, FollowsTheScreenAlongEachSide) {
    Stage stage;
    // The two sides differ widely, so a layout that mixed up their factors would show it in the
    // rectangles.
    Screen::Current().SetSize({960, 270});
    const BattleDebugConfig::Gui gui;
    EXPECT_EQ(gui.MainButton(), (DebugRect{10, 5, 130, 10}));
    EXPECT_EQ(gui.GetNextRectButton(gui.GetStartRectButton()), (DebugRect{35, 50, 130, 10}));
}

TEST(DebugGui, ShowsWhatThisFrameDrewAndRunsTheActionOfAClick) {
    Stage stage;
    int number = 0;
    bool hidesButtons = false;
    DebugGui::Column end;
    stage.Add<DrawnPanel>().draw = [&] {
        DebugGui::Box({320, 0, 340, 200}, 2, "box");
        // Column 1 starts at x = 20 + 1 * (300 + 20) = 340, and its rows follow every 40 + 20 =
        // 60.
        auto column = DebugGui::CreateColumn(1, {0, 0}, {20, 20}, {300, 40});
        // Hidden by the last argument, it takes up no row: the selector is at y = 20, the select
        // button at 80, and the returned column stands at 140.
        column = DebugGui::Button(column, "never", [&] { number = 100; }, true);
        column = DebugGui::Selector(column, "number", [&] { --number; }, [&] { number += 10; }, false, hidesButtons);
        end = DebugGui::SelectButton(column, "hide", hidesButtons, [&] { hidesButtons = true; });
    };
    stage.RunFrames(2);
    EXPECT_EQ(end.RowRect, (DebugRect{340, 140, 300, 40}));
    // The label leaves 40 at either end for the arrows: it starts at 340 + 40 = 380 and is 300 -
    // 80 = 220 wide.
    EXPECT_EQ(end.LabelRect, (DebugRect{380, 140, 220, 40}));
    // The right arrow fills the last 40 of the row, from 600 to 640, so its middle is at 620.
    EXPECT_LT(glm::distance(Screen::Current().ToPixels(stage.Find(">").WorldPosition()), glm::vec2(620, 1040)), .01);
    // The hiding comes last, as it takes the arrows away. Before that, ">" adds 10 and "<" takes
    // 1, which leaves 9; a tap on the label changes nothing.
    for (auto name : {">", "<", "number", "hide"}) {
        stage.Tap(name);
        stage.RunFrames(2);
    }
    EXPECT_EQ(number, 9);
    EXPECT_EQ(stage.Find("hide").Get<ui::Sprite>()->Color(), DebugGui::SelectColorButton);
    EXPECT_ANY_THROW(stage.Find("<"));
    EXPECT_ANY_THROW(stage.Find("never"));
}

TEST(DebugStopwatch, LogsItsLapsWhenItStops) {
    Stage stage;
    DebugStopwatch::Start("load");
    DebugStopwatch::Next("read");
    DebugStopwatch::Next("parse");
    // Laps are gathered in silence, and Stop writes them as one entry, so that logging does not
    // fall into the measured time.
    EXPECT_EQ(stage.Logged("Index"), 0);
    DebugStopwatch::Stop("show");
    EXPECT_THAT(stage.log.back(),
                testing::ContainsRegex("_Stop_  0  load.*Index: 0.*read\nIndex: 1.*parse\nIndex: 2.*show\n</color>"));
    // The earlier laps are gone after a stop. Stopping without a start gives a single lap of 0
    // milliseconds.
    DebugStopwatch::Stop("again");
    EXPECT_EQ(stage.Logged("<color=yellow>Index: 0; Milliseconds: 0;  0  again"), 1);
}

TEST(LogSceneObjectStateChange, NamesTheObjectAndTheChange) {
    Stage stage;
    // It is the door that is switched off; the lamp below it reports the change all the same.
    stage.Load("door\n  lamp: LogSceneObjectStateChange").SetActive(false);
    EXPECT_THAT(stage.log, testing::ElementsAre(testing::HasSubstr("door/lamp enabled"),
                                                testing::HasSubstr("door/lamp disabled")));
}
