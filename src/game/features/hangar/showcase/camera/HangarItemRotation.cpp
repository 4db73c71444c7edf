/*
 * Keeps hold of the object that the showcase turns, and rotates it about the vertical axis when
 * Rotate() is called. Broker messages choose that object: the ones about units store an id, which
 * Select() looks up in HangarVehiclesHolder, while the page "DecalShop" puts this component's own
 * object in its place. The id outlives that page, so the unit's model can be found again
 * afterwards.
 */
#include "game/features/hangar/showcase/camera/HangarItemRotation.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"

using namespace engine;
using namespace Novaru::Global::Messages;

COMPONENT(HangarItemRotation);

void HangarItemRotation::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&HangarItemRotation::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<UnitSelectedMessage>().Subscribe(On<&HangarItemRotation::OnUnitSelected>(this));
    _messageBrokerGlobal->Receive<HangarUnitGeometryLoadedMessage>().Subscribe(
        On<&HangarItemRotation::OnUnitShown>(this));
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&HangarItemRotation::OnPageChanged>(this));
}

void HangarItemRotation::Rotate(float speed) {
    if (!_init || !_selectItem || speed == 0) return;
    // At a speed of 90 and a frame of 0.02 s the angle is -1.8 degrees; the minus sign gives the
    // direction that the header promises.
    const glm::quat turn = AngleAxis(-speed * float(Time().delta), {0, 1, 0});
    // With the turn on the left it applies in world axes, so a tilted item still spins about the
    // vertical. Normalizing keeps rounding errors from building up over many frames.
    _selectItem->SetWorldRotation(glm::normalize(turn * _selectItem->WorldRotation()));
}

void HangarItemRotation::OnHangarStarted() {
    const auto& holder = HangarVehiclesHolder::Instance;
    // If no model stands below the holder yet, an id from an earlier message stays in force.
    if (const auto* shown = holder ? holder->Owner().GetBelow<HangarVehicle>() : nullptr)
        _selectVehicleId = shown->IdFromObjectName();
    Select();
    _init = true;
}

void HangarItemRotation::OnUnitSelected(const UnitSelectedMessage& message) {
    _selectVehicleId = message.UnitId;
    Select();
}

/// A unit also comes onto the stand without being selected: when the answer to its purchase arrives late.
void HangarItemRotation::OnUnitShown(const HangarUnitGeometryLoadedMessage& message) {
    _selectVehicleId = message.HangarUnitId;
    // While the item is this component's own object, only the id is remembered; OnPageChanged()
    // selects the model once another page opens.
    if (_selectItem.Get() != &Owner()) Select();
}

void HangarItemRotation::OnPageChanged(const PageChangedMessage& message) {
    if (!_init) return;
    if (message.ActivePageName == "DecalShop") _selectItem = &Owner();
    else Select();
}

void HangarItemRotation::Select() {
    if (!HangarVehiclesHolder::Instance) return LogError("[HangarItemRotation] HangarVehiclesHolder.Instance is null!");
    // Zero means that no unit is known yet, which is no error. Here, as with an id that isn't
    // found, the previous item stays selected.
    if (_selectVehicleId == 0) return;
    const HangarVehicle* vehicle = HangarVehiclesHolder::Instance->GetByIdOrDefault(_selectVehicleId);
    if (vehicle) _selectItem = &vehicle->Owner();
    else LogError("[HangarItemRotation] Vehicle with id {0} not found!", _selectVehicleId);
}
