#pragma once

#include "game/features/battle/units/soldier/SoldierPart.h"

namespace engine {
class Animator;
}

/// Sets the parameters of the animator on the soldier's model. Turns in place, stops and flinches are animated in
/// Vantorra only.
class SoldierAnimator : public SoldierPart {
public:
    /// The metres a second of the walk and run clips, and the seconds of the reload clip.
    static constexpr float AVERAGE_SPEED = 1.831f, AVERAGE_RUN_SPEED = 3.243f, AVERAGE_RELOAD_TIME = 2.167f;
    static constexpr float RUN_SPEED_FACTOR = 1.5f;

    engine::Animator& Engine() const { return *_animator; }

    /// How much faster than their own pace the clips of walking and throwing are played.
    float SpeedFactor() const;
    void SetThrow(bool isOn);
    void SetRun(bool isOn);
    void SetReload(bool isOn);
    void SetIsGrenade(bool isOn);
    void SetFire(bool isOn);
    void SetSprint(bool isOn);
    void SetAiming(bool isOn);
    void SetPunch(bool isOn);
    void SetDeath(bool isOn);
    bool IsDead() const;
    void SetAimingAngles(float x, float y);
    void SetControls(const glm::vec2& axes);
    void SetStopDirection(const glm::vec2& direction);
    void SetGrenadeHit();
    void SetLandmineHit();
    void SetFireBurstEffect(bool isOn);
    void SetRunFactor(float speed);
    /// Starts a turn in place towards a point of the world.
    void StandBodyRot(const glm::vec3& point);
    void ClearFlagsAnimator();
    void OnForceResp();

    /// The remote call that scales the clips to his speed and reload time.
    void UpdateAnimatorParams(int playerId, float speed, float reloadTime);
    /// The remote call by which a player's soldier starts and stops running on every client.
    void Run(int /*playerId*/, bool isOn) { SetRun(isOn); }

    void OnUnitCreated() override;
    void OnSpeedChanged() override;

    /// A quarter turn or an about-turn is being played.
    bool turn = false, turnAround = false;

protected:
    void OnWake() override;

private:
    void SetSpeedFactors(float speed);
    void ClearTurnFlags();

    engine::Ref<engine::Animator> _animator;
    bool _hasSpeedChanged = false;
};
