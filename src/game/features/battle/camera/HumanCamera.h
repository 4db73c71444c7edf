#pragma once
#include "engine/Engine.h"
#include "engine/physics/Collider.h"

/// The scene's tuning values for the battle camera. On waking it starts the current game's variant of that camera, and
/// disables the other.
class HumanCamera : public engine::Component {
public:
    /// Beyond this distance the lens leaves out what lies on the layer.
    struct LayerCulling {
        std::string layer;
        float distance = 0;
    };

    std::vector<LayerCulling> cullingProperties;
    float treesCullDistance = 50;
    float turretIndicationZoomSqrDist = 2000;
    float defaultCamFOV = 60, zoomedCamFOV = 10;
    float zoomSensitivityQualifier = .2f, sensForStickyAim = 1;
    float obstaclesAvoidanceSmoothTime = .1f, cameraZoomInOutSmoothTime = .1f;
    /// How many recent sight points of a watched unit are averaged.
    int listCount = 10;
    /// The height in the world at which the camera looks while it follows a bot.
    float camRotateOffsetX = 3;

    engine::Ref<engine::SceneObject> crane, lookPoint;
    /// Only for Marrowgate: an object of the interface that turns with the crane.
    engine::OptionalRef<engine::SceneObject> camUITransform;
    /// Only for Vantorra.
    engine::Ref<engine::SceneObject> pointWithoutObstacles;
    engine::OptionalRef<engine::Collider> cameraCollider;

protected:
    void OnWake() override;
};
