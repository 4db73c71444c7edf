#pragma once
#include "engine/graphics/Camera.h"
#include "engine/physics/LayerMask.h"
#include "game/features/battle/camera/CameraState.h"
#include "game/features/battle/camera/InputControllerType.h"

class HumanCamera;
class VehicleController;
struct KillEvent;

/// The third-person camera of a battle: its states, the unit that it follows, and the player's look input.
/// Its own object sits at that unit's shoulder, and carries the crane, which carries the lens.
/// Each game has a variant of it; `HumanCamera` starts the right one.
class BattleCamera : public engine::Component {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<BattleCamera> Instance;

    /// The lens: the scene's main camera, and its object.
    engine::Camera& Cam() const { return *_cam; }
    engine::SceneObject& CamTransform() const { return _cam->Owner(); }
    engine::SceneObject& Crane() const { return *_crane; }
    VehicleController* VehicleInView() const { return _vehicleInView.Get(); }
    bool IsZoomed() const { return _currentState == &_zoomedState; }
    bool IsMouseControlled() const { return _isMouseControlled; }
    float DefaultCamFOV() const;
    float ZoomedCamFOV() const;
    float TurretIndicationZoomSqrDist() const;
    const glm::vec3& DefaultCameraLocalPos() const { return _defaultCameraLocalPos; }

    /// Sets the camera up with the scene's tuning values.
    virtual void LaunchAwakeSequence(HumanCamera& tuning);
    virtual void ZoomIn() = 0;
    virtual void ZoomOut() = 0;
    void ChangeZoomState() { IsZoomed() ? ZoomOut() : ZoomIn(); }
    /// The own weapon begins to reload.
    virtual void ReloadZoomOut() = 0;
    /// Goes back to the map's start place.
    virtual void ReturnToStart() = 0;
    /// Where on the crane the lens sits while nothing is in the way.
    virtual void SetCamDefaultPosition(float x, float y, float z) = 0;
    void SetVehicleVisible() const { ShowVehicle(true); }
    void SetVehicleInvisible() const { ShowVehicle(false); }
    /// Marks the row of the unit in view in the score table.
    void MoveEyeInStatTable() const;
    void SetLayerCulling() const;

    // ---- the look input of this frame
    const InputControllerType& CurrentInputController() const { return *_currentInputController; }
    float CameraXAxis() const;
    float CameraYAxis() const;

    // ---- the steps of a frame, which the states and input controllers call
    virtual void CommonMotion() = 0;
    virtual void TouchSpecificMotion() = 0;
    virtual void TouchSpecificZoomMotion() = 0;
    virtual void MouseSpecificMotion() = 0;
    virtual void MouseSpecificZoomMotion() = 0;
    virtual void FollowKillerView() {}
    virtual void ZoomedObstacleAvoidance() {}
    void CheckJoystickZoomBtn();

protected:
    static constexpr float SPHERE_CAST_RADIUS = .16f;

    void OnStart() override { GoToInitialPlace(); }
    void OnLateFrame() override;

    /// Places the camera on a unit that has just come into view.
    virtual void OnVehicleSwitch() = 0;
    virtual void OnVehicleLeft(int playerId) = 0;
    virtual void SwitchToMyVehicle();
    virtual void SwitchToKiller();
    virtual void OnBattleEnd();
    virtual void ResetFOV();
    /// The victim's player id, then the killer's.
    void OnVehicleKilled(const KillEvent& kill);

    /// The off state is final.
    void SetState(CameraState& state);
    bool IsInState(const CameraState& state) const { return _currentState == &state; }
    bool IsInView(int playerId) const;
    void AnnounceZoom(bool isZoomed) const;
    void GoToInitialPlace() const;
    /// Moves the lens's field of view one frame towards `_camFOV`.
    void SetFOV();
    /// How far a sphere gets before it meets something that blocks cameras; none if it gets all the way.
    std::optional<float> FindObstacle(const glm::vec3& origin, float radius, const glm::vec3& direction,
                                      float distance) const;
    /// Whether a dead player may watch this unit: it lives, and in team mode it is of his team.
    bool IsWatchable(const VehicleController& unit) const;

    engine::Ref<HumanCamera> _tuning;
    engine::Ref<VehicleController> _myVehicle, _vehicleInView;
    engine::LayerMask _cameraCollisionMask;
    bool _avoidsTriggers = false;
    float _camFOV = 0;                    // the field of view that the lens is heading for
    glm::vec3 _defaultCameraLocalPos{0};  // the lens's place on the crane without obstacles
    glm::vec3 _camLocalPos{0};            // the same with them

    StartState _startState{*this};
    RegularState _regularState{*this};
    ZoomedState _zoomedState{*this};
    KillerShowState _killerShowState{*this};
    OffState _offState{*this};

private:
    void SetControllerStates();
    void Subscribe();
    void TakeMyVehicle();
    void AddMapParticles() const;
    void InputSourceUpdateHandler() const;
    void ShowVehicle(bool isVisible) const;
    VehicleController* FindWatchableUnit() const;

    engine::Ref<engine::Camera> _cam;
    engine::Ref<engine::SceneObject> _crane;
    engine::Ref<VehicleController> _killer;
    CameraState* _currentState = &_startState;
    float _camFOVsmoothVelocity = 0;

    TouchInputController _touchInputControllerState{*this};
    MouseInputController _mouseInputControllerState{*this};
    JoystickInputController _joystickInputControllerState{*this};
    const InputControllerType* _currentInputController = &_touchInputControllerState;
    bool _isMouseControlled = false, _joystickConnected = false;
};
