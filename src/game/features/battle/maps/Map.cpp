#include "game/features/battle/maps/Map.h"

COMPONENT(Map, _cameraInitialPlace, _cameraClippingDistance);

engine::SceneObject* Map::CameraInitialPlace() {
    if (Instance) return Instance->_cameraInitialPlace ? Instance->_cameraInitialPlace.Get() : &Instance->Owner();
    engine::LogWarning("camera initial position did not set");
    return nullptr;
}
