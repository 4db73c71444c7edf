/*
 * Decides which child of a behaviour tree branch is ticked next. Ordered branches move on while a
 * child gives one chosen result, Repeat counts the finished passes of its block, and
 * RandomSequence draws a child by weight. The progress is kept in the node between ticks, so a
 * child that answers Continue stays the active one.
 */
#include "game/features/battle/bots/tree/ChoosingBranches.h"

namespace Bots {

using enum BTState;

BTState OrderedBranch::TickWhile(BTState goesOn) {
    const BTState result = TickActiveChild();
    if (result < Failure || result > Abort) throw std::logic_error("This should never happen, but clearly it has.");
    if (result == goesOn) return Advance() ? Continue : result;
    if (result != Continue) activeChild = 0;
    return result;
}

BTState Repeat::Tick() {
    if (_currentCount >= _count) return Success;
    // Any result but Continue counts as a finished pass. With a _count of 2, the first pass raises
    // the counter to 1 and answers Continue; the second brings it to 2, resets it and answers
    // Success.
    if (Block::Tick() == Continue || ++_currentCount < _count) return Continue;
    _currentCount = 0;
    return Success;
}

std::shared_ptr<Branch> RandomSequence::OpenBranch(std::vector<BTNodePointer> nodes) {
    auto self = Block::OpenBranch(std::move(nodes));
    _addedWeight.clear();
    int sum = 0;
    for (std::size_t index = 0; index < children.size(); ++index)
        _addedWeight.push_back(sum += index < _weight.size() ? _weight[index] : 1);
    return self;
}

BTState RandomSequence::Tick() {
    if (activeChild == -1) PickNewChild();
    const BTState result = TickActiveChild();
    if (result != Continue) PickNewChild();
    return result;
}

/// If all weights are 0, the first child runs.
void RandomSequence::PickNewChild() {
    const int draw = engine::Random::Current().Range(0, _addedWeight.empty() ? 0 : _addedWeight.back());
    // Weights 2, 1, 3 give the sums 2, 3, 6. A draw of 2 picks index 1, as 3 is the first sum
    // above it. A later child of weight 0 repeats the sum before it and is never picked.
    const auto picked = std::ranges::find_if(_addedWeight, [&](int sum) { return sum > draw; });
    activeChild = picked == _addedWeight.end() ? 0 : int(picked - _addedWeight.begin());
}

Selector::Selector(bool shuffle, std::vector<BTNodePointer> nodes) {
    children = std::move(nodes);
    if (shuffle) engine::Random::Current().Shuffle(children);
}

}  // namespace Bots
