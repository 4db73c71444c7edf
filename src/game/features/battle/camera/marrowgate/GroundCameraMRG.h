#pragma once
#include "game/features/battle/camera/GroundCameraOf.h"
#include "game/features/battle/camera/marrowgate/BattleCameraMRG.h"

/// Marrowgate's camera behind a unit on the ground.
class GroundCameraMRG : public GroundCameraOf<BattleCameraMRG> {
public:
    void CommonMotion() override;

protected:
    void OnVehicleSwitch() override;
    /// Turns the camera object as the unit faces, and lays the crane through the unit's camera point.
    void AlignCrane() const;
    /// Draws the lens one frame in towards the shoulder.
    void MovingCameraToShotPoint();
    /// Draws the lens in at once if something stands between it and the shoulder.
    void KeepLensInFrontOfWalls();

private:
    void StopLensAtObstacle() const;
    void KeepShoulderInFrontOfWalls() const;
    void Look();

    glm::vec3 _camToShootPointSmoothVelocity{0};
};
