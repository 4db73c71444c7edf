/*
 * Moves one spinner between the objects that need it and turns it in physics steps. `Show` hangs
 * the wrapper below the given object and leaves an `IndicatorLoan` there, while `Hide` takes it
 * back to the default place. If the borrowing object is destroyed or its scene unloads first, the
 * loan or `LeaveScene` calls `Hide`, so that the wrapper is not destroyed along with it.
 */
#include "game/features/loading/WaitingIndicatorBase.h"

#include "game/common/logging/Log.h"
#include "game/features/loading/NovaruSplashScreen.h"

using namespace Novaru::Core::Analysis;

/// Added to the object below which the indicator is shown. It moves the indicator back before that object is destroyed.
class IndicatorLoan : public engine::Component {
public:
    engine::Ref<WaitingIndicatorBase> lender;

protected:
    void OnDestroyed() override {
        // The lender is empty if the spinner has already been taken back.
        if (lender) lender->Hide();
    }
};

COMPONENT(IndicatorLoan);
RECORD(WaitingIndicatorBase::Parent, type, transform);
COMPONENT(WaitingIndicatorBase, _wrapper, _sprite, _circle, _circleSpeed, _parents);

void WaitingIndicatorBase::OnWake() { _scenes->onUnloading.Add(engine::On<&WaitingIndicatorBase::LeaveScene>(this)); }

void WaitingIndicatorBase::OnStart() {
    if (NovaruSplashScreen::Instance) NovaruSplashScreen::Instance->GuiCamera().SetEnabled(true);
}

engine::SceneObject* WaitingIndicatorBase::GetParent(ParentType type) const {
    auto found = std::ranges::find(_parents, type, &Parent::type);
    // A type without an entry in the list gives null, which `PutBelow` accepts.
    return found == _parents.end() ? nullptr : found->transform.Get();
}

void WaitingIndicatorBase::Show(engine::Ref<engine::SceneObject> parent, const glm::vec3& position) {
    if (!_wrapper) return Log::Error("WaitingIndicatorBase.wrapper == null!");
    if (_circle) _circle->SetPosition({});
    // Must come before the new loan is added, because it ends the previous one. The default place
    // needs no loan.
    PutBelow(parent ? parent.Get() : DefaultParent());
    if (parent) _loan = &parent->Add<IndicatorLoan>([this](IndicatorLoan& loan) { loan.lender = this; });
    // Set after the move, so the position is relative to the new parent.
    _wrapper->SetPosition(position);
    _wrapper->SetActive(true);
}

void WaitingIndicatorBase::Hide() {
    if (!_wrapper) return Log::Error("WaitingIndicatorBase.Hide(). wrapper == null!");
    PutBelow(DefaultParent());
    _wrapper->SetActive(false);
}

void WaitingIndicatorBase::PutBelow(engine::SceneObject* parent) {
    if (auto loan = std::exchange(_loan, {})) {
        // Without a lender, the loan's `OnDestroyed` does not call `Hide`, which would otherwise
        // hide a spinner that `Show` is just moving.
        loan->lender = {};
        loan->Destroy();
    }
    // With no parent the wrapper stays where it is.
    if (parent) _wrapper->SetParent(*parent, engine::Keep::Local);
}

/// Hides the indicator if a scene's object still holds it: an `IndicatorLoan` on an object that was never shown does
/// not get `OnDestroyed`.
void WaitingIndicatorBase::LeaveScene() {
    if (_wrapper && _wrapper->Top().Parent() != &_scenes->Survivors()) Hide();
}

void WaitingIndicatorBase::OnPhysicsStep() {
    if (!IsShowed() || !_circle) return;
    // At the default -1.5 degrees a step, a full turn takes 240 steps. A turn of 0 leaves the
    // angles untouched.
    if (float degrees = Turn()) _circle->SetAngles({0, 0, _circle->Angles().z + degrees});
}
