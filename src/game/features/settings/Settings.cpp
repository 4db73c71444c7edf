/*
 * Runs the settings page: it opens the page, fills its sections, stores them and leads to related
 * pages. Init and ProfileChanged load the sections, and going back runs Init again to drop changes
 * that were not submitted. Submit stores the sections, has a changed nickname checked by the
 * server, saves the profile and publishes SettingsSubmitedMessage. The page receives that message
 * itself and then returns to the hangar or the battle. Create sets the static Instance, which the
 * quality setting and the static methods use, and Destroy clears it.
 */
#include "game/features/settings/Settings.h"

#include "engine/input/Input.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/settings/NicknameSection.h"
#include "game/features/settings/NotificationSection.h"
#include "game/features/settings/SettingsTabs.h"
#include "game/features/settings/SoundSection.h"
#include "game/features/settings/controls/AdvancedSettingsUserInput.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Hangar::Messages::HangarSettingsMessage;

COMPONENT(Settings, _tabs, _nickname, _sound, _notifications, _lblPlayerId, _btnChooseServer, _btnAccountManagement,
          Submit, SubmitForAdvancedInput, OnChooseServerClicked, OnBtnAccountManagement, OnBtnSocials, OnRemapKeys,
          OnAdvancedInput, OnBattleInterface);

// ---- showing

void Settings::Create() {
    Instance = this;
    IVolumeControls::InHangar = _sound;
    _messageBrokerGlobal->Receive<SettingsSubmitedMessage>().Subscribe(On<&Settings::OnSettingsSubmited>(this));
    _messageBrokerGlobal->Receive<NickEnteredUpdatedMessage>().Subscribe(On<&Settings::UpdateChangeNickPrice>(this));
    // Checked once, at creation: with a single server there is nothing to choose.
    _btnChooseServer->SetActive(_serversList->GetAvailableServers().size() > 1);
}

void Settings::Destroy() {
    Instance = nullptr;
    IVolumeControls::InHangar = nullptr;
}

void Settings::AddButtons() {
    Listen<&Settings::OnSettingsClick>("btnSettings");
    PlayOnClick({"btnSocials", "btnSupport"}, Sound::SmallArrow);
    HangarController::Instance->Navigation().OnGoingBack.Add(On<&Settings::OnGoingBack>(this));
}

void Settings::OnSettingsClick() {
    Play(Sound::Common);
    GUIPager::SetActivePage("Settings", {.ShowBlackAlphaLayer = true});
    SetFirstSettingsTab();
}

void Settings::OnRemapKeys() {
    Play(Sound::Common);
    GUIPager::SetActivePage("BattleSettings", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
}

void Settings::OnAdvancedInput() { AdvancedSettingsUserInput::Instance->OpenPage(); }

void Settings::OnBattleInterface() {
    Play(Sound::Common);
    GUIPager::SetActivePage("BattleInterface", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    if (BattleInterfaceSetting::Instance) BattleInterfaceSetting::Instance->Enable();
}

void Settings::OnGoingBack(const std::string& page) {
    if (page == "Settings") ResetSettings();
}

void Settings::Init() {
    // All sections are initialised before any is loaded, because Init may change the profile that
    // Load reads, as FlagSection does with the avatar option.
    for (SettingsSection* section : Sections()) section->Init();
    ProfileChanged();
}

void Settings::ProfileChanged() {
    for (SettingsSection* section : Sections()) section->Load();
    SetPlayerIdLbl();
    _btnAccountManagement->SetActive(_profileInfo->Level() >= _gameData->rules.accountManagementMinLevel);
}

std::vector<SettingsSection*> Settings::Sections() const {
    // Sections on hidden tabs must be loaded and stored too, otherwise a submit would miss them.
    return Owner().GetAllBelow<SettingsSection>(engine::Inactive::Too);
}

const NotificationSection& Settings::Notifications() const { return *_notifications; }

void Settings::SetFirstSettingsTab() {
    if (!Instance) return;
    Instance->_tabs->Open(SettingsTabs::MAIN);
    Instance->SetPlayerIdLbl();
}

void Settings::SetPlayerIdLbl() {
    // An id below 1 is left out: for version 1.5 on a server called Alpha, id 42 gives "#42 Alpha
    // v1.5" and id 0 gives "Alpha v1.5".
    const std::string id = _profileInfo->profileId >= 1 ? fmt::format("#{} ", _profileInfo->profileId) : "";
    const auto& server = _serversList->Current();
    _lblPlayerId->SetText(
        fmt::format("{}{} v{}", id, server ? server->Name() : "Unknown", GameData::GetBundleVersion()));
}

void Settings::UpdateChangeNickPrice() { _nickname->ShowPrice(); }

// ---- submitting

engine::Flow Settings::Submit() {
    // While calibrating, the button takes the current tilt and stores no section.
    if (_tabs->IsCalibrating()) co_return Calibrate();

    SaveParams();
    Play(Sound::SmallArrow);
    // An unchanged name skips the request and applies at once. Otherwise the page is not closed
    // until the server accepts, since only ApplySettings publishes the message that closes it. A
    // second submit during the wait gets false from Send at once and so only saves.
    if (!_nickname->IsChanged() || co_await SetNickName(_nickname->PlayerName())) ApplySettings();
    else SaveProfile();  // a refused name does not cost the other settings
}

void Settings::SubmitForAdvancedInput() {
    SaveParams();
    ApplySettings();
}

// Writes the reading to the profile and to InitialAcceleration; saving the profile is left to a
// later submit.
void Settings::Calibrate() {
    *InitialAcceleration = _profileInfo->initialAcceleration = engine::Input::Current().acceleration;
    _tabs->Open(SettingsTabs::CONTROLS);
}

void Settings::SaveParams() {
    // The sections write values and leave the saving to the page: the preferences are saved once
    // below, the profile later in SaveProfile.
    for (SettingsSection* section : Sections()) section->Store();
    engine::Preferences::Current().Save();
    MenuController::ShowUserInfo();
}

engine::Task<bool> Settings::SetNickName(std::string name) { return _nickname->Send(std::move(name)); }

// Does not wait for the save, so the page closes even if saving fails; SaveProfile reports the
// failure itself.
void Settings::ApplySettings() {
    SaveProfile();
    _messageBrokerGlobal->Publish(SettingsSubmitedMessage{});
}

/// A battle refuses to save, and the profile is saved after it.
engine::Flow Settings::SaveProfile() {
    // InBattle is asked after the wait, so it reflects the moment the save ended.
    if (!co_await _profileInfo->Save() && !_gameData->InBattle()) Inform("lblSettingsNotSaved");
}

void Settings::OnSettingsSubmited() {
    if (GameData::IsHangarScene()) ReturnToHangar();
    else ReturnToBattle();
    CheckIfGyroControl();
}

/// Does nothing if the player has opened another page while the server was checking his new name.
void Settings::ReturnToHangar() {
    // Being on the main menu already is no reason to stop: the vehicle still has to be shown
    // again.
    if (!IsVisible() && GUIPager::ActivePageName() != GUIPager::MAIN_MENU) return;
    GUIPager::ToMainMenu();
    VehicleShop::ForcedShowVehicle(Shop::CurrentVehicleId());
}

// ---- the buttons that lead elsewhere

void Settings::OnChooseServerClicked() {
    Play(Sound::Common);
    _serverSelectionService->SetManualSelectionRequestedFlag(true);
    Inform("msgServerChooseReseted");
}

void Settings::OnBtnAccountManagement() {
    _messageBrokerHangar->Publish(HangarSettingsMessage{HangarSettingsMessage::ButtonType::btnOpenAccountManagement});
}

void Settings::OnBtnSocials() {
    _messageBrokerHangar->Publish(HangarSettingsMessage{HangarSettingsMessage::ButtonType::btnSocials});
}
