#pragma once
#include "game/features/battle/camera/GroundCameraOf.h"
#include "game/features/battle/camera/vantorra/BattleCameraVTA.h"

/// Vantorra's camera behind a unit on the ground.
class GroundCameraVTA : public GroundCameraOf<BattleCameraVTA> {
public:
    /// The camera object hangs this far below the unit's camera end point.
    static constexpr glm::vec3 DISPLACE_VEHICLE_ANCHOR{0, -.8f, 0};

    /// The borders of the map are triggers, and stop this game's lens too.
    GroundCameraVTA() { _avoidsTriggers = true; }
    void CommonMotion() override;
    void FollowKillerView() override;

protected:
    void OnVehicleSwitch() override;
    engine::LayerMask SceneryMask() const override;
};
