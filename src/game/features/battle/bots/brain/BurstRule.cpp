/*
 * Counts shots down through alternating bursts and pauses, drawing both lengths afresh when a
 * pause runs out.
 */
#include "game/features/battle/bots/brain/BurstRule.h"

#include "engine/core/Random.h"

namespace Bots {

bool BurstRule::AllowsShot(const Sizes& sizes) {
    if (sizes.burst < 1 || sizes.pause < 1) return true;
    // Zero still belongs to the burst, so a drawn burst of 3 lets four shots pass (3 down to 0),
    // and a pause of 2 then refuses two.
    const bool isInBurst = _burstCounterLimit >= 0;
    --(isInBurst ? _burstCounterLimit : _burstPauseCounterLimit);
    if (_burstPauseCounterLimit <= 0) CalculateBurstLimitations(sizes);
    return isInBurst;
}

void BurstRule::CalculateBurstLimitations(const Sizes& sizes) {
    engine::Random& random = engine::Random::Current();
    _burstCounterLimit = sizes.burst + random.Range(-sizes.burstDeviation, sizes.burstDeviation);
    _burstPauseCounterLimit = sizes.pause + random.Range(-sizes.pauseDeviation, sizes.pauseDeviation);
}

}  // namespace Bots
