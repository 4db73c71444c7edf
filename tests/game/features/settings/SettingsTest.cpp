/*
 * Plays through the settings page against a test server: choosing, submitting, backing out and
 * renaming. Controls are worked by name, and results are read from the profile, the preferences,
 * the messages heard and the number of requests. Many choices take effect at once and are stored
 * only by a submit, so the tests compare the state before and after leaving the page.
 * Settings::Instance outlives a visit to the page, which lets controls be read while the menu is
 * active.
 */
#include "game/features/settings/Settings.h"

#include "backend/World.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/config/GameData.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/quality/QualityManager.h"
#include "game/state/project/sound/MusicBox.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Device.h"
#include "support/Places.h"
#include "support/Servers.h"

using namespace Novaru::Global::Messages;
using Language = Localizer::LocalizationLanguage;
using Novaru::Core::Prices::Common::PriceCurrency;
using Novaru::MessageBox::MessageBox;

namespace {

constexpr auto RENAME = "/player/changeNickName", SAVE = "/player/save";

/// A player on a strong desktop, unless the test changes the device before it opens the page.
struct Player : Game {
    explicit Player(const engine::Path& dataFolder = {}) : Game(dataFolder) {
        // Assigns the whole description, so fields that an earlier test changed return to their
        // defaults.
        platform::Device() = {.memoryMB = 8192, .locale = "en-US"};
    }

    void OpenSettings() {
        // Only the first call starts the game, so a test must set up the device, the preferences
        // and the server's options before it. Later calls need the menu to be the active page.
        if (!Settings::Instance) Play("menu");
        Press("btnSettings");
    }
    void Press(std::string_view button) {
        // The game runs before the tap as well as after it, so presses in a row do not meet a page
        // that is still changing. Each press thus takes a full 1 of game time.
        Run(.5);
        Tap(button);
        Run(.5);
    }
    void Press(std::initializer_list<std::string_view> buttons) {
        for (std::string_view button : buttons) Press(button);
    }
    void Rename(std::string_view name) {
        Control<ui::TextInput>("nickName").SetText(name);
        Press("btnSubmit");
    }
    // Looks below the settings page itself, so it finds a control even when another tab or page is
    // shown.
    template <class T> T& Control(std::string_view name) { return Settings::Instance->Owner().Below<T>(name); }
    bool IsWaiting() { return NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed(); }
    void PressKey(engine::Key key) {
        for (bool isHeld : {true, true, false}) {  // held long enough to repeat
            engine::Input::Current().ReportKey(key, isHeld);
            Run(.2);
        }
    }
    bool IsOn(std::string_view toggle) { return Control<ui::Toggle>(toggle).IsOn(); }
    bool IsShown(std::string_view name) { return scenes.Find(name); }
    ProfileInfo& Profile() { return Get<ProfileInfo>(); }

    void ChangeEverything() {
        // These two are clicked directly, not tapped, because a tap needs a button that is on the
        // screen.
        for (const char* hidden : {"invert", "activatedTurretCenterButton"}) Control<ui::Toggle>(hidden).Click();
        Press({"lblLanguageNext", "flagsOnly", "hideMyFlag", "btnControls", "btnNotifications", "pushForFuel",
               "btnPicture", "low"});
        // The volumes in force are half of what the sliders show: .5 gives .25 and .2 gives .1, as
        // CHANGED expects.
        Control<ui::Slider>("soundVolumeScrollbar").SetValue(.5f);
        Control<ui::Slider>("musicVolumeScrollbar").SetValue(.2f);
    }
    /// What ChangeEverything changes.
    auto Choices() {
        return std::tuple(Get<Localizer>().Language(), Control<ui::ToggleGroup>("avatarAndFlagBtnGroup").Index(),
                          IsOn("hideMyFlag"), IsOn("invert"), IsOn("activatedTurretCenterButton"), IsOn("pushForFuel"),
                          Control<ui::ToggleGroup>("graphicsOptionsBtnGroup").Index(), Settings::SoundVolume(),
                          Settings::MusicVolume(), MusicBox::Volume());
    }
};
struct SettingsPage : testing::Test, Player {};

// Both tuples follow the order of Choices, so a new choice has to be added at the same place in
// all three.
const std::tuple AT_FIRST(Language::English, 0, false, false, true, false, 4, .5f, .2f, .2f);
const std::tuple CHANGED(Language::German, 1, true, true, false, true, 1, .25f, .1f, .1f);

TEST(SubmittedSettings, AreThereAtTheNextStart) {
    const TempFolder device;
    {
        Player player(device.path);
        player.OpenSettings();
        // Heard before the submit, as the list collects messages from this call on.
        auto& submits = player.Heard<SettingsSubmitedMessage>();
        EXPECT_EQ(player.Choices(), AT_FIRST);
        player.ChangeEverything();
        // Drops errors from the start and the choices, so that the check below covers the submit
        // alone.
        player.errors.clear();
        player.Press("btnSubmit");

        EXPECT_EQ(submits.size(), 1u);
        EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
        // The name was left as it was, so no renaming is sent.
        EXPECT_EQ(player.server.Count(RENAME), 0);
        EXPECT_EQ(player.preferences.GetInt("UserChangedQuality"), 1);
        EXPECT_TRUE(*Settings::TransferableSettingsChanged);
        EXPECT_EQ(Settings::SerializedTransferableSettings(), "Recruit1, True");
        EXPECT_THAT(player.errors, testing::IsEmpty());
    }
    // The first player is gone by now, and this one gets the choices from the folder alone.
    Player player(device.path);
    player.Play("menu").Run(1);
    EXPECT_EQ(player.Choices(), CHANGED);
    EXPECT_EQ(player.Get<engine::Quality>().Level(), 1);
}

TEST_F(SettingsPage, ForgetsAllChangesWhenThePlayerBacksOut) {
    OpenSettings();
    Control<ui::TextInput>("nickName").SetText("Marlow");
    ChangeEverything();
    // The choices already hold before any submit, so going back has to undo them and not merely
    // skip storing them.
    EXPECT_EQ(Choices(), CHANGED);
    Press("btnBack");
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
    EXPECT_EQ(Choices(), AT_FIRST);
    EXPECT_EQ(Control<ui::TextInput>("nickName").Text(), "Recruit1");

    // A reset reads the stored value again, here 0, in place of what the page showed.
    preferences.SetInt("TurretButtonActive", 0);
    Settings::Instance->ResetSettings();
    EXPECT_FALSE(IsOn("activatedTurretCenterButton"));
    OpenSettings();
    // The page opens at its first tab, although the player left it on Picture.
    EXPECT_TRUE(IsShown("Main") && IsOn("btnMain") && !IsShown("Picture") && !IsOn("btnPicture"));
}

TEST_F(SettingsPage, GoesRoundTheLanguagesFromAnyIndexThatTheProfileHolds) {
    platform::Device().locale = "ru-RU";
    OpenSettings();
    const int last = int(engine::ValuesOf<Language>().back());
    const std::string_view lastName = engine::NameOf(Language(last));
    const struct {
        int index;
        // Index -1 means no choice yet, and the device's ru-RU gives Russian. Going back from
        // there leads to the last language, and forward from the last leads to Russian again. One
        // past the end gives English.
        std::string_view shown, arrow, then;
    } CASES[] = {{-1, "Russian", "lblLanguagePrev", lastName},
                 {last, lastName, "lblLanguageNext", "Russian"},
                 {last + 1, "English", "lblLanguageNext", "German"}};
    for (const auto& [index, shown, arrow, then] : CASES) {
        Profile().LanguageIndex = index;
        Settings::Instance->ResetSettings();
        EXPECT_EQ(Control<ui::TextMesh>("lblLanguage").Text(), shown);
        Press(arrow);
        EXPECT_EQ(engine::NameOf(Get<Localizer>().Language()), then);
    }
    // Only the index past the end is logged; -1 is an ordinary state.
    EXPECT_EQ(Logged("Wrong languageIndex"), 1);
}

TEST_F(SettingsPage, SendsANewNameCutToFourteenCharactersAndThenShowsAPrice) {
    OpenSettings();
    bool wasAnnouncedToTheBattle = false, wasSignalled = false;
    // The flag is read inside the handler, so the test fails if the message goes out before the
    // change is recorded.
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Receive<SettingsSubmitedMessage>().Subscribe(
        engine::On([&] { wasAnnouncedToTheBattle = *Settings::TransferableSettingsChanged; }));
    SignalManager::Bus->Subscribe<NickNameChangedSignal>(engine::On([&] { wasSignalled = true; }));
    EXPECT_FALSE(IsShown("nickChangePrice"));

    // Fifteen characters, of which the last is dropped. The limit counts characters and not bytes:
    // the fourteen that stay take 27 bytes in UTF-8.
    Rename("Сапёр-подрывник");
    EXPECT_EQ(Profile().PlayerName(), "Сапёр-подрывни");
    EXPECT_TRUE(wasAnnouncedToTheBattle && wasSignalled);
    OpenSettings();
    EXPECT_TRUE(IsShown("nickChangePrice"));
    EXPECT_EQ(Find("nickChangePrice").Below<ui::TextMesh>("amount").Text(), "10");

    // A name from the server may be longer than the field allows. Submitting it untouched must not
    // count as a renaming, so the number of requests stays at 1.
    Profile().SetPlayerName("A name that the server made longer");
    Settings::Instance->ResetSettings();
    Press("btnSubmit");
    EXPECT_EQ(server.Count(RENAME), 1);
}

TEST_F(SettingsPage, SavesTheOtherChoicesWhenTheNameIsRefused) {
    OpenSettings();
    auto& submits = Heard<SettingsSubmitedMessage>();
    // Counted after the page has opened, since only the saves of the two refused submits matter.
    const int saves = server.Count(SAVE);
    Control<ui::Toggle>("activatedTurretCenterButton").Click();
    Rename("?");
    RunUntil(MessageBox::IsShown);
    EXPECT_EQ(MessageBox::Instance->Data().text, Get<Localizer>().GetText("lblBadNickName"));
    EXPECT_TRUE(IsShown("Main"));
    // The default of 1 tells a stored 0 from a missing value.
    EXPECT_EQ(preferences.GetInt("TurretButtonActive", 1), 0);
    Press("okButton");

    server.Script(RENAME, backend::Fault::Refuse(backend::Error::SHOP_NOT_ENOUGH_MONEY));
    Rename("Marlow");
    RunUntil(MessageBox::IsShown);
    EXPECT_EQ(MessageBox::Instance->Data().text, Get<Localizer>().GetText("lblNotEnoughGoldForNick"));
    Press("okButton");
    EXPECT_EQ(Control<ui::TextInput>("nickName").Text(), "Recruit1");
    // Each refused name still brings one save, hence two more. The message that the settings were
    // submitted is not sent, and the field shows the old name again.
    EXPECT_EQ(server.Count(SAVE), saves + 2);
    EXPECT_TRUE(submits.empty());
    EXPECT_EQ(Logged("Bank is not initialized"), 0);
}

TEST_F(SettingsPage, ShowsTheNamesPriceInRedWhileItIsTooDear) {
    OpenSettings();
    EXPECT_TRUE(IsShown("lblFirstNickFree"));
    Rename("Marlow");
    OpenSettings();
    EXPECT_FALSE(IsShown("lblFirstNickFree"));

    const auto& amount = Find("nickChangePrice").Below<ui::TextMesh>("amount");
    // Brings the gold to exactly 9, one below the price of 10. One more makes it equal, which is
    // enough, and the colour follows without reopening the page.
    Profile().ReplenishBalance({9 - Profile().Gold(), PriceCurrency::Gold});
    EXPECT_EQ(amount.Color(), ui::Color("danger"));
    Profile().ReplenishBalance({1, PriceCurrency::Gold});
    EXPECT_EQ(amount.Color(), ui::Color("paper"));
}

TEST_F(SettingsPage, WaitsForOneRenamingAtATime) {
    OpenSettings();
    // The answer is held back for 4, so the second press, about 1 after the first, falls into the
    // wait and must not send another request.
    server.Script(RENAME, backend::Fault::Delay(4));
    Rename("Marlow");
    Press("btnSubmit");
    EXPECT_TRUE(IsWaiting());
    RunUntil([&] { return !IsWaiting(); });
    Game::Run(1);
    EXPECT_EQ(Profile().PlayerName(), "Marlow");
    EXPECT_EQ(server.Count(RENAME), 1);
}

TEST_F(SettingsPage, LeavesThePlayerWhereHeWentWhileHisNewNameWasOnItsWay) {
    OpenSettings();
    server.Script(RENAME, backend::Fault::Delay(4));
    Rename("Marlow");
    Press("btnBack");
    // The player is in the bank when the answer arrives. The new name and the save still go
    // through, but the page must not jump to the menu.
    GUIPager::SetActivePage("Bank");
    RunUntil([&] { return Profile().PlayerName() == "Marlow"; });
    Game::Run(1);
    EXPECT_EQ(GUIPager::ActivePageName(), "Bank");
    EXPECT_GT(server.Count(SAVE), 0);
}

TEST_F(SettingsPage, SaysWhyARenamingOrASaveFailed) {
    OpenSettings();
    const struct {
        const char* path;
        backend::Fault fault;
        // A failed renaming leaves the old name, so Marlow is still a change in the second case.
        // The third keeps Recruit1, which skips the renaming and lets the save itself fail.
        std::string_view name, textKey;
    } CASES[] = {{RENAME, backend::Fault::Status(502).Times(1), "Marlow", "lblNickNotSent"},
                 {RENAME, backend::Fault::Deploy(), "Marlow", "serverErrCode_1015"},
                 {SAVE, backend::Fault::Drop(), "Recruit1", "lblSettingsNotSaved"}};
    for (const auto& [path, fault, name, textKey] : CASES) {
        server.Script(path, fault);
        Rename(name);
        RunUntil(MessageBox::IsShown);
        EXPECT_EQ(MessageBox::Instance->Data().text, Get<Localizer>().GetText(textKey));
        EXPECT_FALSE(IsWaiting());
        Press("okButton");
    }
}

TEST_F(SettingsPage, EscapeLeavesTheFieldFirstAndReturnClosesOnlyABoxWithOneButton) {
    using Novaru::MessageBox::MessageBoxType;
    OpenSettings();
    Press("nickName");
    // The first Return closes the news, and the question comes next. The second Return leaves it
    // open, because it has more than one button.
    MessageBox::Show(MessageBoxType::Info, "news");
    MessageBox::Show(MessageBoxType::Question, "sure?");
    PressKey(engine::Key::Return);
    PressKey(engine::Key::Return);
    EXPECT_EQ(MessageBox::Instance->Data().text, "sure?");
    Press({"btnNo", "nickName"});

    // PressKey reports the key as held twice. One press must take only the first step, leaving the
    // field, and not go on to close the page.
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Control<ui::TextInput>("nickName").HasFocus());
    EXPECT_EQ(GUIPager::ActivePageName(), "Settings");
    PressKey(engine::Key::Escape);
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(SettingsPage, HoldsAStoredQualityToWhatTheDeviceBears) {
    platform::Device().memoryMB = 3072;
    // The stored 9 is first brought down to 4, the highest level, and then to 1, the most that
    // this device bears with 3072 MB.
    preferences.SetInt("GraphicsLevel", 9);
    preferences.SetInt("UserChangedQuality", 1);
    OpenSettings();
    EXPECT_EQ(Logged("saved quality 4 exceeds platform limit 1"), 1);
    // Medium is still on offer, but choosing it leaves level 1 both stored and in force.
    Press({"btnPicture", "medium", "btnSubmit"});
    EXPECT_EQ(preferences.GetInt("GraphicsLevel"), 1);
    EXPECT_EQ(QualityManager::CurrentQualityLevel(), 1);
    EXPECT_EQ(ShownBelow(Control<ui::ToggleGroup>("graphicsOptionsBtnGroup").Owner()), "lowest low medium high");
}

TEST_F(SettingsPage, SwapsTheLevelsMaterialsOnlyForAnotherQuality) {
    OpenSettings();
    auto& swaps = Heard<QualitySettingsChangedMessage>();
    // Adds a rock with a known material to the hangar, so the swap shows in its name: Rock stays
    // after a submit without a new quality and becomes Rock_max after a change to high.
    auto& rock = *Find("Hangar_Marrowgate_Standart")
                      .Load("rock: MeshRenderer material=Marrowgate/Materials/Rock")
                      .Get<engine::MeshRenderer>();
    Press("btnSubmit");
    EXPECT_EQ(rock.Material()->Name(), "Rock");
    Press({"btnSettings", "btnPicture", "high", "btnSubmit"});
    EXPECT_EQ(rock.Material()->Name(), "Rock_max");
    EXPECT_EQ(swaps.size(), 1u);
}

TEST_F(SettingsPage, AppliesAQualityAgainAfterOneWasCutShort) {
    OpenSettings();
    // The change of quality runs on the object passed in, and a second call during it is only
    // logged. Destroying that object stops the work halfway; the mark that it is in progress must
    // go too, or the call below would be refused.
    auto& host = Add<ui::TouchItem>();
    Settings::SetGraphicsLevel(2);
    Settings::SetQuality(host);
    Settings::SetQuality(host);
    EXPECT_EQ(Logged("SetQuality already in progress"), 1);
    host.Owner().DestroyNow();

    Settings::SetQuality(*Settings::Instance);
    Game::Run(1);
    EXPECT_EQ(QualityManager::CurrentQualityLevel(), 2);
}

TEST_F(SettingsPage, OffersOnlyWhatSuitsDeviceAndAccount) {
    // The server's options are changed before the game starts, because the client gets them on its
    // way to the menu.
    server.Visit([](backend::World& world) { world.options.Edit("GameData").Set("countryFlagsIsOn", false); });
    OpenSettings();
    EXPECT_EQ(ShownBelow(Find("Main")), "nickname language");
    EXPECT_EQ(Profile().avatarOption, AvatarOption::showOnlyAvatars);
    EXPECT_EQ(ShownBelow(Control<ui::Layout>("bottomButtons").Owner()), "btnSocials");
    EXPECT_EQ(Control<ui::TextMesh>("lblPlayerId").Text(), "#1 Local v" + GameData::GetBundleVersion());
    Press("btnControls");
    EXPECT_FALSE(IsShown("autoFire"));
}

TEST_F(SettingsPage, OffersAPhoneAutoFireAndAVeteranTheAccountAndOtherServers) {
    platform::Device().type = platform::DeviceType::Handheld;
    ListOnly(*this, {ServerEntry("near", server.Address()), ServerEntry("far", DEAD_ADDRESS)});
    OpenSettings();
    Profile().SetExperience(100'000);
    // The page decides what to offer when it is reset, so the new experience shows only after this
    // call.
    Settings::Instance->ResetSettings();
    EXPECT_TRUE(IsShown("btnAccountManagement"));
    Press({"btnChooseServer", "okButton"});
    EXPECT_TRUE(Get<Novaru::Core::Network::ServerSelectionService>().IsManualSelectionRequested());

    // Automatic fire starts switched on for a phone, so one click stores 0. The default of -1
    // below shows that all three keys were really written.
    Press({"btnControls", "autoFire", "btnSubmit"});
    for (const char* key : {"AutoFire", "StickyAim", "MouseControl"}) EXPECT_EQ(preferences.GetInt(key, -1), 0) << key;
}

TEST_F(SettingsPage, CalibratesAPageThatOffersSteeringByTilt) {
    OpenSettings();
    std::string text = engine::Template("Hangar/Settings").Text();
    // Puts rows in front of a given piece of the template and keeps that piece. The leading spaces
    // belong to the match and to the new rows, since the indentation decides what lies below what.
    const auto insert = [&](const std::string& before, const std::string& rows) {
        text = engine::Replace(text, before, rows + before);
    };
    insert("    title:", "    + settingsPages SettingsPage=Calibration SettingsPageBtn=calibrateBtn\n");
    insert("      btnPicture:", "      calibrateBtn active=false: SideTab click=PageSelectionClick\n");
    insert("      Picture ", "      Calibration active=false\n");
    insert("        autoFire:",
           "        controlOptionBtnGroup: Layout, ToggleGroup change=SetCalibrateBtn\n"
           "          joystick: Choice\n          tilt: Choice\n");
    // The usual page has to go first, so that the names pressed below are found in the altered
    // one.
    Settings::Instance->Owner().DestroyNow();
    Show(text).Child("wrapper")->SetActive(true);
    engine::Input::Current().acceleration = {0, -1, 0};

    // The first submit belongs to the calibration: it stores the current acceleration as the rest
    // position and returns to Controls. The choice of tilt is not yet in the profile, which still
    // says joystick; the second submit puts it there and stops the screen from turning.
    Press({"btnControls", "tilt", "calibrateBtn", "btnSubmit"});
    EXPECT_EQ(Profile().initialAcceleration, glm::vec3(0, -1, 0));
    EXPECT_TRUE(IsShown("Controls") && Profile().controlOption == ControlOption::joystick);
    Press("btnSubmit");
    EXPECT_EQ(Profile().controlOption, ControlOption::gyroscope);
    EXPECT_FALSE(Get<engine::Screen>().autorotateToLandscapeLeft);
}

}  // namespace
