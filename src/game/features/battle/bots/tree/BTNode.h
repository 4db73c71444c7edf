#pragma once

#include "engine/Engine.h"

namespace Bots {

/// `Continue` asks for another tick in the next frame.
NAMED_ENUM(BTState, int, Failure, Success, Continue, Abort)

/// A node of a behaviour tree, whose owner ticks the root once a frame.
class BTNode {
public:
    virtual ~BTNode() = default;
    virtual BTState Tick() = 0;
    /// For debugging.
    virtual std::string ToString() const { return engine::NameOf(typeid(*this)); }
};

using BTNodePointer = std::shared_ptr<BTNode>;
using BTPredicate = std::function<bool()>;

}  // namespace Bots
