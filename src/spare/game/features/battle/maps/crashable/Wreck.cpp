/*
 * Handles what is left of a destroyed unit. A wreck remembers its player's id and goes when that
 * player leaves. The squeezer flattens body, turret and cannon in timed steps while enabled, and
 * the graveyard shows or hides a wreck together with its grave.
 */
#include "game/features/battle/maps/crashable/Wreck.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(Wreck);
COMPONENT(CrashTransformVehicleSqueezer, _body, _turret, _cannon, _compressPersent, _delay);
COMPONENT(GraveYard, _crashedVehicle, _grave, _turret);

namespace {
constexpr float PER_CENT = .01f, FLATTEST = .1f;
constexpr double SQUEEZE_INTERVAL = .1;
constexpr int WRECK_DRAW_ORDER = 3002;
}  // namespace

void Wreck::Init(const VehicleController& unit) { _playerId = unit.PlayerId(); }

void Wreck::OnWake() { Dispatcher::Subscribe(EventId::TankLeftTheGame, On<&Wreck::OnTankLeftTheGame>(this)); }

void Wreck::OnTankLeftTheGame(int playerId) {
    if (playerId == _playerId) Owner().Destroy();
}

// ---- squeezing

void CrashTransformVehicleSqueezer::OnEnabled() {
    // Measured once, before any squeezing, so the recorded heights are the untouched ones that
    // OnDisabled restores.
    if (_parts.empty()) MeasureParts();
    _squeezing = Squeeze();
}

void CrashTransformVehicleSqueezer::OnDisabled() {
    // Stopped first, so that no further step works against the restored heights and scales.
    _squeezing.Stop();
    for (const Part& part : _parts) {
        if (!part.object) continue;
        part.object->SetPosition({part.object->Position().x, part.startHeight, part.object->Position().z});
        part.object->SetScale(glm::vec3(1));
    }
}

void CrashTransformVehicleSqueezer::MeasureParts() {
    float compressed = 0;
    // The order counts, from the bottom up, because the loss of height adds up. At 10 per cent, a
    // body 2 high loses 0.2 and sinks 0.1 a step; a turret 1 high brings the sum to 0.3 and sinks
    // 0.15.
    for (MeshRenderer* renderer : {_body.Get(), _turret.Get(), _cannon.Get()}) {
        if (!renderer) continue;
        compressed += renderer->WorldExtent().Size().y * _compressPersent * PER_CENT;
        _parts.push_back({&renderer->Owner(), renderer->Owner().Position().y, compressed / 2});
    }
}

Routine CrashTransformVehicleSqueezer::Squeeze() {
    co_await Seconds(_delay);
    // The body sets the end for all parts, so it must exist, while turret and cannon may be
    // missing. At 20 per cent its scale goes from 1 to about 0 in five steps, one each 0.1
    // seconds.
    while (_body->Owner().Scale().y > FLATTEST) {
        for (const Part& part : _parts) {
            part.object->SetScale(part.object->Scale() - glm::vec3(0, _compressPersent * PER_CENT, 0));
            part.object->SetPosition(part.object->Position() - glm::vec3(0, part.sinkStep, 0));
        }
        co_await Seconds(SQUEEZE_INTERVAL);
    }
    for (const Part& part : _parts) part.object->SetActive(false);
}

// ---- the grave

void GraveYard::Init(const VehicleController& unit) {
    for (MeshRenderer* renderer : _crashedVehicle->GetAllBelow<MeshRenderer>(Inactive::Too))
        if (const MaterialPointer& material = renderer->MaterialInstance()) material->SetDrawOrder(WRECK_DRAW_ORDER);
    // Stores the player id, without which the wreck would not know whose leaving removes it.
    Wreck::Init(unit);
}

void GraveYard::SetVisible(bool isVisible) {
    _crashedVehicle->SetActive(isVisible);
    _grave->SetActive(isVisible);
}
