#include "game/features/hangar/lobby/HangarButtons.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/lobby/HangarBattleEntry.h"
#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "game/features/hangar/statistics/Statistics.h"
#include "game/features/matchmaking/SquadFacade.h"
#include "game/features/settings/BattleInterfaceSetting.h"
#include "game/features/settings/Settings.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/GUIController.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;

COMPONENT(HangarButtons, _navigation, OnArrowClick, OnCommonBtnClick, OnCheckBox, OnRentClick, PlayBackSound,
          PlayNextSound, OnBuyVip, ShowCommonStat);

namespace {
void Listen(std::initializer_list<const char*> buttons, const GUIController::Handler& handler) {
    for (const char* button : buttons) GUIController::Instance->ListenButtonClick(button, handler);
}
}  // namespace

void HangarButtons::AddButtons() {
    Listen({"btnShopWindow"}, On<&HangarButtons::OnVehicleShopEnter>(this));
    Listen({"btnArmory"}, On<&HangarButtons::OnArmoryEnter>(this));
    Listen({"btnBack"}, On<&HangarNavigation::OnBackClick>(_navigation.Get()));
    Listen({"btnSettings"}, On<&HangarButtons::OnSettingsClick>(this));
    Listen({"btnBattleInterface"}, On<&HangarButtons::OnBattleInterface>(this));
    Listen({"btnBank"}, On<&HangarButtons::OnBankClick>(this));
    Listen({"btnToBattle"}, On<&HangarButtons::OnToBattleClick>(this));
    Listen({"btnQuestsOk"}, On<&HangarButtons::OnQuestsOk>(this));
    Listen({"btnPattern"}, On<&HangarButtons::OnPatternShopClick>(this));
    Listen({"btnWeapon"}, On<&HangarButtons::OnWeaponShopClick>(this));
    Listen({"btnRecieveFreeTank"}, On<&HangarButtons::OnRecieveFreeTank>(this));
    Listen({"btnSocials", "btnSupport", "btnKitsMode", "btnSilverMode", "btnGoldMode"},
           On<&HangarButtons::OnCommonBtnClick>(this));
    Listen({"btnVipShop"}, On<&HangarButtons::ToVipShopButtonsClickListener>(this));
    Listen({"btnEngine", "btnTracks", "btnCannon", "btnReloader", "btnArmor", "btnVipMode"},
           On<&HangarButtons::OnTabSelect>(this));
    Listen({"btnTakeLevelUpAward"}, On<&HangarButtons::OnCheckBox>(this));
    Listen({"btnSquad"}, On<&HangarButtons::OnSquadClick>(this));
}

void HangarButtons::OnVehicleShopEnter() {
    EnterShop(Sound::SoldierSelect, "VehicleShopWindow", VoiceEventKey::VehicleShopEnter);
}

void HangarButtons::OnArmoryEnter() { EnterShop(Sound::CheckBox, "Armory", VoiceEventKey::ModuleShopEnter); }

void HangarButtons::OnPatternShopClick() {
    EnterShop(Sound::PatternSelect, "PatternShop", VoiceEventKey::PatternShopEnter);
}

void HangarButtons::OnWeaponShopClick() { EnterShop(Sound::DecalSelect, "DecalShop", VoiceEventKey::DecalShopEnter); }

void HangarButtons::EnterShop(Sound sound, std::string_view page, VoiceEventKey voice) {
    Play(sound);
    GUIPager::SetActivePage(page);
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{int(voice)});
}

void HangarButtons::OnSettingsClick() {
    Play(Sound::Common);
    GUIPager::SetActivePage("Settings", {.ShowBlackAlphaLayer = true});
    Settings::SetFirstSettingsTab();
}

void HangarButtons::OnBattleInterface() {
    GUIPager::SetActivePage("BattleInterface", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    if (BattleInterfaceSetting::Instance) BattleInterfaceSetting::Instance->Enable();
}

void HangarButtons::OnToBattleClick() {
    if (_battleEntry) _battleEntry->OnToBattleClick();
}

void HangarButtons::OnQuestsOk() {
    if (_battleEntry) _battleEntry->OnQuestsOk();
}

void HangarButtons::OnRecieveFreeTank() {
    if (VehicleOffersController::Instance) VehicleOffersController::Instance->OnRecieveFreeVehicleClick();
}

void HangarButtons::ToVipShopButtonsClickListener() {
    Play(Sound::Common);
    _navigation->NavigateToVipShop();
}

void HangarButtons::OnBuyVip() {
    Play(Sound::Common);
    _navigation->VipShop(HangarNavigation::DesiredItem::None);
}

void HangarButtons::OnSquadClick() {
    const SquadParameters& rules = _gameData->SquadSettings;
    if (!rules.isEnabled) return;
    if (_profileInfo->Level() < rules.playerLevel)
        return MessageBox::Show(MessageBoxType::Info,
                                Localizer::Instance->GetText("squadLevelMessageError", rules.playerLevel));
    if (rules.price && !_profileInfo->CanBuy(*rules.price)) {
        if (RefillGasTank::Instance) RefillGasTank::Instance->ShowRefillGasTankWindow();
        return;
    }
    if (const auto squads = SquadFacade::Instance; squads && !squads->IsInSquad()) {
        if (!squads->ReadyToCreate()) return;
        squads->CreateSquad();
    }
    if (SquadWindow::Instance) SquadWindow::Instance->Show();
}

void HangarButtons::ShowCommonStat() {
    Play(Sound::Common);
    if (!Statistics::Instance) return;
    if (!GameData::IsGame(GameData::Game::Brumalot)) return Statistics::Instance->ShowStatistics();
    GUIPager::SetActivePage("CommonStat", {.ShowBlackAlphaLayer = true});
    Statistics::Instance->SetupButtons();
}

void HangarButtons::Play(Sound sound) { _messageBrokerGlobal->Publish(PlaySoundMessage{sound}); }
