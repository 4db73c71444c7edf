#include "game/features/battle/bots/tree/Leaves.h"

#include "engine/animation/Animator.h"
#include "game/common/logging/Log.h"

namespace Bots {

using enum BTState;
using engine::Animator;
using engine::NameHash;

namespace {
const char* TextOf(bool value) { return value ? "True" : "False"; }

bool IsNamed(const auto& state, const std::string& name) {
    return state.fullHash == NameHash(name) || state.shortHash == NameHash(name);
}

bool HasState(const Animator& animator, int layer, const std::string& name) {
    const engine::ControllerPointer& controller = animator.Controller();
    if (!controller || layer < 0 || layer >= std::ssize(controller->Layers())) return false;
    return std::ranges::any_of(controller->Layers()[layer].states,
                               [&](const auto& state) { return IsNamed(state, name); });
}
}  // namespace

BTState BTAction::Tick() {
    if (fn) {
        fn();
        return Success;
    }
    if (!routine) routine = routineFactory();
    const BTState result = routine().value_or(Success);
    if (result != Continue) routine = nullptr;
    return result;
}

BTState Wait::Tick() {
    if (future < 0) future = engine::Time().scaled + seconds;
    if (future > engine::Time().scaled) return Continue;
    future = -1;
    return Success;
}

std::string Wait::ToString() const {
    return fmt::format("Wait : {} / {}", float(future - engine::Time().scaled), seconds);
}

Trigger::Trigger(Animator& target, std::string name, bool isSet)
    : animator(&target), triggerName(std::move(name)), set(isSet) {}

BTState Trigger::Tick() {
    if (set) animator->SetTrigger(NameHash(triggerName));
    else animator->ResetTrigger(NameHash(triggerName));
    return Success;
}

SetBool::SetBool(Animator& target, std::string name, bool isOn)
    : animator(&target), triggerName(std::move(name)), value(isOn) {}

BTState SetBool::Tick() {
    animator->SetBool(NameHash(triggerName), value);
    return Success;
}

std::string SetBool::ToString() const { return fmt::format("SetBool : {} = {}", triggerName, TextOf(value)); }

WaitForAnimatorState::WaitForAnimatorState(Animator& target, std::string name, int layerIndex)
    : animator(&target), stateName(std::move(name)), layer(layerIndex) {
    if (!HasState(target, layer, stateName))
        Novaru::Core::Analysis::Log::Error("The animator does not have state: " + stateName);
}

BTState WaitForAnimatorState::Tick() { return IsNamed(animator->CurrentState(layer), stateName) ? Success : Continue; }

BTState SetActive::Tick() {
    sceneObject->SetActive(active);
    return Success;
}

std::string SetActive::ToString() const {
    return fmt::format("Set Active : {} = {}", sceneObject->Name(), TextOf(active));
}

BTState Log::Tick() {
    engine::LogLine(msg);
    return Success;
}

}  // namespace Bots
