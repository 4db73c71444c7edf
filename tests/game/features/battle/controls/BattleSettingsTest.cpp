/*
 * Checks the settings window of a battle and the settings that players share. Stored preferences
 * and the profile go in before the battle is entered, then clicks, keys and slider values work the
 * window, and the tests read back what was stored. Shared settings travel as one text under the
 * player property "st", holding the name and the hidden flag; a peer's text must change his name
 * and flag here, and the player's own text must reach the guest.
 */
#include "game/features/battle/hud/BattleSettings.h"

#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/JoystickManager.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/report/PlayerStat.h"
#include "game/features/settings/FlagSection.h"
#include "game/features/settings/Settings.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Fight.h"

using namespace Novaru::Global::Messages;
using testing::Contains;
using testing::Not;

namespace {

ui::Slider& Slider(std::string_view name) { return BattleSettings::Instance->Owner().Below<ui::Slider>(name); }

TEST(BattleSettings, TheCameraFollowsItsSliderAndEveryCloseStores) {
    // Starts in the hangar so that the preferences are in place before the battle reads them.
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.preferences.SetFloat("CamToTankScrollValue", 3);
    // A stored value that is not a number must give way to a usable one; the slider is expected at
    // .4.
    battle.preferences.SetFloat("MusicVolume", std::nanf(""));
    battle.Enter().Take("--click btnBattleSettings");
    EXPECT_THAT(battle.Read(),
                Not(testing::AnyOf(Contains("button: voiceDisabled"), Contains("button: btnBattleInterface"))));
    EXPECT_FLOAT_EQ(Slider("musicVolumeScrollbar").Value(), .4f);
    const float usual = BattleCamera::Instance->DefaultCameraLocalPos().z;
    Slider("camToTankDistanceScrollbar").SetValue(1);
    // The camera started at .4 of the distance that slider value 1 gives, although 3 was stored.
    // Dividing the first distance by .4 gives the full one.
    EXPECT_NEAR(BattleCamera::Instance->DefaultCameraLocalPos().z, usual / .4f, .001);

    const std::function<void()> ways[] = {[&] { battle.Take("--click btnSubmitSettings"); },
                                          [&] { battle.Take("--hold Escape 0.1"); },
                                          [&] { battle.Take("--hold Tab 0.1"); }};
    float value = 0;
    for (const auto& close : ways) {
        BattleSettings::SetActive(true);
        // Each round uses a new value (.2, .4, .6), so a close that stores nothing leaves the
        // previous round's number behind and fails.
        value += .2f;
        for (const char* slider : {"soundVolumeScrollbar", "turretRotationSensitivityScrollbar"})
            Slider(slider).SetValue(value);
        Dispatcher::Send(EventId::OnNotifierChangeVisibility, EventInfo_B(true));
        EXPECT_TRUE(BattleSettings::OnScreen()) << "a notice is no window";
        close();
        EXPECT_FALSE(BattleSettings::OnScreen());
        // The sound volume is stored at half of what the slider shows, so .2 becomes .1, while the
        // sensitivity is stored as it is.
        EXPECT_FLOAT_EQ(battle.preferences.GetFloat("SoundVolume"), value / 2);
        EXPECT_FLOAT_EQ(battle.preferences.GetFloat("TurretRotationSensitivity"), value);
    }
}

TEST(BattleSettings, InRussianTheVoiceSwitchStartsFromTheProfile) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Localizer::Instance->SetLanguage(Localizer::LocalizationLanguage::Russian);
    battle.Run(.5);
    // The assignment yields the field itself, so the reference follows the profile and sees the
    // later click.
    bool& isVoiceDisabled = battle.Get<ProfileInfo>().isVoiceDisabled = true;
    battle.Enter();
    EXPECT_TRUE(isVoiceDisabled);
    battle.Take("--click btnBattleSettings --click voiceDisabled --click btnSubmitSettings");
    EXPECT_FALSE(isVoiceDisabled);
}

TEST(SharedSettings, APeersTextRenamesHimAndHidesHisFlag) {
    Battle battle;
    Guest& guest = battle.AddPlayer();
    const auto& changes = battle.Heard<FlagSettingsChangedMessage>();
    // The rounds build on each other. The empty text keeps "Ann" and her hidden flag from the
    // round before. In "A,B, True" the second part is "B" and not "True", so the flag shows.
    for (const auto& [text, name, isHidden] :
         {std::tuple("Ann, True", "Ann", true), {"", "Ann", true}, {"Bob", "Bob", false}, {"A,B, True", "A", false}}) {
        guest.client.LocalPlayer().SetCustomProperties({{"st", std::string(text)}});
        battle.Run(.3);
        EXPECT_EQ(Battle::UnitOf(guest).Statistics().playerName, name);
        EXPECT_EQ(Battle::UnitOf(guest).Data().hideMyFlag, isHidden) << text;
    }
    // No player has this number. Five texts have now come in, but the empty one and this one
    // announce no change, which leaves three messages.
    BattleProperties::OnPlayerSettings->Raise(4711, "Nobody, True");
    EXPECT_EQ(changes.size(), 3u);

    // The line break becomes a space and the name is cut to 32 characters, "O " and 30 letters,
    // before the ellipsis is added.
    BattleProperties::OnPlayerSettings->Raise(guest.ActorNumber(), "O\n" + std::string(1000, 'W'));
    EXPECT_EQ(Battle::UnitOf(guest).PlayerName(), "O " + std::string(30, 'W') + "…");
}

TEST(SharedSettings, ASettingsPageInABattleTellsTheRoom) {
    Fight fight;
    Guest& guest = fight.AddPlayer();
    const auto& avatarChanges = fight.Heard<AvatarSettingsChangedMessage>();
    engine::SceneObject& page = BattleGUI::Instance->Owner().Load("page: Hangar/Settings");
    page.Child("wrapper")->SetActive(true);
    page.Below<ui::ToggleGroup>("avatarAndFlagBtnGroup").SetIndex(2);
    page.Below<ui::Toggle>("hideMyFlag").SetOn(true);
    // The page's choice has to be stored before the message is published, since the publishing
    // closes the page and sends the text to the room.
    page.GetBelow<FlagSection>()->Store();
    fight.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(SettingsSubmitedMessage{});
    fight.Run(.3);
    EXPECT_EQ(avatarChanges.size(), 1u);
    EXPECT_FALSE(page.Child("wrapper")->IsActive() || *Settings::TransferableSettingsChanged);
    EXPECT_EQ(fight.SeenBy<std::string>(guest, "st"), fight.Get<ProfileInfo>().PlayerName() + ", True");

    const JoystickController& stick = *JoystickManager::Instance->Items().at(0);
    EXPECT_TRUE(stick.Visible());
    // No frame runs after the message, so the stick must hide while it is being handled.
    fight.Get<ProfileInfo>().controlOption = ControlOption::gyroscope;
    fight.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(SettingsSubmitedMessage{});
    EXPECT_FALSE(stick.Visible()) << "who steers by tilting needs none";
}

}  // namespace
