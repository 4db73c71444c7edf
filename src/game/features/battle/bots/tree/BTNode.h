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

/// The base of a node that wraps one other.
class Decorator : public BTNode, public std::enable_shared_from_this<Decorator> {
public:
    BTNodePointer Do(BTNodePointer node) {
        child = std::move(node);
        return shared_from_this();
    }

protected:
    BTNodePointer child;
};

}  // namespace Bots
