#include "game/features/battle/units/VehicleController.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/physics/Collider.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/core/BattleSingleton.h"
#include "game/features/battle/core/MoveStatistic.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Build.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using Disconnect::BattleConnectManager;
using Novaru::Core::Analysis::Log;

COMPONENT(VehicleController);

namespace {
constexpr const char* ODOMETER_KEY = "MyOdometer";
constexpr float MARK_INTERVAL = 4;
}  // namespace

bool VehicleController::IsMine() const { return _networkView && _networkView->IsMine(); }

bool VehicleController::IsMain() const {
    return !_isBot && ((_client->IsConnected() && IsMine()) || PlayerId() == BattleController::MyPlayerId());
}

bool VehicleController::IsMainsFriend() const {
    return !IsMain() && StaticContainer::AreFriends(BattleController::MyVehicle(), this);
}

void VehicleController::SetMaxArmor(int maxArmor) {
    data.maxArmor = engine::ToInt(std::abs(double(maxArmor)));
    data.armor = std::min(data.armor, data.maxArmor);
}

void VehicleController::SetSpeed(float speed) {
    data.speed = std::abs(speed);
    maxSpeed = data.speed / SPEED_RATIO;
}

engine::Bounds VehicleController::BodyMeshBounds() const {
    const engine::Collider* body = BodyCollider();
    return body ? body->WorldBounds().Transformed(glm::inverse(Owner().ToWorld())) : engine::Bounds{};
}

// ---- joining and leaving

void VehicleController::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    _networkView = info.view;
    const bool isDescribed = BattleController::Instance && TakeDescription();
    if (isDescribed && IsSecondCopyOfMyAccount()) GiveWayToSecondCopy();
    else if (isDescribed) _hasJoined = BattleController::AddPlayer(*this);
    if (!_hasJoined) return Owner().SetActive(false);

    _hasDoubleExperience =
        !_isBot && std::ranges::count(_profileInfo->doubleExpVehicles, _profileInfo->CurrentVehicle()) > 0;
    FillStatistic();
    if (IsMain()) SetUpMain();
    if (const auto owner = _networkView->OwningPlayer(); owner && !_isBot)
        BattleProperties::OnPlayerPropertiesChanged(PlayerId(), owner->CustomProperties());
    SetMembership();

    const EventInfo_I me(PlayerId());
    if (StaticContainer::IsFriendOfItemOwner(this, BattleController::MyVehicle()))
        Dispatcher::Send(EventId::ShowEnemy, me);
    Dispatcher::Send(EventId::TankJoinedBattle, me);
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
    data = *description;
    if (!_isBot) data.playerId = _networkView->OwnerActorNumber();
    SetMaxArmor(data.maxArmor);
    SetSpeed(data.speed);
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
                    .playerLevel = data.playerLevel,
                    .playerName = data.playerName,
                    .countryCode = data.hideMyFlag ? "" : data.country,
                    .vip = data.vip,
                    .profileId = data.profileId,
                    .clanName = data.clanName,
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

void VehicleController::SetMembership() {
    ChooseSide();
    // Those who were in the room first learn only then whether they are the player's friends.
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&VehicleController::ChooseSide>(this));

    const realtime::Value* exists = Published(StatisticKey::Existance);
    if (IsMine()) SetIsAvailable(true);
    else if (exists && exists->As<bool>()) SyncExistance(*exists->As<bool>());
    else SetIsAvailable(false);
    if (BattleController::Instance->IsTeamMode()) Dispatcher::Send(EventId::TeamChange);
}

void VehicleController::ChooseSide() {
    const char* side = IsMain() ? "Player" : IsMainsFriend() ? "Friend" : "Enemy";
    _ownLayer = engine::Layers::Named(side);
    Owner().SetTag(side);
    if (_isAvailable) MiscTools::ChangeLayersRecursively(Owner(), _ownLayer);
}

void VehicleController::OnDestroyed() {
    if (!_hasJoined) return;
    if (const auto matchMaker = Matchmaking::MatchMaker::Instance)
        std::erase(matchMaker->PlayersCountByTeams[TeamId()], PlayerId());
    if (BattleConnectManager::Instance && PlayerId() == BattleController::MyPlayerId())
        BattleConnectManager::Instance->StoreValue(ODOMETER_KEY, _odometer);

    const EventInfo_I me(PlayerId());
    Dispatcher::Send(EventId::HideEnemy, me);
    if (_isBot) Dispatcher::Send(EventId::TankOutOfTime, me);
    Dispatcher::Send(EventId::TankLeftTheGame, me);
}

// ---- availability

void VehicleController::SetIsAvailable(bool isAvailable) {
    _isAvailable = isAvailable;
    for (auto* renderer : Owner().GetAllBelow<engine::MeshRenderer>(engine::Inactive::Too))
        renderer->SetEnabled(isAvailable);
    ApplyAvailability();
}

void VehicleController::SyncExistance(bool exists) {
    if (!IsMine() && !std::exchange(_isExistanceSynchronized, true)) SetIsAvailable(exists);
}

void VehicleController::ApplyAvailability() {
    MiscTools::ChangeLayersRecursively(Owner(), _isAvailable ? _ownLayer : StaticContainer::ParallelWorldLayer());
    Dispatcher::Send(EventId::TankAvailabilityChanged, EventInfo_II(PlayerId(), _isAvailable ? 1 : 0));
    const realtime::Value* published = Published(StatisticKey::Existance);
    if (IsMine() && !(published && *published == realtime::Value(_isAvailable)))
        SetCustomProperties(StatisticKey::Existance, _isAvailable);
}

// ---- properties

std::string VehicleController::GetStringKey(StatisticKey key) const {
    const std::string_view name = Novaru::LiteralKeys::StatisticType::GetKey(key);
    return _isBot ? fmt::format("{}{}{}", BattleProperties::PHOTON_BT_WORD, name, PlayerId()) : std::string(name);
}

void VehicleController::SetCustomProperties(StatisticKey key, realtime::Value value) {
    const realtime::Table change{{GetStringKey(key), std::move(value)}};
    if (!_isBot) _client->LocalPlayer().SetCustomProperties(change);
    else if (const auto room = _client->CurrentRoom()) room->SetCustomProperties(change);
}

/// Null while the owner has not published the figure.
const realtime::Value* VehicleController::Published(StatisticKey key) const {
    const realtime::PropertyHolder* holder = _client->CurrentRoom().Get();
    if (!_isBot) holder = _networkView ? _networkView->OwningPlayer().Get() : nullptr;
    return holder ? holder->CustomProperties().Find(GetStringKey(key)) : nullptr;
}
