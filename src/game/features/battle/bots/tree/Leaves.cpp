#include "game/features/battle/bots/tree/Leaves.h"

namespace Bots {

using enum BTState;

BTState BTAction::Tick() {
    if (_fn) {
        _fn();
        return Success;
    }
    if (!_routine) _routine = _routineFactory();
    const BTState result = _routine().value_or(Success);
    if (result != Continue) _routine = nullptr;
    return result;
}

BTState Wait::Tick() {
    if (_future < 0) _future = engine::Time().scaled + _seconds;
    if (_future > engine::Time().scaled) return Continue;
    _future = -1;
    return Success;
}

std::string Wait::ToString() const {
    return fmt::format("Wait : {} / {}", float(_future - engine::Time().scaled), _seconds);
}

}  // namespace Bots
