#pragma once
#include "game/features/hangar/showcase/camera/CameraLookPoints.h"

class HangarCameraController;

/// A state of the hangar's camera: `Move` runs in each frame while it is the current one.
class HangarCamState {
public:
    explicit HangarCamState(HangarCameraController& controller) : _hangarCamWrapper(controller) {}
    virtual ~HangarCamState() = default;

    /// False while it must not be left.
    virtual bool CanChangeState() const { return true; }
    virtual void Move() {}
    /// Called when it becomes the current state, also if it was that already.
    virtual void OnStateChange() {}

protected:
    HangarCameraController& _hangarCamWrapper;
};

/// Turns the item by the player's swipes, after which its speed returns to that of the idle spin.
class HangarCamIdleState final : public HangarCamState {
public:
    using HangarCamState::HangarCamState;
    void Move() override;
};

/// Used while a page covers the item: it keeps turning, but ignores swipes.
class HangarCamIdleWithoutControlState final : public HangarCamState {
public:
    using HangarCamState::HangarCamState;
    void Move() override;
};

/// The camera flies to a module's look point. Its turn, its way and its change of distance all take the same time.
class HangarCamModuleApproachingState final : public HangarCamState {
public:
    struct Limits {
        float maxDegreesDelta = 40, maxDistanceDelta = 5;  // in a second
        float minCamApproachTime = 1, maxCamApproachTime = 3, backToOrbitApproachTime = 2;
        float approximationTolerance = .01f;
    };
    using HangarCamState::HangarCamState;

    void Move() override;
    void OnStateChange() override;

    CamLookPoint camLookPoint;

private:
    /// Each is true, and moves nothing, once it has arrived.
    bool TurnWrapper(float seconds) const;
    bool MoveWrapper(float seconds) const;
    bool MoveCamera(float seconds) const;

    glm::quat _wrapperTargetRotation{1, 0, 0, 0};
    glm::vec3 _pivot{0};
    float _camTargetZ = 0;
    float _curDegreesDelta = 0, _wrapperMaxDistDelta = 0, _camMaxDistDeltaZ = 0;  // in a second
};

/// The camera rests on a module until the page changes.
class HangarCamShowingModuleState final : public HangarCamState {
public:
    using HangarCamState::HangarCamState;
};

/// The camera returns from a module to its orbit and stands upright again. Nothing interrupts it.
class HangarCamMovingBackState final : public HangarCamState {
public:
    using HangarCamState::HangarCamState;
    bool CanChangeState() const override { return _isMovedBackToOrbit && _isDefaultUpDirectionSet; }
    void Move() override;
    void OnStateChange() override;

    /// The orbit: where the wrapper stands, and the camera's depth below it.
    glm::vec3 defCamWrapperPosition{0};
    float camInitialZ = 0;

private:
    /// Each is true once it has arrived.
    bool MoveToOrbit(float seconds) const;
    bool Straighten(float seconds) const;

    float _camWrapperMaxDistanceDelta = 0, _camMaxDistanceDelta = 0, _camToDefaultUpDeltaAngles = 0;  // in a second
    bool _isMovedBackToOrbit = false, _isDefaultUpDirectionSet = false;
};
