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

private:
    void Look();

    glm::vec3 _camToShootPointSmoothVelocity{0};
};
