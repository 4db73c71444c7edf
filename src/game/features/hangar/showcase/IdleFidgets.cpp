#include "engine/animation/Animator.h"

/// Sits beside the Animator of the hangar's soldier. Every few seconds it has him look round, shift his weight or check
/// his weapon, but never do the same twice in a row.
class IdleFidgets : public engine::Component {
protected:
    void OnEnabled() override { Fidget(); }

private:
    engine::Routine Fidget();

    engine::Inject<engine::Random> _random;
    float _shortestPause = 6, _longestPause = 12;
};

COMPONENT(IdleFidgets, _shortestPause, _longestPause);

engine::Routine IdleFidgets::Fidget() {
    static constexpr std::array<engine::NameHash, 3> TRIGGERS{"LookRound", "ShiftWeight", "CheckWeapon"};
    constexpr int COUNT = TRIGGERS.size();
    for (int next = _random->Range(0, COUNT);; next = (next + _random->Range(1, COUNT)) % COUNT) {
        co_await engine::Seconds(_random->Range(_shortestPause, _longestPause));
        Owner().Get<engine::Animator>()->SetTrigger(TRIGGERS[next]);
    }
}
