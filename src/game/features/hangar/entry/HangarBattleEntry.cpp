#include "game/features/hangar/entry/HangarBattleEntry.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/common/storage/PrefsExtensions.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/entry/MapSelector.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/menu/HangarSoundController.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/features/loading/Busy.h"
#include "game/features/report/BattleStatisticsManager.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/SceneLoader.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Build.h"
#include "realtime/Client.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;

COMPONENT(HangarBattleEntry);

namespace {

constexpr std::string_view FIRST_BATTLE_KEY = "DidFirstBattlePlayed";
/// Lets the captain's start command reach the squad before his connection ends.
constexpr double SQUAD_START_SECONDS = 1;
constexpr double ADS_TIMEOUT_SECONDS = 20;

/// Whether the player decides on the battle: alone, or as a squad's captain.
bool IsLeader() { return !SquadFacade::InSquad() || SquadFacade::IsCaptain(); }

bool IsRandomMapChosen(const ProfileInfo& profile) { return profile.lastMapId == int(MapId::random_map); }

void RefuseMissingMap() {
    GUIPager::SetActivePage("MainMenu");
    Inform("lblMapMissing");
}

void OpenFirstPage(Novaru::Exchange::IMessageBrokerGlobal& broker) {
    if (!IsLeader()) return GUIPager::SetActivePage("ConsumablesPage", {.ShowBlackAlphaLayer = true});
    GUIPager::SetActivePage("MapSelection", {.ShowBlackAlphaLayer = true});
    broker.Publish(VoiceRequiredMessage{int(VoiceEventKey::MapSelection)});
}

}  // namespace

void HangarBattleEntry::OnWake() {
    Instance = this;
    IBattleDeparture::Current = this;
}

// ---- the buttons

void HangarBattleEntry::AddButtons() {
    Listen<&HangarBattleEntry::OnToBattleClick>("btnToBattle");
    Listen<&HangarBattleEntry::OnQuestsOk>("btnQuestsOk");
}

void HangarBattleEntry::OnToBattleClick() {
    Play(Sound::MapSelect);
    if (!EnterFirstBattle()) OpenFirstPage(*_messageBrokerGlobal);
}

void HangarBattleEntry::OnQuestsOk() {
    Play(Sound::Common);
    OpenFirstPage(*_messageBrokerGlobal);
}

/// A new player goes straight to the first open map.
bool HangarBattleEntry::EnterFirstBattle() {
    if (PrefsExtensions::GetBool(FIRST_BATTLE_KEY) || platform::Build().isDebug || SquadFacade::InSquad()) return false;
    const std::vector<MapId> maps = MapFramesCreator::Instance->AvailableMaps();
    if (maps.empty()) return false;
    PrefsExtensions::SetBool(FIRST_BATTLE_KEY, true);
    engine::LogLine(engine::Format("Go to map {0}", maps.front()));
    EnterBattle(maps.front());
    return true;
}

// ---- following the captain

bool HangarBattleEntry::IsEnabledMap(int mapId) const {
    const auto map = engine::FromNumber<MapId>(mapId);
    return map && MapFramesCreator::IsEnabled(*map) && MapFramesCreator::HasScene(*map);
}

void HangarBattleEntry::FollowCaptain(int mapId) { EnterBattle(MapFramesCreator::GetMapForBattle(MapId(mapId))); }

// ---- the checks

void HangarBattleEntry::EnterBattle(MapId map) {
    if (_isBattleEntering || Busy::IsOn()) return;
    if (!MapFramesCreator::HasScene(map)) return RefuseMissingMap();
    if (!_profileInfo->IsBattleTutorial() && !Shop::CurrentVehicle) return Inform("lblSoldierMissing");
    const int fuelRequired = FuelRequiredFor(map);
    if (_profileInfo->Fuel() < fuelRequired) return AskForFuel();
    if (SquadFacade::IsCaptain() && !HasSquadFuel(fuelRequired)) return;
    _isBattleEntering = true;
    if (!_profileInfo->IsBattleTutorial())
        PrefsExtensions::SetBool(FIRST_BATTLE_KEY, true);  // also after a squad's battle
    _profileInfo->SetFuelRequired(fuelRequired);
    EnterBattleAsync(map);
}

int HangarBattleEntry::FuelRequiredFor(MapId map) const {
    if (_profileInfo->IsBattleTutorial()) return 0;
    const MapSelector* frame =
        MapFramesCreator::GetMapItemById(IsRandomMapChosen(*_profileInfo) ? MapId::random_map : map);
    return frame ? frame->FuelRequired() : 0;
}

void HangarBattleEntry::AskForFuel() {
    RefillGasTank::Instance->ShowRefillGasTankWindow();
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{int(VoiceEventKey::NotEnoughFuel)});
}

/// If a member has too little fuel, sends the squad that member's id.
bool HangarBattleEntry::HasSquadFuel(int fuelRequired) const {
    int poorestId = _profileInfo->profileId, leastFuel = GameData::MAX_GAME_FUEL_AMOUNT;
    for (const auto& member : SquadFacade::Players()) {
        if (member->ID == _profileInfo->profileId || member->Fuel() >= leastFuel) continue;
        poorestId = member->ID;
        leastFuel = member->Fuel();
    }
    if (leastFuel >= fuelRequired) return true;
    SquadFacade::PlayerNotEnoughFuel(poorestId);
    return false;
}

// ---- the entry

engine::Flow HangarBattleEntry::EnterBattleAsync(MapId map) {
    co_await engine::NextFrame();
    try {
        _realtime->SetOfflineMode(_profileInfo->IsBattleTutorial());
        if (IsLeader()) SquadFacade::StartBattle({int(map), IsRandomMapChosen(*_profileInfo)});
        co_await BattleEntering(map);
    } catch (const std::exception& failure) {
        Log::Error(fmt::format("EnterBattleAsync failed: {}", failure.what()), true);
        NovaruSplashScreen::SetActive(false);
        Inform("lblBattleNotBegun");
    }
    _isBattleEntering = false;
}

engine::Task<> HangarBattleEntry::BattleEntering(MapId map) {
    if (SquadFacade::InSquad()) _messageBrokerGlobal->Publish(SquadWentToBattleMessage{});
    else _messageBrokerGlobal->Publish(WentToBattleMessage{});
    BattleStatisticsManager::ResetBattleStats();
    FuelBarManager::Instance->SetFilledCanAmount(engine::ToInt(_profileInfo->Fuel()));
    PrepareUnit();
    NovaruSplashScreen::SetActive(true, true);
    NovaruSplashScreen::SetActiveWaitingIndicator(false);

    if (IsLeader()) {
        co_await engine::Seconds(SQUAD_START_SECONDS);
        if (!_realtime->OfflineMode()) _realtime->Disconnect();
    }
    _profileInfo->SaveToServer();
    if (!_profileInfo->IsBattleTutorial())
        co_await engine::Seconds(_soundController->GetAudioClipLengthInSeconds(Sound::ToBattle));
    co_await HandleBattleAdsAsync();
    SceneLoader::loadScene(engine::ToText(map));
}

void HangarBattleEntry::PrepareUnit() {
    if (!_profileInfo->IsBattleTutorial()) return GameManager::SetMainVehicle(*Shop::CurrentVehicle, false);

    const int unitId = GameData::CurrentTutorialVehicleId();
    const engine::Ref<HangarVehicle> model = HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId);
    const auto* upgrades = _profileInfo->vehicleUpgrades.Find(unitId);
    const auto unit = _userVehicleFactory->Create(model->Info());
    GameManager::SetMainVehicle(unit->SetUp(*model, upgrades ? *upgrades : nullptr), true);
}

/// An advertisement that fails or never closes does not keep the player from the battle.
engine::Task<> HangarBattleEntry::HandleBattleAdsAsync() {
    if (_gameData->adsFree) co_return;
    engine::Completion<> isClosed;
    try {
        _adsManager->Show(AdsShowingMode::BeforeBattle, engine::On([isClosed]() mutable { isClosed.Set(); }));
    } catch (const std::exception& failure) {
        co_return Log::Error(fmt::format("HandleBattleAdsAsync failed: {}", failure.what()));
    }
    if (co_await engine::AnyOf(isClosed, engine::Seconds(ADS_TIMEOUT_SECONDS)) == 1)
        engine::LogWarning("Battle ads timeout, proceeding without ads");
}
