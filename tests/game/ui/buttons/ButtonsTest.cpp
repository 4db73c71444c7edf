/*
 * Builds small button scenes from text, drives them with presses, taps and swipes, and compares
 * the resulting visibility, colours, positions and callbacks. A Stage or Game local to the test
 * owns the scene, and the references taken from it are valid just as long. Finger 0 stays down
 * between Press and Release, so the checks in between see the pressed look. The GUIController
 * cases go through the static Instance, which needs a controller in the scene first.
 */
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/buttons/GUIController.h"
#include "game/ui/buttons/LabelButton.h"
#include "game/ui/buttons/RuntimeTools.h"
#include "game/ui/buttons/UiKitEx.h"
#include "support/Game.h"
#include "support/Places.h"

using engine::On;
using Novaru::Helpers::RuntimeTools::RuntimeTools;

TEST(ActivatedUpDownButton, HasTheLookOfItsStateFromTheFirstFrame) {
    Stage stage;
    auto& buy = stage.Show(R"(
buy size=100,100 active=false: TouchItem
  : ActivatedUpDownButton disactivatedObjects=lock objectsToChangeAlpha=label objectsToHide=coin
  activatedGO
  lock
  downState
  label: Text
  coin: Sprite image=gold)");
    auto& button = *buy.Get<ActivatedUpDownButton>();
    const auto alphas = [&] {
        return glm::vec2(buy.Below<ui::Element>("label").Color().a, buy.Below<ui::Element>("coin").Color().a);
    };
    // The state is set while the object is still inactive, so the look has to be right as soon as
    // it is shown, without a later call.
    button.SetActivated(false);
    buy.SetActive(true);
    stage.Press(0, {0, 0});
    // The press leaves downState hidden because the button is deactivated. The coin is still
    // listed: objectsToHide takes its alpha to 0 and leaves the object active, while the label
    // fades to .6.
    EXPECT_EQ(ShownBelow(buy), "lock label coin");
    EXPECT_EQ(alphas(), glm::vec2(.6f, 0));
    stage.Get<ui::Interface>().Release(0);

    button.SetActivated(true);
    stage.Press(0, {0, 0});
    // Repeating the current state under a pressed finger must not reset the look, so downState
    // stays visible.
    button.SetActivated(true);
    EXPECT_EQ(ShownBelow(buy), "activatedGO downState label coin");
    EXPECT_EQ(alphas(), glm::vec2(1));
}

TEST(RecolouringButtons, FollowTheFinger) {
    Stage stage;
    auto& button = stage.Show(R"(
button size=100,100: TouchItem, LabelButton
  : Trelmo2UpDownButton objectsToChangeColor=icon,label downStateSpriteColor=gold downStateLabelColor=ink
  : UiKitUpDownButtonByColor downColor=danger useOnReleaseInsteadOfOnUp=true
  icon: Sprite image=gold
  label: Text text=Send
  sprite: Sprite image=fill)");
    const auto colors = [&] {
        return std::vector{button.Below<ui::Element>("icon").Color(), button.Below<ui::Element>("label").Color(),
                           button.Below<ui::Element>("sprite").Color()};
    };
    auto& interface = stage.Get<ui::Interface>();
    const ui::Color white;
    stage.Press(0, {0, 0});
    EXPECT_EQ(colors(), (std::vector{ui::Color("gold"), ui::Color("ink"), ui::Color("danger")}));
    // x = 200 is far outside a button 100 wide. The first recolouring component restores its
    // colours when the finger leaves, while the one with useOnReleaseInsteadOfOnUp keeps danger
    // until the finger is lifted.
    interface.Move(0, {200, 0});
    EXPECT_EQ(colors(), (std::vector{white, white, ui::Color("danger")}));
    interface.Release(0);
    EXPECT_EQ(colors().back(), white);
    EXPECT_EQ(button.Get<LabelButton>()->Text(), "Send");
}

TEST(UiKitUIDragItemNEW, KeepsTheGrabbedPointUnderTheFinger) {
    Stage stage;
    auto& window =
        stage.Show("window scale=2\n  handle at=20,0 size=20,20: TouchItem, UiKitUIDragItemNEW targetTransform=window");
    // The window has to travel exactly as far as the finger, although its own scale is 2.
    stage.Swipe(*window.Below("handle"), {500, -300});
    EXPECT_THAT(window, LiesAt(500, -300));
    // At scale 2 the handle covers 20 to 60 to the right of the window's origin, so the origin
    // itself does not grab it.
    stage.Swipe(window, {100, 0});  // beside the handle
    EXPECT_THAT(window, LiesAt(500, -300));
}

TEST(ClickSubscriptions, EndWhenTheyAreTakenBack) {
    Game game;
    auto& sound = game.Show("sound: Switch");
    int clicks = 0;
    // Collects what is needed to undo the subscriptions made with it; Clear ends them together.
    // The observable below hands out a subscription of its own instead.
    RuntimeTools::UnsubscribeActions actions;
    game.Get<RuntimeTools>().Subscribe(&sound, On([&] { ++clicks; }), actions);
    auto subscription =
        Novaru::Core::UI::UiKitEx::OnClickAsObservable(*sound.Get<ui::Toggle>()).Subscribe(On([&] { clicks += 10; }));
    auto& toggles = game.Record(Novaru::Core::UI::UiKitEx::OnToggleAsObservable(*sound.Get<ui::Toggle>()));
    game.Tap(sound);
    actions.Clear();
    subscription.End();
    game.Tap(sound);
    // The first tap adds 1 and 10. The second adds nothing, as both subscriptions have ended by
    // then, but the recorded toggle stream is still open and hears both taps.
    EXPECT_EQ(clicks, 11);
    EXPECT_EQ(toggles.size(), 2u);

    // An object without anything clickable is reported in the log by name and does not throw.
    RuntimeTools::Subscribe(sound.Below("face"), On([] {}), actions);
    EXPECT_EQ(game.Logged("no clickable item: face"), 1);
    EXPECT_EQ(RuntimeTools::GetFullPathOnScene(&sound), "/canvas/sound");
}

TEST(GUIController, RoutesClicksByName) {
    Stage stage;
    auto& hangar = stage.Show(R"(
hangar: GUIController
  btnBuy: PlainButton click=ButtonClick
  btnRent at=0,200: PlainButton click=ButtonClickUIItem)");
    std::string heard;
    // Kept in a variable because removal needs the same handler that was registered.
    const GUIController::Handler first = On([&](const std::string& name) { heard += "1" + name; });
    GUIController::Instance->ListenButtonClick("btnBuy", first);
    GUIController::Instance->ListenButtonClick("btnBuy", On([&] { heard += "2"; }));
    GUIController::Instance->ListenButtonClickUIItem(
        "btnRent", On([&](const std::string&, ui::TouchItem::Sender item) { heard += item->Name(); }));
    // A second controller gives way to the first: after the frames its component is gone, and
    // Instance still serves the listeners added above.
    auto& second = stage.Load("second: GUIController");
    stage.RunFrames();
    EXPECT_FALSE(second.Get<GUIController>());
    EXPECT_EQ(GUIController::halfScreenWidth, 960);

    stage.Tap("btnBuy");
    GUIController::Instance->RemoveButtonClickListener("btnBuy", first);
    // Removing a handler from a name that has no listeners does nothing.
    GUIController::Instance->RemoveButtonClickListener("btnSell", first);
    stage.Tap("btnBuy");
    stage.Tap("btnRent");
    // The first tap calls both handlers in the order they were added, giving 1btnBuy and 2. After
    // the removal the second tap adds just 2, and the other button adds its item's name.
    EXPECT_EQ(heard, "1btnBuy22btnRent");

    EXPECT_EQ(GUIController::CheckReferentObject<ui::Button>(hangar, "btnRent", nullptr),
              hangar.Below("btnRent")->Get<ui::Button>());
    // The object exists but lacks the component, so the result is null and an error is logged.
    EXPECT_FALSE(GUIController::CheckReferentObject<ui::Slider>(hangar, "btnRent", nullptr));
    constexpr std::string_view PATHS[] = {"btnBuy", "btnSell"};
    // A path that is not found is left out of the result instead of leaving a null in it.
    EXPECT_EQ(GUIController::CheckReferentObject(hangar, PATHS, {}).size(), 1u);
    // The list is complete, so neither the second controller nor the removal from btnSell logged
    // an error.
    EXPECT_THAT(stage.errors,
                testing::ElementsAre(testing::HasSubstr("Cannot find component \"Slider\" in \"btnRent\"!"),
                                     testing::HasSubstr("\"btnSell\" not found!")));
}

TEST(GUIController, ScrollsAPanelFrameByFrameOrAtOnce) {
    Stage stage;
    auto& area = *stage.Show("strip size=100,100: Gallery/Strip\n  long size=1000,100").Get<ui::ScrollArea>();
    // A target of 2.25 jumps to .25 at once, and -1 reports that nothing is left to do. Passing -1
    // back in leaves the position alone.
    EXPECT_EQ(GUIController::ScrollPanel(area, 2.25f), -1);
    EXPECT_EQ(GUIController::ScrollPanel(area, -1), -1);
    EXPECT_EQ(area.Value(), .25f);
    float target = GUIController::ScrollPanel(area, .75f);
    EXPECT_EQ(target, .75f);
    // While the panel is still moving the call returns its target, which is fed back in on the
    // next frame until the result turns negative.
    stage.RunUntil([&] { return (target = GUIController::ScrollPanel(area, target)) < 0; }, 1);
    EXPECT_NEAR(area.Value(), .75f, .01f);
}
