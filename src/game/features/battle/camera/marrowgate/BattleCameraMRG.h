#pragma once
#include "game/features/battle/camera/CameraRig.h"

/// Marrowgate's camera: its object carries the yaw, the crane the pitch, and the lens slides along the crane. The zoom
/// hides the unit.
class BattleCameraMRG : public CameraRig {
public:
    explicit BattleCameraMRG(BattleCamera& camera);

    void CommonMotion() override;
    void CommonZoomMotion() override;
    void FollowKillerView() override;
    void Turn(float yaw, float pitch) override;
    bool BeginZoom() override;
    void EndZoom() override;
    void PlaceBehindVehicle() override;
    void SetCamDefaultPosition(const glm::vec3& position) override;

private:
    void Look();
    void KeepShoulderInFrontOfWalls() const;
    /// Chooses the lens's place: the default one, or in front of what stands between it and the shoulder.
    void CheckObstacles();
    void StopLensAtObstacle() const;
    /// Moves the lens one frame, and in early for a wall that will soon come behind him.
    void MoveLensWithForesight();
    float ForeseenRoom(float turnSpeed) const;
    /// Draws the lens in at once if something stands between it and the shoulder.
    void KeepLensInFrontOfWalls();
    /// Draws the lens one frame in towards the shoulder.
    void MovingCameraToShotPoint();

    glm::vec3 _camToShootPointSmoothVelocity{0};
    float _turnSpeed = 0;  // the view's since the last frame, in degrees a second
};

using GroundCameraMRG = BattleCameraMRG;
using HumanCameraMRG = BattleCameraMRG;
