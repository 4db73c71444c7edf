#pragma once

#include "game/features/battle/bots/tree/Branches.h"

namespace Bots {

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

/// The base of a branch that runs its children in their order, for as long as they have the same result.
class OrderedBranch : public Branch {
protected:
    /// Runs the children while they return `goesOn`; any other result ends the pass.
    BTState TickWhile(BTState goesOn);
};

/// Fails with the first child that fails.
class Sequence : public OrderedBranch {
public:
    BTState Tick() override { return TickWhile(BTState::Success); }
};

/// Succeeds with the first child that succeeds.
class Selector : public OrderedBranch {
public:
    /// Only the children given here are shuffled, not those that OpenBranch adds.
    explicit Selector(bool shuffle, std::vector<BTNodePointer> nodes = {});
    BTState Tick() override { return TickWhile(BTState::Failure); }
};

}  // namespace Bots
