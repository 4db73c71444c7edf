/*
 * Builds single tree nodes as shared pointers, so that a tree can be written as nested calls.
 * Nodes such as decorators hand out shared pointers to themselves, which works only if they were
 * created as shared ones. The functions bear the names of the classes they make, so the classes
 * are written with Bots:: in front.
 */
#pragma once

#include "game/features/battle/bots/tree/BehaviourTree.h"
#include "game/features/battle/bots/tree/ChoosingBranches.h"
#include "game/features/battle/bots/tree/SceneLeaves.h"

/// Makes the nodes that no bot's tree uses today.
namespace Bots::BehaviourTree {

inline auto Sequence() { return std::make_shared<Bots::Sequence>(); }
inline auto Selector(bool shuffle = false) { return std::make_shared<Bots::Selector>(shuffle); }
inline auto Repeat(int count) { return std::make_shared<Bots::Repeat>(count); }
// Without weights, every child gets a weight of 1.
inline auto RandomSequence(std::vector<int> weights = {}) {
    return std::make_shared<Bots::RandomSequence>(std::move(weights));
}
inline auto RunRoutine(BTAction::RoutineFactory factory) {
    return std::make_shared<BTAction>(nullptr, std::move(factory));
}
inline auto Condition(BTPredicate condition) { return std::make_shared<Bots::Condition>(std::move(condition)); }
inline auto Terminate() { return std::make_shared<Bots::Terminate>(); }
inline auto Log(std::string message) { return std::make_shared<Bots::Log>(std::move(message)); }
inline auto SetActive(engine::SceneObject& object, bool active) {
    return std::make_shared<Bots::SetActive>(object, active);
}
// With `set` false, the node resets the trigger instead of setting it.
inline auto Trigger(engine::Animator& animator, std::string name, bool set = true) {
    return std::make_shared<Bots::Trigger>(animator, std::move(name), set);
}
inline auto SetBool(engine::Animator& animator, std::string name, bool value) {
    return std::make_shared<Bots::SetBool>(animator, std::move(name), value);
}
// The state is looked up once while the node is built, so the animator should have its controller
// by then; otherwise an error is logged.
inline auto WaitForAnimatorState(engine::Animator& animator, std::string name, int layer = 0) {
    return std::make_shared<Bots::WaitForAnimatorState>(animator, std::move(name), layer);
}

}  // namespace Bots::BehaviourTree
