/*
 * Drives the pages that open from the Controls tab: key bindings, stick settings and the editor of
 * battle buttons. A test builds its own game on a chosen device, acts through command text, swipes
 * or single fingers, and then looks at labels, the active page and the stored preferences. What
 * was stored is checked by opening the page again, by reading it through a new object or by a
 * second start on the same folder. The last part feeds altered layout texts to the parser.
 */
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/InputMap.h"
#include "engine/interface/Interface.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"
#include "game/state/project/input/InputSettingsSaveLoad.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Device.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using engine::Input;
using engine::Json;
using engine::Key;
using engine::KeyboardKeyOf;
using engine::Path;
using engine::SceneObject;
using engine::Screen;
using engine::Touch;
using testing::Contains;
using testing::Not;

namespace {

constexpr auto FORWARD = "Move Forward/Backward";
// The preference that holds the keyboard bindings. The two literals join without a gap, and the
// whole text has to match the stored key exactly.
constexpr auto MAP_KEY =
    "Marrowgate|playerName=Player0|dataType=ControllerMap|controllerMapType=Keyboard|categoryId=1"
    "|layoutId=0|hardwareIdentifier=Keyboard";

struct OnControlsTab : Game {
    explicit OnControlsTab(platform::DeviceType device = platform::DeviceType::Desktop, const Path& folder = {})
        : Game(folder) {
        // The device is set before the menu is reached, because the type decides which buttons the
        // tab offers: a desktop has no btnBattleInterface and a phone no btnRemapKeys.
        platform::Device().type = device;
        platform::Device().locale = "en-US";
        Veteran().Take("--until menu --click btnSettings --click btnControls");
    }
    std::string Label(std::string_view button) { return Find(button).Below<ui::TextMesh>("label").Text(); }
};

/// The editor on a phone, which takes several fingers as it does in a battle.
struct OnButtonEditor : OnControlsTab {
    OnButtonEditor() : OnControlsTab(platform::DeviceType::Handheld) {
        Take("--click btnBattleInterface");
        Get<ui::Interface>().AllowSeveralFingers(true);
    }
    // Takes a point in interface units with the origin at the screen's centre, and reports it in
    // pixels. The frames that follow let the game handle this report before the next one arrives.
    void Finger(int number, Touch::Phase phase, const glm::vec2& point) {
        Input::Current().ReportFinger(number, phase, Screen::Current().ToPixels(point));
        RunFrames();
    }
};

TEST(KeysPage, AChosenKeyIsThereAtTheNextStartUnlessItsTextIsDamaged) {
    // Three games use this folder in turn. The inner blocks destroy one before the next starts, so
    // the later ones know only what was stored.
    const TempFolder device;
    {
        OnControlsTab game(platform::DeviceType::Desktop, device.path);
        EXPECT_THAT(game.Read(), Not(Contains("button: btnBattleInterface")));
        game.Take("--click btnRemapKeys --click MoveForward1 --hold I 0.1 --click btnSaveKeys");
        EXPECT_EQ(GUIPager::ActivePageName(), "Settings");
    }
    {
        Game game(device.path);
        game.Play("menu");
        EXPECT_EQ(KeyboardKeyOf(FORWARD), Key::I);
        // Cutting the text at 300 characters leaves it unreadable for the next start, which then
        // logs the damage once and goes back to W instead of I.
        game.preferences.SetString(MAP_KEY, game.preferences.GetString(MAP_KEY).substr(0, 300));
    }
    Game game(device.path);
    game.Play("menu");
    EXPECT_EQ(KeyboardKeyOf(FORWARD), Key::W);
    EXPECT_EQ(game.Logged("are damaged"), 1);
}

TEST(KeysPage, AKeyLeavesItsOldPlaceAndAWaitEndsWithoutAChange) {
    OnControlsTab game;
    // Fire1 is clicked while Zoom2 still waits for a key, and does not take over the wait: Digit1
    // goes to Zoom2 and Fire1 keeps Space. Consumable11 had that digit and is left without a key.
    game.Take("--click btnRemapKeys --click Zoom2 --click Fire1 --hold Digit1 0.1");
    EXPECT_EQ(game.Label("Zoom2"), "1");
    EXPECT_EQ(game.Label("Fire1"), "Space");
    EXPECT_EQ(game.Label("Consumable11"), "Not set");

    game.Take("--click Zoom1 --hold Tab 0.1");
    EXPECT_THAT(game.Read(), Contains("text: The game needs this key. Press another."));
    // Tab was refused, so Zoom1 went on waiting. By the end of this pause the wait is over, and K
    // changes nothing.
    game.Take("--wait 4 --hold K 0.1");
    EXPECT_EQ(game.Label("Zoom1"), "Z");

    game.Take("--click btnResetKeys");
    EXPECT_EQ(game.Label("Consumable11"), "1");
    // Escape during a wait leads back to the settings, and the K after it no longer reaches Zoom1.
    game.Take("--click Zoom1 --hold Escape 0.1 --hold K 0.1");
    EXPECT_EQ(GUIPager::ActivePageName(), "Settings");
    EXPECT_EQ(KeyboardKeyOf("Zoom"), Key::Z);
}

TEST(KeysPage, TellsWhichActionHasLostItsKeyAndWhichHasNoneAtAll) {
    OnControlsTab game;
    const auto colorOf = [&](const char* button) { return game.Find(button).Below<ui::TextMesh>("label").Color(); };
    // Forward has two keys, W and UpArrow. Losing W alone makes its first label faint, while the
    // action can still be used.
    game.Take("--click btnRemapKeys --click Consumable12 --hold W 0.1");
    EXPECT_THAT(game.Read(), Contains("text: \"Forward\" has lost this key."));
    EXPECT_TRUE(colorOf("MoveForward1") == ui::Color("faint"));

    // The first step takes UpArrow too, so Forward has no key left. The second saves and opens the
    // page again, to show that the warning comes from the stored keys and not just from the last
    // change.
    for (const char* next : {"--click Consumable22 --hold UpArrow 0.1", "--click btnSaveKeys --click btnRemapKeys"}) {
        game.Take(next);
        EXPECT_THAT(game.Read(), Contains("text: \"Forward\" has no key. Click to choose one.")) << next;
        EXPECT_TRUE(colorOf("MoveForward1") == ui::Color("attention")) << next;
    }
    // Space was Fire's key on the keyboard. The text says that this key is lost, not that Fire has
    // no key, since a mouse button still counts.
    game.Take("--click MoveForward1 --hold Space 0.1 --wait 0.5");
    EXPECT_THAT(game.Read(), Contains("text: \"Fire\" has lost this key.")) << "the mouse fires, too";
}

TEST(ControlPages, BackLeadsFromEachToTheSettingsAndKeepsWhatWasChosenThere) {
    for (const auto& [device, buttons] :
         {std::pair(platform::DeviceType::Desktop, std::vector{"btnRemapKeys", "btnAdvancedInput", "btnFeedback"}),
          {platform::DeviceType::Handheld, {"btnBattleInterface", "btnAdvancedInput"}}}) {
        OnControlsTab game(device);
        // The language is changed but not submitted. Its label must survive the visit to each
        // page, so coming back may not reload the settings from what is stored.
        game.Take("--click btnMain --click lblLanguageNext");
        const std::string chosen = game.Find("lblLanguage").Get<ui::TextMesh>()->Text();
        for (const std::string button : buttons) {
            game.Take("--click btnControls --click " + button);
            EXPECT_NE(GUIPager::ActivePageName(), "Settings");
            game.Take("--hold Escape 0.1 --wait 0.5");
            EXPECT_EQ(GUIPager::ActivePageName(), "Settings") << button;
            game.Take("--click btnMain");
            EXPECT_EQ(game.Find("lblLanguage").Get<ui::TextMesh>()->Text(), chosen) << button;
        }
        game.Take("--hold Escape 0.1 --wait 0.5");
        EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    }
}

TEST(AdvancedInputPage, StoresOnSubmitAndOnResetAndGivesWayToAMessageBox) {
    OnControlsTab game(platform::DeviceType::Handheld);
    EXPECT_THAT(game.Read(), Not(Contains("button: btnRemapKeys")));
    // An odd value for the axis that the test leaves alone. Submitting replaces this 7 by .07,
    // while the other axis gets the .25 from its slider.
    game.preferences.SetFloat("MoveJDeadZoneY", 7);
    game.Take("--click btnAdvancedInput --click btnStickTab --click fixedStick");
    game.Find("moveXDeadZone").Get<ui::Slider>()->SetValue(.25f);
    game.Take("--click btnSubmitAdvancedInput");
    EXPECT_EQ(GUIPager::ActivePageName(), "Settings");
    // A new object reads the values back, so they come from the preferences and not from the page.
    const auto& store = game.Add<InputSettingsSaveLoad>();
    EXPECT_EQ(std::tuple(store.TurretTypeIndex(), store.DeadZoneX()), std::tuple(1, .25f));
    EXPECT_EQ(game.preferences.GetFloat("MoveJDeadZoneY"), .07f) << "what the stick itself begins with";

    // The reset stores by itself: the .25 of the X axis is .07 again without a submit.
    game.Take("--click btnAdvancedInput --click btnResetAdvancedInput");
    EXPECT_EQ(game.preferences.GetFloat("MoveJDeadZoneX"), .07f);
    Novaru::MessageBox::MessageBox::Show(Novaru::MessageBox::MessageBoxType::Info, "Hello");
    game.Run(.2);
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST(ButtonEditor, MovesAndScalesButtonsOutsideTheRedZonesAndStoresOnlyOnSave) {
    OnControlsTab game(platform::DeviceType::Handheld);
    game.Take("--click btnBattleInterface");
    // These references are used again after the editor has been closed and reopened, which works
    // only while the page keeps its objects.
    SceneObject &zoom = game.Find("editZoom"), &reload = game.Find("editReload");
    EXPECT_FALSE(game.scenes.Find("editFire")) << "a new phone fires by itself";
    const glm::vec3 designed = zoom.Position();
    // A swipe takes an offset, not a target. The first moves the button 40 down onto a neighbour;
    // the second, the negated position, takes it to the screen's centre. After both it has to be
    // back where it began.
    for (const glm::vec2& ontoAnother : {glm::vec2(0, -40), glm::vec2(-zoom.WorldPosition())}) {
        game.Swipe(zoom, ontoAnother);
        EXPECT_EQ(zoom.Position(), designed);
    }
    game.Swipe(zoom, {0, 200});
    // The size buttons act on the selected button, which is zoom after its swipe and reload after
    // the tap. The clicks end at the limits 2 and .5, the same that a stored 9 and -1 are held to
    // further down.
    for (int click = 0; click < 12; ++click) game.Tap("btnUpScale");
    game.Tap(reload);
    for (int click = 0; click < 7; ++click) game.Tap("btnDownScale");
    EXPECT_EQ(zoom.Below<ui::Sprite>("rim").Color(), ui::Color());
    EXPECT_EQ(reload.Below<ui::Sprite>("rim").Color(), ui::Color(0, 1, 0));

    // Reset moves the button back on the screen only. Cancelling and opening the editor again
    // brings back the saved place, 200 above the designed one.
    game.Take("--click btnSaveLayout --click btnBattleInterface --click btnResetLayout");
    EXPECT_EQ(zoom.Position(), designed);
    game.Take("--click btnCancelLayout --click btnBattleInterface");
    EXPECT_NEAR(zoom.Position().y, designed.y + 200, .1);
    EXPECT_EQ(std::pair(zoom.Scale().x, reload.Scale().x), std::pair(2.f, .5f));
    EXPECT_EQ(ButtonSettingsJSON::FromJson()->scales.back(), glm::vec3(0));
}

TEST(ButtonEditor, SwapsTheHandsUnlessAButtonWouldGetIntoARedZone) {
    OnControlsTab game(platform::DeviceType::Handheld);
    // Must come before the editor opens: with automatic fire on, as on a new phone, there is no
    // editFire to drag.
    game.preferences.SetInt("AutoFire", 0);
    game.Take("--click btnBattleInterface");
    const SceneObject &zoom = game.Find("editZoom"), &stick = game.Find("editJoystick");
    const glm::vec3 right = zoom.WorldPosition(), left = stick.WorldPosition();
    game.Tap("btnSwapHands");
    EXPECT_NEAR(zoom.WorldPosition().x, -right.x, .1);
    EXPECT_NEAR(stick.WorldPosition().x, -left.x, .1);
    game.Tap("btnSwapHands");
    // Mirrored, this place would lie in a red zone. The whole swap is then refused, so zoom stays
    // on the right as well.
    game.Swipe(game.Find("editFire"), {0, 300});  // to where the other side has the effects and the map
    game.Tap("btnSwapHands");
    EXPECT_NEAR(zoom.WorldPosition().x, right.x, .1);
}

TEST(ButtonEditor, TheSelectedButtonIsNotDraggedWhileAnotherFingerIsDown) {
    OnButtonEditor game;
    game.Take("--click editZoom");
    const SceneObject& zoom = game.Find("editZoom");
    const glm::vec2 place = zoom.WorldPosition(), elsewhere(-300, 0), way(-100, 200);
    // The order of the rounds matters: the first puts finger 1 down and leaves it there, the
    // second lifts it before finger 0 drags. The same drag moves the button only in the second
    // round.
    for (const bool isAlone : {false, true}) {
        game.Finger(1, isAlone ? Touch::Phase::Ended : Touch::Phase::Began, elsewhere);
        game.RunFrames();
        game.Finger(0, Touch::Phase::Began, place);
        game.Finger(0, Touch::Phase::Held, place + way);
        game.Finger(0, Touch::Phase::Ended, place + way);
        EXPECT_LT(glm::distance(glm::vec2(zoom.WorldPosition()), isAlone ? place + way : place), 1) << isAlone;
    }
}

TEST(ButtonEditor, AButtonOverARedZoneGoesBackWhenAnotherFingerTakesAnotherButton) {
    OnButtonEditor game;
    const SceneObject &zoom = game.Find("editZoom"), &reload = game.Find("editReload");
    const glm::vec2 zoomPlace = zoom.WorldPosition(), reloadPlace = reload.WorldPosition(), sight(0, 0);
    const auto expect = [&](const glm::vec2& ofZoom, const glm::vec2& ofReload) {
        EXPECT_LT(glm::distance(glm::vec2(zoom.WorldPosition()), ofZoom), 1);
        EXPECT_LT(glm::distance(glm::vec2(reload.WorldPosition()), ofReload), 1);
    };
    game.Finger(0, Touch::Phase::Began, zoomPlace);
    game.Finger(0, Touch::Phase::Held, sight);
    expect(sight, reloadPlace);
    // Finger 1 takes over the drag, so zoom, held over the sight, returns to its place. From here
    // finger 0 moves nothing, and lifting it does not end finger 1's drag. Reload goes back only
    // when finger 1 lets go over the sight.
    game.Finger(1, Touch::Phase::Began, reloadPlace);
    game.Finger(0, Touch::Phase::Held, sight + 9.f);
    game.Finger(1, Touch::Phase::Held, sight);
    game.Finger(0, Touch::Phase::Ended, sight + 9.f);
    expect(zoomPlace, sight);
    game.Finger(1, Touch::Phase::Ended, sight);
    expect(zoomPlace, reloadPlace);
}

TEST(ButtonEditor, KeepsAStoredLayoutOnTheScreenAndIgnoresADamagedOne) {
    OnControlsTab game(platform::DeviceType::Handheld);
    game.preferences.SetInt("AutoFire", 0);
    ButtonSettingsJSON layout = ButtonSettingsJSON::DefaultSettings().value();
    const glm::vec3 designed = layout.positions[0];
    // Far off to the left and the top, with a scale beyond both limits: 9 becomes 2 and -1 becomes
    // .5.
    layout.positions[0] = {-2200, 5000, 0};
    layout.scales[0] = {9, -1, 1};
    layout.ToJSON(false);
    Screen::Current().SetSize({2400, 1080});
    game.Take("--click btnBattleInterface");
    // The screen changes after the editor has opened, so the button must be held to the new edges.
    // The interface is 1920 units wide here and 1920 * 768 / 1024 = 1440 high, which puts the left
    // edge at -960 and the top at 720.
    Screen::Current().SetSize({1024, 768});
    const SceneObject& fire = game.Find("editFire");
    EXPECT_EQ(fire.Scale(), glm::vec3(2, .5f, 1));
    EXPECT_NEAR(ui::RectOf(fire).min.x, -960, .1);
    EXPECT_NEAR(ui::RectOf(fire).max.y, 720, .1);

    // A position without y and z makes the stored layout unusable. Enable reads it again, and the
    // button takes its default place.
    game.preferences.SetString(ButtonSettingsJSON::BTN_SETTINGS, R"({"fire_pos":{"x":1}})");
    BattleInterfaceSetting::Instance->Enable();
    EXPECT_EQ(fire.Position(), designed);
}

// Gives every button a position and a scale, so the fuzzer starts from a complete layout and its
// changes reach deeper than the first missing name.
std::string WholeLayout() {
    Json layout = Json::Object();
    for (const std::string button : ButtonSettingsJSON::BUTTONS)
        for (const char* suffix : {"_pos", "_s"})
            layout.Set(button + suffix, Json::Object({{"x", 1}, {"y", .5}, {"z", 0}}));
    return layout.ToText();
}

}  // namespace

FUZZ(ButtonLayout, Parse, WholeLayout()) {
    // A text may be refused, but one that is accepted must not bring in an infinite or NaN
    // coordinate.
    if (const auto layout = ButtonSettingsJSON::Parse(input)) EXPECT_TRUE(std::isfinite(layout->positions[0].x));
}
