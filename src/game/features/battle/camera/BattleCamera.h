#pragma once
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "game/features/battle/camera/CameraState.h"
#include "game/features/battle/camera/InputControllerType.h"
#include "game/features/battle/camera/SpectatorRotation.h"

class CameraRig;
class ProfileInfo;
class VehicleController;
struct BurstEvent;
struct KillEvent;

/// The third-person camera of a battle: its states, the unit that it follows, and the player's look input.
/// Its own object sits at that unit's shoulder, and carries the crane, which carries the lens. The current game's
/// `CameraRig` places the three.
class BattleCamera : public engine::Component {
public:
    /// The most degrees that the player can look up or down.
    static constexpr float VERT_MAX_ANGLE = 40;
    /// For so long after the player's death the lens stays with his body. Then it shows his killer, and the score table
    /// comes in.
    static constexpr float SECONDS_WITH_BODY = .8f;
    /// Null outside a battle scene.
    static inline engine::Ref<BattleCamera> Instance;

    BattleCamera();
    ~BattleCamera() override;

    /// The lens: the scene's main camera, and its object.
    engine::Camera& Cam() const { return *_cam; }
    engine::SceneObject& CamTransform() const { return _cam->Owner(); }
    engine::SceneObject& Crane() const { return *crane; }
    /// Where on the crane the lens sits while nothing is in the way.
    const glm::vec3& DefaultCameraLocalPos() const;
    void SetCamDefaultPosition(float x, float y, float z);

    // ---- the units that it follows
    VehicleController* MyVehicle() const { return _myVehicle.Get(); }
    VehicleController* VehicleInView() const { return _vehicleInView.Get(); }
    bool IsInView(int playerId) const;
    void SetVehicleVisible() const { ShowVehicle(true); }
    void SetVehicleInvisible() const { ShowVehicle(false); }
    /// Marks the row of the unit in view in the score table.
    void MoveEyeInStatTable() const;

    // ---- its states
    bool IsZoomed() const { return _currentState == &_zoomedState; }
    void ZoomIn();
    void ZoomOut();
    void ChangeZoomState() { IsZoomed() ? ZoomOut() : ZoomIn(); }
    /// Called when the own weapon begins to reload: ends the zoom in games where a reload does so.
    void ReloadZoomOut();
    /// Goes back to the map's start place.
    void ReturnToStart();

    // ---- the look input of this frame
    bool IsMouseControlled() const { return _isMouseControlled; }
    const InputControllerType& CurrentInputController() const { return *_currentInputController; }
    float CameraXAxis() const;
    float CameraYAxis() const;

    // ---- the steps of a frame, which the states and the rig call
    CameraRig& Rig() const { return *_rig; }
    void RotateCamera(float zoomQualifier);
    void CheckJoystickZoomBtn();

    // ---- set by the scene
    /// Beyond this distance the lens leaves out what lies on the layer.
    struct LayerCulling {
        std::string layer;
        float distance = 0;
    };
    std::vector<LayerCulling> cullingProperties;
    float treesCullDistance = 50;
    float turretIndicationZoomSqrDist = 2000;
    float defaultCamFOV = 60, zoomedCamFOV = 10;
    float zoomSensitivityQualifier = .2f, sensForStickyAim = 1;
    float obstaclesAvoidanceSmoothTime = .1f, cameraZoomInOutSmoothTime = .1f;
    /// How many recent sight points of a watched unit are averaged.
    int listCount = 10;
    /// The height in the world at which the camera looks while it follows a bot.
    float camRotateOffsetX = 3;
    engine::Ref<engine::SceneObject> crane, lookPoint;
    /// Only for Marrowgate: an object of the interface that turns with the crane.
    engine::OptionalRef<engine::SceneObject> camUITransform;
    /// Only for Vantorra.
    engine::Ref<engine::SceneObject> pointWithoutObstacles;
    engine::OptionalRef<engine::Collider> cameraCollider;

protected:
    void OnWake() override;
    void OnStart() override;
    void OnLateFrame() override;

private:
    void SetControllerStates();
    void ChooseInputController();
    void Subscribe();
    void SetLayerCulling() const;
    void AddMapParticles() const;
    void GoToInitialPlace() const;

    void TakeMyVehicle();
    void MyTankRespawned();
    void SwitchToMyVehicle();
    void OnVehicleLeft(int playerId);
    void OnVehicleKilled(const KillEvent& kill);
    void LookAtBody();
    void ShowKiller();
    void SwitchToKiller();
    void TakeOverVehicle();
    void OnVehicleSwitch();
    void ForceSwitchToAnotherVehicle();
    void OnBurstStarted(const BurstEvent& burst);
    void OnBurstStopped(const BurstEvent& burst);
    void OnBattleEnd();
    /// The living units, in team mode only those of the own team.
    std::vector<VehicleController*> WatchableUnits() const;

    /// The off state is final.
    void SetState(CameraState& state);
    bool IsInState(const CameraState& state) const { return _currentState == &state; }
    void ShowVehicle(bool isVisible) const;
    void HideSoldiersAroundLens();

    void OnBattleSettingsApplied();
    void ReadStickyAim();
    void InputSourceUpdateHandler();
    void CheckSpectatorTap() const;
    void FollowAim(const VehicleController& soldier);
    float SensForStickyAim() const;

    engine::Inject<ProfileInfo> _profile;
    engine::Ref<engine::Camera> _cam;
    std::unique_ptr<CameraRig> _rig;
    engine::Ref<VehicleController> _myVehicle, _vehicleInView, _killer;
    std::vector<engine::Ref<VehicleController>> _hiddenUnits;  // because the lens is inside them
    double _killerShownAt = 0;                                 // 0 while the lens is with his body
    SpectatorRotation _rotation;

    StartState _startState{*this};
    RegularState _regularState{*this};
    ZoomedState _zoomedState{*this};
    KillerShowState _killerShowState{*this};
    OffState _offState{*this};
    CameraState* _currentState = &_startState;

    TouchInputController _touchInputControllerState{*this};
    MouseInputController _mouseInputControllerState{*this};
    JoystickInputController _joystickInputControllerState{*this};
    const InputControllerType* _currentInputController = &_touchInputControllerState;
    bool _isMouseControlled = false, _joystickConnected = false, _isMouseFiring = false;
    float _sensitivity = 0;  // degrees for one unit of a look axis
    bool _stickyAimEnabled = false;
};

/// There is no separate camera for soldiers: `BattleCamera` also holds the values that scenes tune.
using HumanCamera = BattleCamera;
