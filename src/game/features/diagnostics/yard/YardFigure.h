#pragma once
#include "engine/Engine.h"
#include "game/features/soldier/IIKSoldier.h"

namespace engine {
class Animator;
}
class IKController;
class YardScore;

/// Drives the Animator and IKController of a soldier on the proving ground, as a battle does. Without controls, a
/// soldier looks ahead and walks at the speed at which his object moves.
class YardFigure final : public engine::Component, public IIKSoldier {
public:
    /// `axes` is the wanted movement to the right and forward.
    void SetControls(const glm::vec2& axes);
    void AimAt(const glm::vec3& point);
    /// The velocity of the walking animation, in world space.
    glm::vec3 RootVelocity() const;

    glm::vec3 CamSightPoint() const override;
    bool IsAiming() const override { return true; }
    WeaponKit* HeldWeaponKit() const override { return _weapon.Get(); }
    void StepSound() override;

protected:
    void OnWake() override;

private:
    glm::vec3 WeaponPosition() const;

    engine::Ref<WeaponKit> _weapon;
    engine::OptionalRef<YardScore> _score;  // counts his steps

    engine::Ref<engine::Animator> _animator;
    engine::Ref<IKController> _ikController;
    std::optional<glm::vec3> _aimPoint;
};
