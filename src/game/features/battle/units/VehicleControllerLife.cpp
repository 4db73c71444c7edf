#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/core/BattleSingleton.h"
#include "game/features/battle/core/MoveStatistic.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/battle/units/UnitMembership.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/quality/QualityManager.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using Disconnect::BattleConnectManager;
using Novaru::Core::Analysis::Log;

namespace {
constexpr const char* ODOMETER_KEY = "MyOdometer";
constexpr float MARK_INTERVAL = 4;
}  // namespace

void VehicleController::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    _networkView = info.view;
    const bool isDescribed = BattleController::Instance && TakeDescription();
    if (isDescribed && IsSecondCopyOfMyAccount()) GiveWayToSecondCopy();
    else if (isDescribed) _hasJoined = BattleController::AddPlayer(*this);
    if (!_hasJoined) return Owner().SetActive(false);

    GetInnerComponents();
    _vehicleInfo = ShopItemPool<VehicleInfo>::Find(_id);
    _hasDoubleExperience =
        !_isBot && std::ranges::count(_profileInfo->doubleExpVehicles, _profileInfo->CurrentVehicle()) > 0;
    if (QualityManager::Instance) QualityManager::Instance->ChangeObjectMaterials(&Owner());
    FillStatistic();
    EnableRigidbody(IsMine());
    // Of two players who stand in each other, only the later one steps out. If both did, each would flee from the
    // other's copy, which lags behind, and they would slide on together.
    if (_rb) _rb->isNudging = _isBot || PlayerId() < _client->LocalPlayer().ActorNumber();
    if (IsMain()) SetUpMain();
    Tell(&UnitPart::OnUnitCreated);

    if (_isBot)
        Dispatcher::Subscribe(EventId::PhotonRoomCustomPropertiesChanged,
                              engine::On<&VehicleController::RoomPropsChanged>(this));
    else if (const auto owner = _networkView->OwningPlayer())
        BattleProperties::OnPlayerPropertiesChanged(PlayerId(), owner->CustomProperties());
    if (!_membership->SetMembership()) return;
    TakeFirstAvailability();

    if (BattleController::Instance->IsTeamMode()) Dispatcher::Send(EventId::TeamChange);
    const EventInfo_I me(PlayerId());
    if (StaticContainer::IsFriendOfItemOwner(this, BattleController::MyVehicle()))
        Dispatcher::Send(EventId::ShowEnemy, me);
    Dispatcher::Send(EventId::TankJoinedBattle, me);
}

void VehicleController::GetInnerComponents() {
    _rb = Owner().Get<engine::RigidBody>();
    if (const engine::SceneObject* bumper = Owner().Child("bumper")) _bumper = bumper->Get<engine::BoxCollider>();
    if (const engine::SceneObject* point = Owner().Child("indicatorPoint")) _indicatorDelta = point->Position();
    _lookPoint = Owner().Below("lookPoint");
    _cameraPoint = Owner().Below("cameraPoint");
    _cameraEndPoint = Owner().Below("cameraEndPoint");
    if (_cameraPoint && _cameraEndPoint)
        _cameraTranslationAxis = engine::Normalized(_cameraEndPoint->Position() - _cameraPoint->Position());

    _membership = &Owner().Add<UnitMembership>();
    for (UnitPart* part : Owner().GetAll<UnitPart>()) {
        part->_unit = this;
        _parts.emplace_back(part);
    }
}

/// False if its creator has sent no description that a battle can use.
bool VehicleController::TakeDescription() {
    const realtime::Array& given = _networkView->InstantiationData();
    const TankData* description = given.empty() ? nullptr : given.front().As<TankData>();
    _isBot = _networkView->IsRoomView();
    if (!description || (description->teamId != 0 && description->teamId != 1) || !std::isfinite(description->speed) ||
        (_isBot && !IBotRoster::IsBotId(description->playerId))) {
        Log::Warning(this, fmt::format("Player {} has created a unit without a usable description",
                                       _networkView->CreatorActorNumber()));
        return false;
    }
    _data = *description;
    if (!_isBot) _data.playerId = _networkView->OwnerActorNumber();
    SetMaxArmor(_data.maxArmor);
    SetSpeed(_data.speed);
    return true;
}

/// The owner's user id decides, which the server has checked; a description can claim any profile.
bool VehicleController::IsSecondCopyOfMyAccount() const {
    const auto owner = _networkView->OwningPlayer();
    return !IsMine() && !platform::Build().isDebug && owner &&
           owner->UserId() == std::to_string(_profileInfo->profileId);
}

void VehicleController::GiveWayToSecondCopy() {
    Novaru::Core::Network::ServerSystem::NetworkProcessorEx::EnqueueRequestPlayerLog(
        Novaru::Core::Battle::BattleSingleton::Instance->NetworkProcessor(), "battle",
        "playerWithSameIdAlreadyConnected", {{"tankId", std::to_string(_profileInfo->CurrentVehicle())}});
    BattleConnectManager::Instance->ForcedDisconnect("PlayerWithSameIdAlreadyConnected");
}

void VehicleController::FillStatistic() {
    *_statistics = {.playerId = PlayerId(),
                    .teamId = TeamId(),
                    .playerLevel = _data.playerLevel,
                    .playerName = _data.playerName,
                    .countryCode = _data.hideMyFlag ? "" : _data.country,
                    .vip = _data.vip,
                    .profileId = _data.profileId,
                    .clanName = _data.clanName,
                    .isBot = _isBot};
    BattleController::GameStat()->Set(PlayerId(), _statistics);
}

void VehicleController::SetUpMain() {
    if (const auto* stored = BattleConnectManager::Instance->GetStoredValue<float>(ODOMETER_KEY)) _odometer = *stored;
    Owner().SetWorldPosition(SpawnPoints::GetCorrectPosition(this));
    SetArmor(MaxArmor());

    _moveStatistic->SetStatisticTarget(&Owner());
    _moveStatistic->SetInterval(MARK_INTERVAL);
    _moveStatistic->SetMarkCondition([] {
        const VehicleController* unit = BattleController::MyVehicle();
        return unit && unit->IsAvailable() && unit->IsAlive();
    });
    _moveStatistic->Enable();
    Log::Debug(this, "statistics enabled");
}

void VehicleController::TakeFirstAvailability() {
    const realtime::Value* exists = Published(StatisticKey::Existance);
    const bool* published = exists ? exists->As<bool>() : nullptr;
    _isExistanceSynchronized = !IsMine() && published;
    SetIsAvailable(IsMine() || (published && *published));
}

/// A bot that was in the room first has a score already.
void VehicleController::RoomPropsChanged() {
    CheckAllBotStats();
    Dispatcher::Unsubscribe(EventId::PhotonRoomCustomPropertiesChanged,
                            engine::On<&VehicleController::RoomPropsChanged>(this));
}

void VehicleController::MakeRespawn(bool, bool restoreLife, bool isFirstTime) {
    if (!IsMine() || !SpawnPoints::Instance) return;
    const engine::SceneObject& point = SpawnPoints::Instance->GetRandomPoint(PlayerId(), TeamId());
    const glm::vec3 position = SpawnPoints::GetCorrectPosition(this, &point);
    _networkView->Call("Respawn", realtime::CallTarget::All,
                       {position, point.WorldRotation(), restoreLife, isFirstTime, PlayerId()});
}

void VehicleController::OnDestroyed() {
    if (!_hasJoined) return;
    if (const auto matchMaker = Matchmaking::MatchMaker::Instance) matchMaker->Forget(PlayerId());
    if (BattleConnectManager::Instance && PlayerId() == BattleController::MyPlayerId())
        BattleConnectManager::Instance->StoreValue(ODOMETER_KEY, _odometer);

    const EventInfo_I me(PlayerId());
    Dispatcher::Send(EventId::HideEnemy, me);
    if (_isBot) {
        Dispatcher::Send(EventId::OffLayerInTeamMask, EventInfo_II(TeamId(), OwnLayer()));
        Dispatcher::Send(EventId::TankOutOfTime, me);
    }
    Dispatcher::Send(EventId::TankLeftTheGame, me);
}
