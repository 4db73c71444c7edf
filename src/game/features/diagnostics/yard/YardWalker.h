#pragma once
#include "engine/input/Input.h"
#include "engine/physics/ContactListeners.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/features/soldier/Smoothing.h"

class YardCamera;
class YardFigure;
class YardScore;

/// The soldier of the proving ground. W, A, S and D move his body by the same rules as a player's in a battle.
class YardWalker final : public engine::Component, public engine::ITriggerListener {
public:
    static constexpr float SPEED = 3.8f;

    glm::vec3 AimPoint() const;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void OnFrame() override;

private:
    glm::vec2 Axes() const;
    glm::vec3 GetSmoothedVelocity();
    void ApplyGravityAndVelocity(const glm::vec3& velocity);
    void TurnToCamera();

    engine::Inject<engine::Input> _input;
    engine::Inject<engine::Physics> _physics;
    engine::Ref<engine::RigidBody> _body;
    engine::Ref<YardCamera> _camera;
    engine::Ref<YardScore> _score;
    engine::Ref<YardFigure> _model;
    SmoothVector3 _velocitySmoother{{}, .05f};
    SmoothFloatAngle _yawSmoother{0, .06f};
    glm::vec3 _targetVelocity{0};
    double _nextVelocityTargetUpdateTime = 0;
};
