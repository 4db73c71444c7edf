#include "engine/input/Input.h"

#include "engine/graphics/Screen.h"
#include "engine/input/CustomController.h"
#include "support/Stage.h"

using namespace engine;

namespace {
struct InputTest : testing::Test, Stage {
    InputTest() {
        Load(R"(
table
  pad: CustomController
    Trigger
    "Stick X"
  Menu: InputMap
    Back: InputAction keys=Escape,PadB elements=Trigger
  Driving: InputMap enabled=false
    Steer: InputAction keys=D negativeKeys=A axes=PadLeftX elements="Stick X"
    Look: InputAction axes=MouseX)");
    }
    /// For each of the next frames: "v" went down, "=" held, "^" went up, "." at rest.
    std::string Watch(std::string_view action, int frames) {
        std::string seen;
        for (int frame = 0; frame < frames; ++frame) {
            RunFrames();
            seen += player.GetButtonDown(action) ? 'v'
                    : player.GetButton(action)   ? '='
                    : player.GetButtonUp(action) ? '^'
                                                 : '.';
        }
        return seen;
    }
    float NextValue(std::string_view axis) {
        RunFrames();
        return player.GetAxis(axis);
    }
    Input& input = Input::Current();
    InputPlayer& player = input.Player();
};
}  // namespace

TEST_F(InputTest, AnActionGoesDownOnceWhateverHoldsIt) {
    input.ReportKey(Key::Escape, true);
    EXPECT_FALSE(player.GetButton("Back"));
    EXPECT_EQ(Watch("Back", 2), "v=");
    input.ReportKey(Key::PadB, true);
    input.ReportKey(Key::Escape, false);
    EXPECT_EQ(Watch("Back", 1), "=");
    EXPECT_EQ(player.LastActiveController(), ControllerType::Joystick);
    input.ReportKey(Key::PadB, false);
    EXPECT_EQ(Watch("Back", 2), "^.");

    input.ReportKey(Key::Escape, true);
    input.ReportKey(Key::Escape, false);
    EXPECT_EQ(Watch("Back", 3), "v^.");
    player.Tap("Back");
    EXPECT_EQ(Watch("Back", 3), "v^.");
    EXPECT_EQ(Watch("Unheard of", 1), ".");
}

TEST_F(InputTest, AnAxisFollowsTheStrongestSourceOfAnEnabledMap) {
    input.ReportKey(Key::A, true);
    EXPECT_EQ(NextValue("Steer"), 0);
    player.SetMapsEnabled("Driving", true);
    EXPECT_EQ(NextValue("Steer"), -1);
    input.ReportKey(Key::D, true);
    EXPECT_EQ(NextValue("Steer"), 0);
    input.ReportAxis(Axis::PadLeftX, .25f);
    EXPECT_EQ(NextValue("Steer"), .25f);
    player.ControllerWithTag("pad")->SetAxis("Stick X", -.5f);
    EXPECT_EQ(NextValue("Steer"), -.5f);

    input.ReportAxis(Axis::MouseX, 2);
    input.ReportAxis(Axis::MouseX, 3);
    EXPECT_EQ(NextValue("Look"), 5);
    EXPECT_EQ(NextValue("Look"), 0);
}

TEST_F(InputTest, TheMouseIsAFingerUnlessTheCursorIsLocked) {
    Screen::Current().SetSize({960, 540});
    int clicks = 0;
    Show("corner size=200,200 align=LowerLeft: TouchItem").Get<ui::TouchItem>()->onClick.Add(On([&] { ++clicks; }));
    auto clickAt = [&](const glm::vec2& pixel) {
        input.ReportMouse(pixel);
        input.ReportKey(Key::MouseLeft, true);
        input.ReportKey(Key::MouseLeft, false);
    };

    Stage::Run(.5);  // until it takes presses
    clickAt({90, 90});
    clickAt({110, 90});
    clickAt({20, 20});
    std::string phases;
    for (int frame = 0; frame < 7; ++frame) {
        RunFrames();
        for (const Touch& touch : input.Touches()) phases += touch.phase == Touch::Phase::Began ? 'v' : '^';
    }
    EXPECT_EQ(phases, "v^v^v^");
    EXPECT_EQ(clicks, 2);

    Screen::Current().isCursorLocked = true;
    clickAt({20, 20});
    RunFrames(3);
    EXPECT_EQ(clicks, 2);
}

TEST_F(InputTest, OnASlowMachineNoPressMeetsWhatCameAfterIt) {
    Screen::Current().SetSize({960, 540});
    SceneObject& quit = Show("quit size=300,300 active=false: MainButton");
    int clicks = 0;
    quit.Get<ui::TouchItem>()->onClick.Add(On([&] { ++clicks; }));
    const auto press = [&](int times) {
        for (int i = 0; i < 2 * times; ++i) input.ReportKey(Key::MouseLeft, i % 2 == 0);
        loop.RunFrameAhead(.3);
    };
    input.ReportMouse({480, 270});
    press(2);
    quit.SetActive(true);
    for (int frame = 0; frame < 5; ++frame) press(2);  // for 1.5 s, as fast as in a fight
    for (int frame = 0; frame < 6; ++frame) loop.RunFrameAhead(.3);
    EXPECT_THAT(input.Touches(), testing::IsEmpty()) << "clicks do not pile up";
    EXPECT_EQ(clicks, 0) << "the interface takes one press in two frames, so the last comes late";
    press(1);
    loop.RunFrameAhead(.3);
    EXPECT_EQ(clicks, 1);
}

TEST_F(InputTest, AClickMayTakeTheFocusInAFrameInWhichTheMouseMoves) {
    Screen::Current().SetSize({960, 540});
    auto& dialog = *Show("dialog size=300,300: TouchItem guard=Off").Get<ui::TouchItem>();
    int clicks = 0;
    dialog.onClick.Add(On([&] { ++clicks, onFocus.Raise(false); }));
    const auto click = [&] {
        input.ReportMouse({480, 270});
        input.ReportKey(Key::MouseLeft, true);
        RunFrames();
        input.ReportKey(Key::MouseLeft, false);
        for (float x : {481, 482, 483}) input.ReportMouse({x, 270});
        RunFrames(2);
    };
    click();
    EXPECT_THAT(input.Touches(), testing::IsEmpty());
    click();
    EXPECT_EQ(clicks, 2);
    EXPECT_THAT(errors, testing::IsEmpty());
}
