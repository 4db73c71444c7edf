#pragma once
#include "game/features/battle/camera/HumanCameraOf.h"
#include "game/features/battle/camera/vantorra/GroundCameraVTA.h"
#include "game/features/battle/camera/vantorra/HumanCameraContext.h"

class ProfileInfo;
struct BurstEvent;

/// Vantorra's camera over a soldier's shoulder: the camera object carries yaw and pitch, and a strategy places the
/// crane.
class HumanCameraVTA : public HumanCameraOf<GroundCameraVTA> {
public:
    void LaunchAwakeSequence(HumanCamera& tuning) override;
    /// Keeps the zoomed crane out of a wall on the soldier's right.
    void ZoomedObstacleAvoidance() override;

protected:
    void OnMainTankAppeared() override;
    void MyTankRespawned() override;
    void CommonZoomMotion() override;
    void Turn(float yaw, float pitch) override;
    void ResetFOV() override;

private:
    void FaceLikeMyVehicle() const;
    void MoveCraneHorizontaly();
    void ToggleCameraStrategy(IHumanCameraStrategy& strategy);
    void FireStarted(const BurstEvent& burst);
    void FireStopped(const BurstEvent& burst);
    void ZoomChanged(bool isZoomed);

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<HumanCameraMovementSettings> _humanCameraMovementSettings;

    HumanCameraIdle _idleStrategy;
    HumanCameraFire _fireStrategy;
    HumanCameraZoom _zoomStrategy;
    HumanCameraFromZoomToIdle _zoomToIdleStrategy;
    HumanCameraContext _cameraContext;
    glm::vec3 _saveCameralocalPositionBetweenZoom{0};
    bool _fireOngoing = false;
};
