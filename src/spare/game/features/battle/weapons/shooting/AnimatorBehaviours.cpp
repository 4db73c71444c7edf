#include "engine/animation/Animator.h"
#include "game/features/battle/units/SoldierController.h"

using namespace engine;

/// Ends the effect of a burst together with its state.
class FireBurstController : public StateBehaviour {
public:
    void OnStateExit(Animator& animator, const AnimatorStateInfo&) override {
        animator.SetBool("FireBurstEffect", false);
    }
};

/// For a state in which the soldier sprints with his weapon down: he neither aims nor fires in it, and fires again a
/// moment after it.
class SprintController : public StateBehaviour {
public:
    void OnStateEnter(Animator&, const AnimatorStateInfo&) override {
        if (!_soldier) _soldier = Owner().GetAbove<SoldierController>();
        _permitting.Stop();
        _soldier->SetIsAiming(false);
        _soldier->ForbidFire();
        _soldier->SetIsSprinting(true);
    }
    void OnStateUpdate(Animator&, const AnimatorStateInfo&) override { _soldier->SetIsAiming(false); }
    void OnStateExit(Animator& animator, const AnimatorStateInfo&) override {
        _soldier->SetIsSprinting(false);
        if (animator.GetBool("isPunch") || animator.GetBool("isThrow") || animator.GetBool("isReload")) return;
        _soldier->SetIsAiming(true);
        _permitting = PermitFire();
    }

private:
    static constexpr int FRAMES_TO_RAISE_WEAPON = 10;

    Routine PermitFire() {
        co_await Frames(FRAMES_TO_RAISE_WEAPON);
        _soldier->PermitFire();
    }

    Ref<SoldierController> _soldier;
    Routine _permitting;
};

COMPONENT(FireBurstController);
COMPONENT(SprintController);
