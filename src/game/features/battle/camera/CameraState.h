#pragma once

class BattleCamera;

/// What the battle camera does in each frame while it is in this state.
class CameraState {
public:
    explicit CameraState(BattleCamera& camera) : _camera(camera) {}
    virtual ~CameraState() = default;

    virtual void CameraMotion() {}
    /// The camera has just entered this state.
    virtual void OnStateChanged() {}

protected:
    BattleCamera& _camera;
};

/// Stands at the map's start place.
class StartState final : public CameraState {
public:
    using CameraState::CameraState;
};

/// Follows the own unit, and turns as the player looks.
class RegularState final : public CameraState {
public:
    using CameraState::CameraState;
    void CameraMotion() override;
    void OnStateChanged() override;
};

/// Looks through the sight.
class ZoomedState final : public CameraState {
public:
    using CameraState::CameraState;
    void CameraMotion() override;
};

/// Follows another unit while the player is dead.
class KillerShowState final : public CameraState {
public:
    using CameraState::CameraState;
    void CameraMotion() override;
};

/// Stands still for good: the battle is over.
class OffState final : public CameraState {
public:
    using CameraState::CameraState;
};
