#pragma once
#include "game/features/battle/camera/HumanCameraOf.h"
#include "game/features/battle/camera/marrowgate/GroundCameraMRG.h"

/// Marrowgate's camera over a soldier's shoulder: the camera object carries the yaw, and the crane the pitch.
class HumanCameraMRG : public HumanCameraOf<GroundCameraMRG> {
public:
    void LaunchAwakeSequence(HumanCamera& tuning) override;
    void FollowKillerView() override;

protected:
    void CommonZoomMotion() override;
    void PlaceBehindVehicle() override { AlignCrane(); }
    void Turn(float yaw, float pitch) override;
};
