/*
 * Compares the wheel's motion with that of the previous frame and turns each change into a sound.
 * `CurrentMotion` derives the motion from the presenter, `OnMotionChanged` switches the sound, and
 * while the wheel turns each frame sets the pitch.
 */
#include "game/features/hangar/wheel/page/WheelTurningSound.h"

#include "game/features/hangar/wheel/disc/WheelOfFortune.h"
#include "game/features/hangar/wheel/page/WheelOfFortuneSoundController.h"

COMPONENT(WheelOfFortune::WheelTurningSound, _wheel, _sounds);

namespace WheelOfFortune {

/// The pitch of a wheel that has almost stopped; at full speed it is 1.
static constexpr float LOWEST_PITCH = 0.12f;

void WheelTurningSound::OnLateFrame() {
    const Motion motion = CurrentMotion();
    // The exchange stores the new motion before the handler reads it. The handler must run before
    // `SetPitch`, because `Play` resets the pitch to 1.
    if (std::exchange(_motion, motion) != motion) OnMotionChanged();
    if (motion != Motion::Turning) return;
    // At half of `SPIN_SPEED` the pitch is 0.12 + 0.88 * 0.5 = 0.56.
    _sounds->SetPitch(glm::mix(LOWEST_PITCH, 1.f, _wheel->Presenter()->Speed() / WheelOfFortunePresenter::SPIN_SPEED));
}

void WheelTurningSound::OnDisabled() {
    // Ends the sound without the closing clip. As the motion is back at `Standing`, a wheel that
    // still turns when this is enabled again restarts its loop.
    if (std::exchange(_motion, Motion::Standing) != Motion::Standing && _sounds) _sounds->Stop();
}

WheelTurningSound::Motion WheelTurningSound::CurrentMotion() const {
    const WheelOfFortunePresenter* presenter = _wheel->Presenter();
    if (!presenter || !presenter->IsTurning()) return Motion::Standing;
    // A wheel that counts as turning but has no forward speed yet is winding up.
    return presenter->Speed() > 0 ? Motion::Turning : Motion::WindingUp;
}

void WheelTurningSound::OnMotionChanged() {
    if (_motion == Motion::Turning) return _sounds->Play(SoundKey::RotationLoop);
    _sounds->Stop();
    _sounds->PlayOneShot(_motion == Motion::WindingUp ? SoundKey::Spin : SoundKey::Stop);
}

}  // namespace WheelOfFortune
