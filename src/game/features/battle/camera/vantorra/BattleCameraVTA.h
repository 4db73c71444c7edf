#pragma once
#include "game/features/battle/camera/CameraRig.h"
#include "game/features/battle/camera/vantorra/HumanCameraContext.h"

class ProfileInfo;

/// Vantorra's camera: its object carries yaw and pitch, and a strategy places the crane beside the unit. Only a soldier
/// who aims or sprints can zoom.
class BattleCameraVTA : public CameraRig {
public:
    static constexpr float MIN_DISTANCE_TO_AIM = 2.5f, MAX_DISTANCE_TO_AIM = 500;

    BattleCameraVTA(BattleCamera& camera, const ProfileInfo& profile);

    void CommonMotion() override;
    void CommonZoomMotion() override;
    void FollowKillerView() override;
    void Turn(float yaw, float pitch) override;
    bool BeginZoom() override;
    void EndZoom() override;
    void ResetFOV() override;
    void OnMyVehicleReady() override;
    void OnBurst(bool isOngoing) override { _fireOngoing = isOngoing; }
    /// This game has no distance to set: the lens goes back to the crane's end.
    void SetCamDefaultPosition(const glm::vec3& position) override;
    /// What lay in the middle of the view at the last zoom-in.
    const glm::vec3& LosPoint() const { return _losPoint; }

private:
    glm::vec3 FindLosPoint() const;
    /// Chooses the lens's place: the default one, or in front of what stands between it and the unit.
    void CheckObstacles();
    void ZoomedObstacleAvoidance() const;
    void MoveCraneHorizontaly();
    void ToggleCameraStrategy(IHumanCameraStrategy& strategy);

    const ProfileInfo& _profileInfo;
    engine::Ref<HumanCameraMovementSettings> _humanCameraMovementSettings;

    HumanCameraIdle _idleStrategy;
    HumanCameraFire _fireStrategy;
    HumanCameraZoom _zoomStrategy;
    HumanCameraFromZoomToIdle _zoomToIdleStrategy;
    HumanCameraContext _cameraContext;
    glm::vec3 _losPoint{0}, _saveCameralocalPositionBetweenZoom{0};
    bool _fireOngoing = false;
};

using GroundCameraVTA = BattleCameraVTA;
using HumanCameraVTA = BattleCameraVTA;
