#pragma once
#include "engine/Engine.h"
#include "game/features/soldier/IIKSoldier.h"

namespace engine {
class Animator;
}
class IKController;
class YardScore;

/// Sits on the model of a soldier of the proving ground, and drives its Animator and IKController as a battle does.
/// One whom nobody steers looks ahead, and goes at the pace at which he is moved.
class YardFigure final : public engine::Component, public IIKSoldier {
public:
    /// To the right and forward.
    void SetControls(const glm::vec2& axes);
    void AimAt(const glm::vec3& point);
    /// The velocity that his gait asks for, in the world.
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
