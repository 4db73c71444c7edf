/*
 * Restarts a repeating tween with every redraw of the badge, and leaves it stopped unless the
 * count is positive, so "!" doesn't pulse.
 */
#include "game/ui/indicators/AnimatedNumericIndicator.h"

COMPONENT(AnimatedNumericIndicator, _tweenBase);

static constexpr double PULSE_PERIOD = 3;

void AnimatedNumericIndicator::Show() {
    NumericIndicator::Show();
    auto pulse = engine::On<&AnimatedNumericIndicator::Animate>(this);
    // Stopping first keeps a changing count from adding a second repeat.
    engine::StopCalling(pulse);
    if (Value() > 0) engine::CallRepeatedly(pulse, 0, PULSE_PERIOD);
}

void AnimatedNumericIndicator::Animate() {
    if (_tweenBase) _tweenBase->Play();
}
