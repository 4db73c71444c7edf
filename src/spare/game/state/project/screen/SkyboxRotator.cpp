#include "engine/Engine.h"

/// Turns its object, a sky with its clouds, slowly around the world.
class SkyboxRotator : public engine::Component {
protected:
    void OnPhysicsStep() override {
        _rotationAmount += float(engine::Clock::PHYSICS_STEP) * _rotationSpeed;
        if (_rotationAmount > 360) _rotationAmount = 0;
        Owner().SetAngles({0, _rotationAmount, 0});
    }

private:
    float _rotationSpeed = 1;  // degrees a second
    float _rotationAmount = 0;
};

COMPONENT(SkyboxRotator, _rotationSpeed, _rotationAmount);
