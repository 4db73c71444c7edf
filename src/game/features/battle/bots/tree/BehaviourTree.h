#pragma once

#include "game/features/battle/bots/tree/Branches.h"
#include "game/features/battle/bots/tree/Leaves.h"

/// Makes the nodes of a tree: `Root()->OpenBranch({If(isHurt)->OpenBranch({Call(flee), Wait(1)})})`.
namespace Bots::BehaviourTree {

inline auto Root() { return std::make_shared<Bots::Root>(); }
inline auto If(BTPredicate condition) { return std::make_shared<ConditionalBranch>(std::move(condition)); }
inline auto While(BTPredicate condition) { return std::make_shared<Bots::While>(std::move(condition)); }
inline auto Call(std::function<void()> call) { return std::make_shared<BTAction>(std::move(call), nullptr); }
inline auto Wait(float seconds) { return std::make_shared<Bots::Wait>(seconds); }

}  // namespace Bots::BehaviourTree
