#pragma once
#include "engine/Engine.h"

namespace WheelOfFortune {

class WheelOfFortune;
class WheelOfFortuneSoundController;

/// Plays the sounds of the turning wheel while it is on the screen: the wind-up, a rattle that follows its speed, and
/// the stop.
class WheelTurningSound : public engine::Component {
protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    enum class Motion { Standing, WindingUp, Turning };

    Motion CurrentMotion() const;
    void OnMotionChanged();

    engine::Ref<WheelOfFortune> _wheel;
    engine::Ref<WheelOfFortuneSoundController> _sounds;
    Motion _motion = Motion::Standing;
};

}  // namespace WheelOfFortune
