/*
 * Combines a released shot key with a repeating timer on scaled game time.
 */
#include "game/features/diagnostics/ShotKeys.h"

#include "engine/input/Input.h"

bool ShotKeys::IsShotDue(Keys keys, bool& usesTimer, float timerSeconds) {
    const engine::Input& input = engine::Input::Current();
    const double now = engine::Time().scaled;
    if (input.WentUp(keys.timer)) {
        usesTimer = !usesTimer;
        _shootTime = now + timerSeconds;
    }
    const bool isTime = usesTimer && _shootTime < now;
    // The next shot counts from now, so a late frame delays later shots instead of bunching them.
    if (isTime) _shootTime = now + timerSeconds;
    return isTime || input.WentUp(keys.instant);
}
