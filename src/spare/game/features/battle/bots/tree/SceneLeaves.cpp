/*
 * Carries out the leaves of a behaviour tree that act on animators, scene objects and the log.
 * They do their work in one tick and answer Success, except for the wait for an animator state,
 * which answers Continue until that state is current. Names are kept as text for messages and
 * hashed at the moment of use.
 */
#include "game/features/battle/bots/tree/SceneLeaves.h"

#include "engine/animation/Animator.h"
#include "game/common/logging/Log.h"

namespace Bots {

using enum BTState;
using engine::Animator;
using engine::NameHash;

namespace {
const char* TextOf(bool value) { return value ? "True" : "False"; }

// The hash of the given text is compared with both hashes of the state, so one name may be written
// in the long or the short form.
bool IsNamed(const auto& state, const std::string& name) {
    return state.fullHash == NameHash(name) || state.shortHash == NameHash(name);
}

bool HasState(const Animator& animator, int layer, const std::string& name) {
    const engine::ControllerPointer& controller = animator.Controller();
    // The layer is checked before it is used as an index. A missing controller or a layer out of
    // range counts as not having the state.
    if (!controller || layer < 0 || layer >= std::ssize(controller->Layers())) return false;
    return std::ranges::any_of(controller->Layers()[layer].states,
                               [&](const auto& state) { return IsNamed(state, name); });
}
}  // namespace

Trigger::Trigger(Animator& target, std::string name, bool isSet)
    : _animator(&target), _triggerName(std::move(name)), _set(isSet) {}

BTState Trigger::Tick() {
    if (_set) _animator->SetTrigger(NameHash(_triggerName));
    else _animator->ResetTrigger(NameHash(_triggerName));
    return Success;
}

SetBool::SetBool(Animator& target, std::string name, bool isOn)
    : _animator(&target), _triggerName(std::move(name)), _value(isOn) {}

BTState SetBool::Tick() {
    _animator->SetBool(NameHash(_triggerName), _value);
    return Success;
}

std::string SetBool::ToString() const { return fmt::format("SetBool : {} = {}", _triggerName, TextOf(_value)); }

WaitForAnimatorState::WaitForAnimatorState(Animator& target, std::string name, int layerIndex)
    : _animator(&target), _stateName(std::move(name)), _layer(layerIndex) {
    // The node is built even if the state is missing. Its ticks then answer Continue for as long
    // as no state of that name becomes current.
    if (!HasState(target, _layer, _stateName))
        Novaru::Core::Analysis::Log::Error("The animator does not have state: " + _stateName);
}

BTState WaitForAnimatorState::Tick() {
    // Only the state at the moment of the tick is compared, so one that is entered and left
    // between two ticks goes unnoticed.
    return IsNamed(_animator->CurrentState(_layer), _stateName) ? Success : Continue;
}

BTState SetActive::Tick() {
    _sceneObject->SetActive(_active);
    return Success;
}

std::string SetActive::ToString() const {
    return fmt::format("Set Active : {} = {}", _sceneObject->Name(), TextOf(_active));
}

BTState Log::Tick() {
    engine::LogLine(_msg);
    return Success;
}

}  // namespace Bots
