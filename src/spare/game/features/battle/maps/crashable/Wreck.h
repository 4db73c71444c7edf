#pragma once
#include "engine/Engine.h"

class VehicleController;
namespace engine {
class MeshRenderer;
}

/// What remains of a destroyed vehicle. Its object is destroyed when the vehicle's player leaves the battle.
class Wreck : public engine::Component {
public:
    virtual void Init(const VehicleController& unit);

protected:
    void OnWake() override;

private:
    void OnTankLeftTheGame(int playerId);

    std::optional<int> _playerId;
};

/// Flattens a wreck step by step after it is enabled, and then hides it.
class CrashTransformVehicleSqueezer : public Wreck {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Part {
        engine::Ref<engine::SceneObject> object;
        float startHeight = 0;
        float sinkStep = 0;  // metres, with the shrinking of the parts below it
    };

    void MeasureParts();
    engine::Routine Squeeze();

    engine::Ref<engine::MeshRenderer> _body, _turret;
    engine::OptionalRef<engine::MeshRenderer> _cannon;
    float _compressPersent = 2, _delay = 2;

    std::vector<Part> _parts;
    engine::Routine _squeezing;
};

/// A wreck with a grave beside it.
class GraveYard : public Wreck {
public:
    void Init(const VehicleController& unit) override;
    void SetVisible(bool isVisible);
    engine::SceneObject& CrashedVehicle() const { return *_crashedVehicle; }
    engine::SceneObject* Turret() const { return _turret.Get(); }

private:
    engine::Ref<engine::SceneObject> _crashedVehicle, _grave;
    engine::OptionalRef<engine::SceneObject> _turret;
};
