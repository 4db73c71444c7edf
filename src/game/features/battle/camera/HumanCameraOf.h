#pragma once
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/camera/SpectatorRotation.h"

/// What the soldier's cameras of both games do: turn as the player looks, and let him page through the living while he
/// is dead. `Ground` is the game's ground camera.
template <class Ground> class HumanCameraOf : public Ground {
public:
    /// The most degrees that the player can look up or down.
    static constexpr float VERT_MAX_ANGLE = 40;

    void LaunchAwakeSequence(HumanCamera& tuning) override;
    void TouchSpecificMotion() override { RotateCamera(1); }
    void MouseSpecificMotion() override { RotateCamera(1); }
    void TouchSpecificZoomMotion() override { CommonZoomMotion(); }
    void MouseSpecificZoomMotion() override { CommonZoomMotion(); }

protected:
    void OnLateFrame() override;
    void OnVehicleSwitch() override;
    virtual void OnMainTankAppeared();
    virtual void MyTankRespawned();
    virtual void CommonZoomMotion() = 0;
    /// Puts the camera behind the unit in view, whose shoulder it has just been moved to.
    virtual void PlaceBehindVehicle() {}
    /// Turns the view by so many degrees to the right and down.
    virtual void Turn(float yaw, float pitch) = 0;

    void RotateCamera(float zoomQualifier);
    /// Takes any angle, and gives one from -VERT_MAX_ANGLE to VERT_MAX_ANGLE.
    static float AddPitch(float pitch, float degrees);

private:
    void OnBattleSettingsApplied();
    void ForceSwitchToAnotherVehicle();
    void TimerHandler() { this->_noSmooth = false; }
    void FollowAim(const VehicleController& soldier);
    float SensForStickyAim() const;
    void HideSoldierAroundLens();

    SpectatorRotation _rotation;
    engine::Ref<VehicleController> _hiddenUnit;  // because the lens is inside him
    float _sensitivity = 0;                      // degrees for one unit of a look axis
    bool _stickyAimEnabled = false;
};
