#include "game/features/battle/bots/tree/Branches.h"

namespace Bots {

using enum BTState;

std::shared_ptr<Branch> Branch::OpenBranch(std::vector<BTNodePointer> nodes) {
    std::ranges::move(nodes, std::back_inserter(children));
    return shared_from_this();
}

void Branch::ResetChildren() {
    activeChild = 0;
    for (const BTNodePointer& child : children)
        if (auto* branch = dynamic_cast<Branch*>(child.get())) branch->ResetChildren();
}

bool Branch::Advance() {
    activeChild = (activeChild + 1) % int(children.size());
    return activeChild != 0;
}

BTState Block::Tick() { return TickActiveChild() == Continue || Advance() ? Continue : Success; }

BTState Root::Tick() {
    if (_isTerminated) return Abort;
    do {
        const BTState result = TickActiveChild();
        _isTerminated = result == Abort;
        if (result == Continue || _isTerminated) return result;
    } while (Advance());
    return Success;
}

BTState ConditionalBranch::Tick() {
    if (!_tested && !_fn()) return Failure;
    const BTState result = Block::Tick();
    _tested = result == Continue;
    return result;
}

BTState While::Tick() {
    if (!_fn()) {
        ResetChildren();
        return Failure;
    }
    Block::Tick();
    return Continue;
}

}  // namespace Bots
