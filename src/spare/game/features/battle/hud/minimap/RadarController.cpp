/*
 * Keeps one radar point per other player, in step with the battle's events: joining creates or
 * reuses a point, a change of availability switches it, and leaving destroys it. The points place
 * themselves, reading the radar's size and range through the static getters. Those go through the
 * single instance, which OnWake must have set before.
 */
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
    // A second radar switches itself off before it subscribes, so the first stays the one that the
    // getters read.
    if (_instance) {
        Log::Error(this, Format("There is more than one RadarController on the scene. Disabling. {0}", Name()));
        return Owner().SetActive(false);
    }
    _instance = this;
    Dispatcher::Subscribe(EventId::TankJoinedBattle, On<&RadarController::OnTankJoined>(this));
    Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&RadarController::OnTankLeft>(this));
    Dispatcher::Subscribe(EventId::TankAvailabilityChanged, On<&RadarController::OnAvailabilityChanged>(this));
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, On<&RadarController::OnSecondaryWeaponUsed>(this));
    // SetupChatMessage dereferences the bubble, so chat commands are listened to only if the
    // prefab has one.
    if (_radarPointPrefab->HasChatBubble())
        Dispatcher::Subscribe(EventId::BattleChatCommand, On<&RadarController::OnChatCommand>(this));
}

RadarPoint* RadarController::GetItem(int playerId) const {
    const auto found = _radarPoints.find(playerId);
    return found == _radarPoints.end() ? nullptr : found->second.Get();
}

void RadarController::OnTankJoined(int playerId) {
    VehicleController* unit = BattleController::FindVehicle(playerId);
    // The own unit gets no point, since it is the middle of the radar.
    if (!unit || unit->IsMain()) return;
    Ref<RadarPoint>& point = _radarPoints[playerId];
    // A repeated join for the same id finds its point here and only gets a new target, so no
    // second copy appears.
    if (!point) point = _radarPointPrefab->Owner().CopyTo(*_sprRadarScreen).Get<RadarPoint>();
    // An earlier change of availability may have switched the reused point off.
    point->Owner().SetActive(true);
    point->SetTarget(unit);
}

void RadarController::OnTankLeft(int playerId) {
    if (RadarPoint* point = GetItem(playerId)) point->Owner().Destroy();
    // Does nothing for an id without a point.
    _radarPoints.erase(playerId);
}

void RadarController::OnAvailabilityChanged(const AvailabilityEvent& change) {
    if (RadarPoint* point = GetItem(change.playerId)) point->Owner().SetActive(change.isAvailable == 1);
}

void RadarController::OnSecondaryWeaponUsed(const SecondaryWeaponEvent& use) { ChooseMainEnemy(_radarPoints, use); }

void RadarController::OnChatCommand(const EventInfo_U& command) {
    const auto message = ChatBubble::ReadCommand(command);
    RadarPoint* point = message ? GetItem(message->photonPlayerId) : nullptr;
    // A message is dropped if it can't be read, or if its sender's point is absent or not active
    // in the scene.
    if (point && point->Owner().IsActiveInScene()) point->SetupChatMessage(*message);
}
