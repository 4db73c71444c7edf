#pragma once
#include "engine/Engine.h"
#include "engine/physics/LayerMask.h"

class BattleCamera;
class VehicleController;

/// Places the battle camera's object, its crane and its lens. Each game has one.
class CameraRig {
public:
    struct Traits {
        /// The layers that block the lens besides other units, and whether triggers there do, too.
        engine::LayerMask scenery;
        bool avoidsTriggers = false;
        bool endsZoomToReload = false;
        /// Whether the camera is parked only when the own unit leaves, and not when another unit does that the player
        /// watches.
        bool parksForOwnUnitOnly = false;
    };

    CameraRig(BattleCamera& camera, const Traits& traits) : traits(traits), _camera(camera) {}
    virtual ~CameraRig() = default;

    // ---- the motion of a frame: behind the own unit, through its sight, and while the player watches another
    virtual void CommonMotion() = 0;
    virtual void CommonZoomMotion() = 0;
    virtual void FollowKillerView() = 0;
    /// Turns the view by so many degrees to the right and down.
    virtual void Turn(float yaw, float pitch) = 0;

    // ---- the field of view
    /// False if the player cannot zoom in now.
    virtual bool BeginZoom() = 0;
    virtual void EndZoom() = 0;
    /// Goes to the usual field of view at once.
    virtual void ResetFOV();
    /// The lens moves there smoothly.
    void SetTargetFOV(float degrees) { _camFOV = degrees; }

    // ---- the unit in view
    /// The own unit has appeared or respawned.
    virtual void OnMyVehicleReady() {}
    /// The unit in view begins or ends a burst of fire.
    virtual void OnBurst(bool /*isOngoing*/) {}
    /// Turns to a unit that has just come into view. The camera's object is at its shoulder already.
    virtual void PlaceBehindVehicle() {}
    /// Excludes this unit from the lens's obstacle check, and includes all others.
    void TakeOver(const VehicleController& unit);
    /// For a moment the camera jumps to the unit instead of following it smoothly.
    void JumpForAMoment();

    /// Where on the crane the lens sits while nothing is in the way.
    const glm::vec3& DefaultCameraLocalPos() const { return _defaultCameraLocalPos; }
    virtual void SetCamDefaultPosition(const glm::vec3& position) = 0;

    const Traits traits;

protected:
    static constexpr float SPHERE_CAST_RADIUS = .16f;

    /// Moves the camera object one frame towards the shoulder of the unit in view.
    void Follow(const glm::vec3& offset, float smoothTime);
    /// Moves the lens one frame towards the place that the obstacle check has chosen.
    void MoveLens(float smoothTime);
    /// Moves the lens's field of view one frame towards its target.
    void SetFOV();
    /// Adds this frame's sight point of the unit in view to the recent ones, and returns their average.
    glm::vec3 SmoothSightPoint();
    /// How far a sphere gets before it meets something that blocks cameras; none if it gets all the way.
    std::optional<float> FindObstacle(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                      float distance) const;
    /// Adds to the pitch, which may be any angle, and limits the result to `VERT_MAX_ANGLE` up and down.
    static float AddPitch(float pitch, float degrees);

    BattleCamera& _camera;
    glm::vec3 _defaultCameraLocalPos{0};  // the lens's place on the crane without obstacles
    glm::vec3 _camLocalPos{0};            // the same with them

private:
    engine::LayerMask _cameraCollisionMask;
    std::vector<glm::vec3> _smoothLookPoint;  // oldest first
    glm::vec3 _camSmoothVelocity{0}, _camLocalPosSmoothVelocity{0};
    float _camFOV = 0, _camFOVsmoothVelocity = 0;
    double _jumpsUntil = 0;
};
