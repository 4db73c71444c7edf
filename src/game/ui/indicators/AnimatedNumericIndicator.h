#pragma once
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/tweens/TweenBase.h"

/// A badge that pulses every three seconds while it shows a count.
class AnimatedNumericIndicator : public NumericIndicator {
public:
    void Animate();

protected:
    void Show() override;

private:
    engine::OptionalRef<NV::TweenBase> _tweenBase;
};
