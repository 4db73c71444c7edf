/*
 * Checks an on-screen fire control from three sides: the input action it drives together with the
 * keyboard, the usable state it reports, and the screen area it covers. The tests build the same
 * scene text in a fresh Game. Fingers and keys are reported to the device layer, and a frame has
 * to run before the action layer is asked about them.
 */
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/state/project/input/Input.h"
#include "game/ui/controls/BaseScreenControl.h"
#include "support/Game.h"

using Novaru::Input;
using Novaru::ScreenControls::BaseScreenControl;
using testing::ElementsAre;

namespace {
// On a screen of 1920 by 1080 the button's centre is at 960 + 100 = 1060 and 540, so it spans 1010
// to 1110 across and 440 to 640 upwards.
constexpr auto FIRE = R"(
controls: ScreenController
  + buttons inputButtonId=0 guiButton=fire
  fire at=100,0 size=100,200: TouchItem guard=Off, BaseScreenControl uiItem=self colorDisabledState=faint
    controlSprite stretch=1,1: Sprite image=fill)";
}

TEST(ScreenControls, AButtonOnTheScreenAndAKeyDriveTheSameAction) {
    Game game;
    engine::SceneObject& controls = game.Show(FIRE);
    auto& devices = engine::Input::Current();
    auto firesAfterAFrame = [&] {
        game.RunFrames();
        return Input::GetButton("Fire Primary");
    };

    devices.ReportFinger(0, engine::Touch::Phase::Began, {1060, 540});
    EXPECT_TRUE(firesAfterAFrame());
    EXPECT_TRUE(Input::GetButtonDown("Fire Primary"));
    // The finger is still down here. Hiding the controls has to end the action by itself, or
    // firing would stick.
    controls.SetActive(false);
    EXPECT_FALSE(firesAfterAFrame());
    EXPECT_TRUE(Input::GetButtonUp("Fire Primary"));

    devices.ReportKey(engine::Key::Space, true);
    devices.ReportKey(engine::Key::S, true);
    EXPECT_TRUE(firesAfterAFrame());
    EXPECT_EQ(Input::GetAxis("Move Forward/Backward"), -1);
}

TEST(ScreenControls, AControlTellsWhetherItIsUsableOnlyWhileItIsEnabled) {
    std::vector<bool> told;
    Game game;
    auto& control = game.Show(FIRE).Below<BaseScreenControl>("fire");
    control.StateChangedAction.Add(
        engine::On([&](engine::Ref<BaseScreenControl>, bool isUsable) { told.push_back(isUsable); }));

    control.SetEnabled(false);
    control.Deactivate();
    control.SetEnabled(true);
    EXPECT_EQ(control.Owner().GetBelow<ui::Sprite>()->Color(), ui::Color("faint"));
    control.Activate();
    control.Activate();
    // Disabling tells false, and deactivating while disabled tells nothing. Enabling tells false
    // again because the control is still deactivated. The first Activate tells true and the
    // repeated one is silent.
    EXPECT_THAT(told, ElementsAre(false, false, true));
    EXPECT_EQ(control.Owner().GetBelow<ui::Sprite>()->Color(), ui::Color());
}

TEST(ScreenControls, TheAreaIsTheSpriteOnTheScreenWithAMargin) {
    Game game;
    const auto& control = game.Show(FIRE).Below<BaseScreenControl>("fire");
    // The margin is 3.5 on the side of 100 and 7 on the side of 200, which is 3.5 percent of the
    // length.
    EXPECT_NEAR(control.Area().min.x, 1010 - 3.5, .01);
    EXPECT_NEAR(control.Area().max.y, 640 + 7, .01);
    engine::Screen::Current().SetSize({960, 540});
    // On a screen of half the size the sprite's edge moves from 1010 to 505, but the margin
    // remains 3.5.
    EXPECT_NEAR(control.Area().min.x, 505 - 3.5, .01);

    // Without a controlSprite the control logs one error, ignores the tap and has an empty area.
    engine::SceneObject& bare = game.Show("bare size=100,100: TouchItem, BaseScreenControl uiItem=self");
    game.Tap(bare);
    EXPECT_EQ(game.Logged("bare: controlSprite is null!"), 1);
    EXPECT_EQ(game.Logged("bare: OnClick"), 0);
    EXPECT_TRUE(bare.Get<BaseScreenControl>()->Area().IsEmpty());
}
