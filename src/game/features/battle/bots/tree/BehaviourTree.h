#pragma once

#include "game/features/battle/bots/tree/Branches.h"
#include "game/features/battle/bots/tree/Leaves.h"

/// Makes the nodes of a tree: `Root()->OpenBranch({If(isHurt)->OpenBranch({Call(flee), Wait(1)})})`.
namespace Bots::BehaviourTree {

inline auto Root() { return std::make_shared<Bots::Root>(); }
inline auto Sequence() { return std::make_shared<Bots::Sequence>(); }
inline auto Selector(bool shuffle = false) { return std::make_shared<Bots::Selector>(shuffle); }
inline auto If(BTPredicate condition) { return std::make_shared<ConditionalBranch>(std::move(condition)); }
inline auto While(BTPredicate condition) { return std::make_shared<Bots::While>(std::move(condition)); }
inline auto Repeat(int count) { return std::make_shared<Bots::Repeat>(count); }
inline auto RandomSequence(std::vector<int> weights = {}) {
    return std::make_shared<Bots::RandomSequence>(std::move(weights));
}

inline auto Call(std::function<void()> call) { return std::make_shared<BTAction>(std::move(call), nullptr); }
inline auto RunRoutine(BTAction::RoutineFactory factory) {
    return std::make_shared<BTAction>(nullptr, std::move(factory));
}
inline auto Condition(BTPredicate condition) { return std::make_shared<Bots::Condition>(std::move(condition)); }
inline auto Wait(float seconds) { return std::make_shared<Bots::Wait>(seconds); }
inline auto Terminate() { return std::make_shared<Bots::Terminate>(); }
inline auto Log(std::string message) { return std::make_shared<Bots::Log>(std::move(message)); }
inline auto SetActive(engine::SceneObject& object, bool active) {
    return std::make_shared<Bots::SetActive>(object, active);
}

inline auto Trigger(engine::Animator& animator, std::string name, bool set = true) {
    return std::make_shared<Bots::Trigger>(animator, std::move(name), set);
}
inline auto SetBool(engine::Animator& animator, std::string name, bool value) {
    return std::make_shared<Bots::SetBool>(animator, std::move(name), value);
}
inline auto WaitForAnimatorState(engine::Animator& animator, std::string name, int layer = 0) {
    return std::make_shared<Bots::WaitForAnimatorState>(animator, std::move(name), layer);
}

}  // namespace Bots::BehaviourTree
