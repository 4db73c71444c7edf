/*
 * Runs a pick-up on a client from its creation over the network to its destruction.
 * OnNetworkInstantiate checks the data that came with it, registers it, locks its point and sets
 * it above the ground; OnDestroyed undoes the registration and the lock. In between, each frame
 * turns and scales it while it is visible, and a touch leads to Activate, which starts the boosts
 * and sends the request for the rest. The active state of the effect object doubles as the
 * visibility flag, so hiding and showing must go through SetVisible.
 */
#include "game/features/battle/pickups/BonusItem.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/physics/Physics.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusPoints.h"
#include "game/features/battle/pickups/MapBonus.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/events/Dispatcher.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

RECORD(BonusItem::Boost, type, factor, duration, icon);
COMPONENT(BonusItem, _bonusType, _rotationSpeed, _levitationHeight, _model, _effect, _shadow, _terrainMask,
          _tankEffect);

namespace {
constexpr float GROUND_RAY_LENGTH = 200;
/// Shares of the way from the lens to the soldier in view. A pick-up has its full size from the second on.
constexpr float TINY_NEAR_LENS = .4f, FULL_NEAR_SOLDIER = .9f;
constexpr float SMALLEST_SCALE = .05f;
constexpr float FALL_SECONDS = .8f, GROWING_SECONDS = .3f;
}  // namespace

int BonusItem::Id() const { return _networkView->ViewId(); }

// Without a unit of the player's own, everything counts as stale. With a unit created at 60, a
// pick-up of 50 is stale and one of 70 is not.
bool BonusItem::IsStale() const {
    return !BattleController::MyVehicle() || _info.appearanceTime < BattleController::MyCreationTime();
}

void BonusItem::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    _networkView = info.view;
    // The renderers are gathered before the data is checked, because Refuse hides the pick-up
    // through them.
    std::ranges::copy(Owner().GetAllBelow<MeshRenderer>(Inactive::Too), std::back_inserter(_renderers));
    _isAccepted = BonusDispatcher::Instance && TakeInfo();
    if (!_isAccepted) return Refuse();

    BonusDispatcher::RegisterBonusItem(*this);
    // On the master the point is usually locked already, which does no harm. The other clients
    // lock it here, so that their free lists are right should they become the master.
    if (_info.pointIndex > 0) BonusPoints::LockPoint(_info.pointIndex);
    // The name is cut at the first bracket, "Bonus_Health(Clone)" giving "Bonus_Health", and must
    // be taken before the object is renamed. A name without a bracket is kept whole.
    _templateName = Name().substr(0, Name().find('('));
    Owner().SetName(fmt::format("Bonus_{}", Id()));
    Owner().SetParent(BonusDispatcher::Instance->Owner());

    auto* mapBonus = Owner().Get<MapBonus>();
    _isMapBonus = mapBonus != nullptr;
    // SetHeight stands first in the condition so that it runs on every client. If there is no
    // ground, only the master removes the pick-up; the others show it until the removal reaches
    // them.
    if (!SetHeight() && _client->IsMasterClient()) RemoveFromRoom();
    else if (mapBonus) mapBonus->Show();
    else SetVisible(!IsStale());
}

/// The room server lets only the master create a room object.
bool BonusItem::TakeInfo() {
    const realtime::Array& data = _networkView->InstantiationData();
    const BonusInfo* info = data.size() == 1 ? data.front().As<BonusInfo>() : nullptr;
    if (!_networkView->IsRoomView() || !info || info->amount < 0 || !std::isfinite(info->appearanceTime)) return false;
    // Point 0 means that it lies on no point. Any other number must exist on this map, or
    // unlocking it later would find nothing to free.
    if (info->pointIndex != 0 && !BonusPoints::Has(info->pointIndex)) return false;
    _info = *info;
    return true;
}

// Since _isAccepted is still false, OnDestroyed will neither unregister it nor free a point. If
// the network layer does not destroy the object, it is destroyed on this client alone.
void BonusItem::Refuse() {
    Log::Warning(this, fmt::format("A pick-up of player {} was refused", _networkView->CreatorActorNumber()));
    SetIsTaken(true);
    if (!_networkObjects->DestroyObject(*_networkView)) Owner().Destroy();
}

/// False if there is no ground below it.
bool BonusItem::SetHeight() {
    if (_terrainMask == 0) return true;
    const auto ground = _physics->Raycast(Owner().WorldPosition(), {0, -1, 0}, GROUND_RAY_LENGTH, _terrainMask);
    if (!ground) return false;
    // Ground hit at a height of 12 with a levitation of 1 puts it at 13; GroundPosition subtracts
    // the same amount again.
    _bonusPosition = ground->point + glm::vec3(0, _levitationHeight, 0);
    Owner().SetWorldPosition(_bonusPosition);
    return true;
}

void BonusItem::SetIsTaken(bool isTaken) {
    _isTaken = isTaken;
    SetVisible(!isTaken);
}

void BonusItem::SetVisible(bool isVisible) {
    // A hidden pick-up also changes its layer, since hiding the renderers alone would leave it
    // where units can touch it.
    Owner().SetLayer(isVisible ? Layers::Named("Bonus") : BattleLayers::ParallelWorldLayer());
    _effect->SetActive(isVisible);
    if (_shadow) _shadow->SetActive(isVisible && Quality::Current().Level() == 0);
    for (const Ref<MeshRenderer>& renderer : _renderers) renderer->SetEnabled(isVisible);
}

void BonusItem::OnLateFrame() {
    if (!Visible()) return;
    // At 60 degrees a second, a frame of a sixtieth of a second turns it by one degree.
    // Normalizing keeps rounding errors from building up over many frames.
    Owner().SetRotation(
        glm::normalize(AngleAxis(_rotationSpeed * float(Time().delta), {0, 1, 0}) * Owner().Rotation()));
    ScaleModel();
}

void BonusItem::ScaleModel() {
    // The smaller share wins, and the lower bound keeps the scale from reaching zero.
    if (_model) _model->SetScale(glm::vec3(std::max(std::min(GrownShare(), ShareNearLens()), SMALLEST_SCALE)));
}

/// What a killed soldier leaves would stick out of him until he lies.
float BonusItem::GrownShare() const {
    if (_isMapBonus) return 1;
    // It stays at 0 for .8 seconds after its appearance, reaches .5 at .95 and 1 at 1.1. The times
    // are subtracted as doubles before the cast, as a float would lose fractions of a large clock
    // value.
    return Clamp01((float(_client->Time() - _info.appearanceTime) - FALL_SECONDS) / GROWING_SECONDS);
}

/// One that the soldier has run past would cover him and his enemies.
float BonusItem::ShareNearLens() const {
    const Camera* camera = Camera::Main();
    const VehicleController* unit = BattleCamera::Instance ? BattleCamera::Instance->VehicleInView() : nullptr;
    if (!camera || !unit) return 1;
    const glm::vec3 lens = camera->Owner().WorldPosition();
    const float share = glm::distance(lens, Owner().WorldPosition()) / glm::distance(lens, unit->WeaponPosition());
    // With the soldier 10 units from the lens, a pick-up at 4 units gives 0, one at 6.5 gives .5
    // and one at 9 gives 1.
    return InverseLerp(TINY_NEAR_LENS, FULL_NEAR_SOLDIER, share);
}

void BonusItem::Activate(VehicleController& unit) {
    const int layer = unit.Owner().Layer();
    if (layer == BattleLayers::ParallelWorldLayer() || !unit.IsAvailable() || unit.IsDead()) return;
    // Units outside the player's layer are handled by the master alone, so that their touch is not
    // requested by every client that sees it.
    if (layer != BattleLayers::PlayerLayer() && !_client->IsMasterClient()) return;

    for (const Boost& boost : _tankEffect)
        if (boost.type != VehicleEffect::ParameterType::None)
            unit.Part<UnitEffects>().ApplyEffect(VehicleEffect(0, boost.type, VehicleEffect::ModifierType::Product,
                                                               boost.factor, boost.duration, 0, _bonusType, boost.icon,
                                                               -1));
    // Noted before the request goes out, so that even an immediate answer finds it among the
    // awaited ones.
    if (unit.IsMain()) BonusDispatcher::AwaitGrant(*this);
    Dispatcher::Send(EventId::TryingTakeItem, EventInfo_II(Id(), unit.PlayerId()), Dispatcher::EventTargetType::ToAll);
}

void BonusItem::RemoveFromRoom() {
    // Hidden first, so that it cannot be touched again here before the destruction takes effect.
    SetIsTaken(true);
    _networkObjects->DestroyObject(*_networkView);
}

void BonusItem::OnDestroyed() {
    if (!_isAccepted) return;
    const bool isOnPoint = _info.pointIndex > 0;
    if (isOnPoint) BonusPoints::UnlockPoint(_info.pointIndex);
    BonusDispatcher::UnRegisterBonusItem(*this);
    // The point and the registration are released on every client, but the count and the event are
    // left to the master, so that one loss is not counted several times.
    if (!BonusDispatcher::Instance || !_client->InRoom() || !_client->IsMasterClient()) return;
    // A map bonus of the warm-up stands on no point, and was never counted.
    if (_isMapBonus && isOnPoint) BonusDispatcher::Instance->AddToRoomCount(-1);
    Dispatcher::Send(EventId::BonusDestroyed, EventInfo_II(int(_bonusType), Id()));
}

std::vector<std::string> BonusItem::StatusLines() const {
    if (!_isAccepted || !Visible()) return {};
    return {"item: " + _templateName};
}
