#pragma once

#include "game/features/battle/bots/tree/BTNode.h"

namespace Bots {

/// A node with children, of which one runs at a time. Ticking a branch without children throws.
class Branch : public BTNode, public std::enable_shared_from_this<Branch> {
public:
    /// Appends children and returns the branch, so that a tree is written as nested calls.
    virtual std::shared_ptr<Branch> OpenBranch(std::vector<BTNodePointer> nodes);
    const std::vector<BTNodePointer>& Children() const { return children; }
    int ActiveChild() const { return activeChild; }
    /// Sends this branch, and every one below it, back to its first child.
    void ResetChildren();

protected:
    BTState TickActiveChild() const { return children.at(activeChild)->Tick(); }
    /// Goes on to the next child; after the last it goes back to the first and returns false.
    bool Advance();

    int activeChild = 0;
    std::vector<BTNodePointer> children;
};

/// Runs all of its children, one in each tick, whatever they return.
class Block : public Branch {
public:
    BTState Tick() override;
};

/// Runs its children within one tick, up to the first that continues, and resumes there.
class Root : public Block {
public:
    BTState Tick() override;

private:
    bool _isTerminated = false;
};

/// A block whose condition is tested only when it is entered.
class ConditionalBranch : public Block {
public:
    explicit ConditionalBranch(BTPredicate condition) : _fn(std::move(condition)) {}
    BTState Tick() override;

private:
    BTPredicate _fn;
    bool _tested = false;
};

/// Repeats its block for as long as the condition holds, which is tested in every tick.
class While : public Block {
public:
    explicit While(BTPredicate condition) : _fn(std::move(condition)) {}
    BTState Tick() override;

private:
    BTPredicate _fn;
};

}  // namespace Bots
