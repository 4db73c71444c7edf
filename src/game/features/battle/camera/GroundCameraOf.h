#pragma once
#include "game/features/battle/camera/BattleCamera.h"

/// What the cameras of both games do to follow a unit on the ground. `Variant` is the game's battle camera.
template <class Variant> class GroundCameraOf : public Variant {
public:
    void LaunchAwakeSequence(HumanCamera& tuning) override;
    /// The level direction in which the unit in view holds its weapon; zero while it has none.
    glm::vec3 CameraGroundForward() const;

protected:
    void SwitchToMyVehicle() override;
    void SwitchToKiller() override;
    /// The layers that block the lens besides other units.
    virtual engine::LayerMask SceneryMask() const { return engine::LayerMask::Of({"Terrain", "Default"}); }

    /// Turns the camera object to where the unit in view faces.
    void FaceLikeVehicle() const;
    /// Puts the camera's look point on that of the unit in view, and aims the lens at it.
    void TakeLookPoint() const;
    /// Moves the camera object one frame towards the shoulder of the unit in view.
    void Follow(const glm::vec3& offset, float smoothTime);
    /// Moves the lens one frame towards the place that the obstacle check has chosen.
    void MoveLens();
    /// Adds this frame's sight point of the unit in view to the recent ones, and returns their average.
    glm::vec3 SmoothSightPoint();

    /// While set, the camera object jumps to the unit.
    bool _noSmooth = false;

private:
    void TakeOverVehicle();

    std::vector<glm::vec3> _smoothLookPoint;  // oldest first
    glm::vec3 _camSmoothVelocity{0}, _camLocalPosSmoothVelocity{0};
};
