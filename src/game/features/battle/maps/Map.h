#pragma once
#include "engine/Engine.h"

/// What the rest of a battle needs to know about its map.
class Map : public engine::Component {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<Map> Instance;

    /// Where the battle camera stands while it follows nobody. Without a map it logs a warning, and gives null.
    static engine::SceneObject* CameraInitialPlace();
    /// How far the battle camera sees, in metres.
    float CameraClippingDistance() const { return _cameraClippingDistance; }

protected:
    void OnInjected() override { Instance = this; }

private:
    engine::OptionalRef<engine::SceneObject> _cameraInitialPlace;
    float _cameraClippingDistance = 1500;
};
