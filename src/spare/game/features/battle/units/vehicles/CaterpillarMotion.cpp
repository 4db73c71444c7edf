#include "engine/graphics/MeshRenderer.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

/// Runs the tracks and wheels of a tracked vehicle as it drives and turns.
class CaterpillarMotion : public Component {
protected:
    void OnWake() override;
    void OnFrame() override;

private:
    static MaterialPointer CacheMaterial(SceneObject* track);
    void MoveSide(Material* track, const SceneObject* wheels, float speed) const;

    OptionalRef<VehicleController> _vehicleController;
    OptionalRef<SceneObject> _caterpillarLeft, _caterpillarRight;
    OptionalRef<SceneObject> _wheelsLeft, _wheelsRight;  // their children are the wheels
    bool _perpendicular = false;                         // the track's texture runs along U instead of V
    float _trackSpinSpeed = .4f, _turningGain = 4, _wheelSpinSpeed = 80;

    MaterialPointer _leftMaterial, _rightMaterial;
};

COMPONENT(CaterpillarMotion, _vehicleController, _caterpillarLeft, _caterpillarRight, _wheelsLeft, _wheelsRight,
          _perpendicular, _trackSpinSpeed, _turningGain, _wheelSpinSpeed);

namespace {
constexpr float IDLE_SPEED = .4f;
}

void CaterpillarMotion::OnWake() {
    if (!_vehicleController) _vehicleController = Owner().Get<VehicleController>();
    _leftMaterial = CacheMaterial(_caterpillarLeft.Get());
    _rightMaterial = CacheMaterial(_caterpillarRight.Get());
}

/// Gives the track a material of its own, so that it can scroll alone.
MaterialPointer CaterpillarMotion::CacheMaterial(SceneObject* track) {
    auto* renderer = track ? track->Get<MeshRenderer>() : nullptr;
    if (!renderer || !renderer->Material()) return nullptr;
    renderer->SetMaterial(renderer->Material()->Copy());
    return renderer->Material();
}

/// On the spot the tracks run against each other; on the move only the outer one speeds up.
void CaterpillarMotion::OnFrame() {
    const float speed = _vehicleController->LocalVelocity().z;
    const float turn = _vehicleController->LocalAngularVelocity().y * _turningGain;
    const bool isIdle = std::abs(speed) < IDLE_SPEED;
    MoveSide(_leftMaterial.get(), _wheelsLeft.Get(), isIdle ? turn : speed + std::max(turn, 0.f));
    MoveSide(_rightMaterial.get(), _wheelsRight.Get(), isIdle ? -turn : speed - std::min(turn, 0.f));
}

void CaterpillarMotion::MoveSide(Material* track, const SceneObject* wheels, float speed) const {
    const float way = speed * float(Time().delta);
    if (way == 0) return;
    const std::string offset = _perpendicular ? "_MainTexOffsetU" : "_MainTexOffsetV";
    if (track) track->SetNumber(offset, track->Number(offset) + way * _trackSpinSpeed);
    if (!wheels) return;
    for (SceneObject* wheel : wheels->Children())
        wheel->SetRotation(glm::normalize(wheel->Rotation() * AngleAxis(way * _wheelSpinSpeed, {1, 0, 0})));
}
