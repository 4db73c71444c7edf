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
    /// Runs the children while they return `goesOn`; any other result ends the pass.
    BTState TickWhile(BTState goesOn);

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

class Repeat : public Block {
public:
    explicit Repeat(int times = 1) : _count(times) {}
    BTState Tick() override;
    std::string ToString() const override { return fmt::format("Repeat Until : {} / {}", _currentCount, _count); }

private:
    int _count, _currentCount = 0;
};

/// Runs one child, drawn by weight. A child without a weight has 1.
class RandomSequence : public Block {
public:
    explicit RandomSequence(std::vector<int> weights) : _weight(std::move(weights)) { activeChild = -1; }
    std::shared_ptr<Branch> OpenBranch(std::vector<BTNodePointer> nodes) override;
    BTState Tick() override;
    std::string ToString() const override {
        return fmt::format("Random Sequence : {} / {}", activeChild, children.size());
    }

private:
    void PickNewChild();

    std::vector<int> _weight, _addedWeight;
};

/// Fails with the first child that fails.
class Sequence : public Branch {
public:
    BTState Tick() override { return TickWhile(BTState::Success); }
};

/// Succeeds with the first child that succeeds.
class Selector : public Branch {
public:
    /// Only the children given here are shuffled, not those that OpenBranch adds.
    explicit Selector(bool shuffle, std::vector<BTNodePointer> nodes = {});
    BTState Tick() override { return TickWhile(BTState::Failure); }
};

}  // namespace Bots
