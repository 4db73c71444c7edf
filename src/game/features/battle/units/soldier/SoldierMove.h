#pragma once

#include "game/features/battle/units/soldier/SoldierPart.h"
#include "game/features/soldier/Smoothing.h"

namespace engine {
class Physics;
}

/// Moves a soldier on his owner's client: the animation gives the velocity, the body turns to where he looks, and the
/// spine bends to his aim. A bot is only turned and animated here; its brain moves it.
class SoldierMove : public SoldierPart {
public:
    static bool IsMoving(const glm::vec2& controls);
    /// Bots and copies keep their last pose while they aim further aside than this allows.
    static bool IsWithinSpineReach(const glm::vec2& angles);
    /// The radians to the right and upwards of a direction in the body's space.
    static glm::vec2 GetAimingDirection(const glm::vec3& local);

    void MovePlayer();
    const glm::vec2& AimingAngles() const { return _aimingAngles; }
    void BendSpine(const glm::vec2& angles);

    void OnUnitCreated() override;
    void OnRespawned(bool isFirstTime) override;

protected:
    void OnLateFrame() override;

private:
    /// A value that is read anew at most 60 times a second.
    struct Sample {
        const glm::vec3& Refresh(const glm::vec3& now);
        glm::vec3 value{0};
        double nextTime = 0;
    };

    void UpdateAnimatorSprint();
    void ApplyGravityAndVelocity(const glm::vec3& velocity, const glm::vec2& controls);
    void UpdateMovementFlags(const glm::vec2& controls);
    void SetIsTryRun(bool isTryRun);
    void ShareRun(bool isOn);
    void OnTankJoinedBattle(int playerId);
    void TurnBody(const glm::vec3& point);
    void SpineRot(const glm::vec3& point);
    void UpdateAimStart();

    engine::Inject<engine::Physics> _physics;
    glm::vec3 _centerOfMass{0};
    Sample _targetVelocity, _targetBodyAimPoint;
    SmoothVector3 _velocitySmoother{{}, .05f}, _bodyAimSmoother{{}, .04f};
    SmoothFloatAngle _bodyYawSmoother{0, .06f};
    SmoothVector2 _spineAnglesSmoother{{}, .03f};
    glm::vec2 _prevAxis{0}, _aimingAngles{0};
    bool _tryRun = false;
    /// After a reload the weapon comes up for half a second before it may fire.
    bool _startAiming = false;
    float _waitinTime = 0;
};
