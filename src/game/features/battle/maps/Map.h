#pragma once
#include "engine/Engine.h"
#include "game/common/status/IStatusSource.h"

namespace engine {
class MeshRenderer;
}

/// What the rest of a battle needs to know about its map. It also fades in the grid around the playing area, if the map
/// has one, as the player nears the edge.
class Map : public engine::Component, public IStatusSource {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<Map> Instance;

    /// Where the battle camera stands while it follows no unit. Without a map it logs a warning, and gives null.
    static engine::SceneObject* CameraInitialPlace();
    /// The objects whose materials follow the quality level; null without a map.
    static engine::SceneObject* LevelObjectsRoot() { return Instance ? Instance->_levelObjectsRoot.Get() : nullptr; }
    /// How far the battle camera sees, in metres.
    float CameraClippingDistance() const { return _cameraClippingDistance; }
    void SetActiveOutlineGrid(bool isActive);
    std::vector<std::string> StatusLines() const override;

protected:
    void OnInjected() override { Instance = this; }
    void OnWake() override;
    void OnStart() override;

private:
    void OnMainTankAppeared();
    engine::Routine FadeOutlineGrid();

    engine::OptionalRef<engine::SceneObject> _cameraInitialPlace, _levelObjectsRoot;
    engine::OptionalRef<engine::MeshRenderer> _outlineGrid;
    float _cameraClippingDistance = 1500;
    float _offset = 0;  // the squared distance from the grid's middle at which it begins to show
    engine::Routine _outOfMapGridFadingRoutine;
};
