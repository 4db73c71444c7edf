#include "game/features/battle/hud/minimap/RadarController.h"

#include "engine/text/Format.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/ChatBubble.h"
#include "game/features/battle/hud/marks/MainEnemy.h"
#include "game/features/battle/hud/minimap/RadarPoint.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(RadarController, _sprRadarScreen, _radarPointPrefab, _maxVisibleDistance, _minVisibleDistance,
          _minHeightDelta, _maxHeightDelta);

void RadarController::OnWake() {
    if (_instance) {
        Log::Error(this, Format("There is more than one RadarController on the scene. Disabling. {0}", Name()));
        return Owner().SetActive(false);
    }
    _instance = this;
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&RadarController::OnTankJoined>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&RadarController::OnTankLeft>(this));
    Dispatcher::Subscribe(EventId::TankAvailabilityChanged, On<&RadarController::OnAvailabilityChanged>(this));
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, On<&RadarController::OnSecondaryWeaponUsed>(this));
    if (_radarPointPrefab->HasChatBubble())
        Dispatcher::Subscribe(EventId::BattleChatCommand, On<&RadarController::OnChatCommand>(this));
}

RadarPoint* RadarController::GetItem(int playerId) const {
    const auto found = _radarPoints.find(playerId);
    return found == _radarPoints.end() ? nullptr : found->second.Get();
}

void RadarController::OnTankJoined(const EventInfo_I& player) {
    VehicleController* unit = BattleController::FindVehicle(player.int1);
    if (!unit || unit->IsMain()) return;
    Ref<RadarPoint>& point = _radarPoints[player.int1];
    if (!point) point = _radarPointPrefab->Owner().CopyTo(*_sprRadarScreen).Get<RadarPoint>();
    point->Owner().SetActive(true);
    point->SetTarget(unit);
}

void RadarController::OnTankLeft(const EventInfo_I& player) {
    if (RadarPoint* point = GetItem(player.int1)) point->Owner().Destroy();
    _radarPoints.erase(player.int1);
}

void RadarController::OnAvailabilityChanged(const EventInfo_II& change) {
    if (RadarPoint* point = GetItem(change.int1)) point->Owner().SetActive(change.int2 == 1);
}

void RadarController::OnSecondaryWeaponUsed(const EventInfo_III& use) { ChooseMainEnemy(_radarPoints, use); }

void RadarController::OnChatCommand(const EventInfo_U& command) {
    const auto message = ChatBubble::ReadCommand(command);
    RadarPoint* point = message ? GetItem(message->photonPlayerId) : nullptr;
    if (point && point->Owner().IsActiveInScene()) point->SetupChatMessage(*message);
}
