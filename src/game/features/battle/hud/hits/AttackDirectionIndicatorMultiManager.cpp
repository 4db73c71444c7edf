#include "game/features/battle/hud/hits/AttackDirectionIndicatorMulti.h"
#include "game/features/battle/hud/hits/OwnHitDisplay.h"

/// Gives each hit to the first indicator that is free or shows its attacker. With none, the hit is not shown.
class AttackDirectionIndicatorMultiManager : public OwnHitDisplay {
protected:
    void OnOwnHit(const Hit& hit) override {
        if (!hit.attacker) return;
        for (const auto& indicator : _indicators)
            if (indicator->CheckAvailability(*hit.attacker))
                return indicator->Indicate(*hit.attacker, hit.wasInvulnerable ? 0 : hit.damage);
    }

private:
    std::vector<engine::Ref<AttackDirectionIndicatorMulti>> _indicators;
};

COMPONENT(AttackDirectionIndicatorMultiManager, _indicators);
