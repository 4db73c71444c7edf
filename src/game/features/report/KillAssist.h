#pragma once
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"

/// The damage that one unit has taken from each attacker, from which assists are credited.
class KillAssist {
public:
    void RegisterDamage(int attackerId, int damage) {
        int& total = _killersDamage[attackerId];
        total = engine::ToInt(double(total) + damage);
    }
    void ClearDamage() { _killersDamage.clear(); }
    const engine::OrderedMap<int, int>& KillersDamage() const { return _killersDamage; }

private:
    engine::OrderedMap<int, int> _killersDamage;
};
