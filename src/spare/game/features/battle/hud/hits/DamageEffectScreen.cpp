/*
 * Runs a flash through three phases: a hit moves Idle to FadingIn, a full progress leads to
 * FadingOut, and an empty one back to Idle. A separate sum of recent damage, which drains each
 * frame, sets the speed of the fading out. The overlay is hidden only after it has been idle for a
 * while.
 */
#include "game/features/battle/hud/hits/OwnHitDisplay.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/project/GameManager.h"

using namespace engine;

/// A flash whose colour tells how much of the attacker's attack a hit has dealt. The more damage has come of late, the
/// slower it fades.
class DamageEffectScreen : public DamageOverlay {
protected:
    void OnOwnHit(const Hit& hit) override;
    void OnFrame() override;

private:
    enum class Phase { Idle, FadingIn, FadingOut };
    static constexpr double DISACTIVATION_TIME = 1.5;

    void FadeIn(float seconds);
    void FadeOut(float seconds);

    ui::Color _minEndColor, _maxEndColor;
    // Shares of the whole fade in a second.
    float _fadingInSpeedRatio = 40, _minFadingOutSpeedRatio = .6f, _maxFadingOutSpeedRatio = 10;
    float _damageProgressDecreasingSpeed = .1f;

    Phase _phase = Phase::Idle;
    ui::Color _endColor;
    float _progress = 0, _damageProgress = 0;
    double _lastFadingTime = 0;
};

COMPONENT(DamageEffectScreen, _minEndColor, _maxEndColor, _fadingInSpeedRatio, _minFadingOutSpeedRatio,
          _maxFadingOutSpeedRatio, _damageProgressDecreasingSpeed);

void DamageEffectScreen::OnOwnHit(const Hit& hit) {
    if (!hit.attacker) return;
    SetShown(true);
    const float reference =
        float(hit.attacker->Attack()) * (hit.own.Data().newbie ? GameManager::NEWBIE_DAMAGE_RATIO : 1);
    // A reference of 0 would divide by zero, so such a hit counts as a full one.
    const float ratio = reference > 0 ? float(hit.damage) / reference : 1;
    _damageProgress += ratio;
    static_cast<glm::vec4&>(_endColor) = Lerp<glm::vec4>(_minEndColor, _maxEndColor, ratio);
    // A hit during a flash changes its colour and adds to the damage sum, but does not restart the
    // fade.
    if (_phase != Phase::Idle) return;
    _phase = Phase::FadingIn;
    _progress = 0;
}

void DamageEffectScreen::OnFrame() {
    const float seconds = float(Time().delta);
    _damageProgress = MoveTowards(_damageProgress, 0, _damageProgressDecreasingSpeed * seconds);
    if (_phase == Phase::FadingIn) FadeIn(seconds);
    else if (_phase == Phase::FadingOut) FadeOut(seconds);
    else if (IsShown() && Time().scaled - _lastFadingTime > DISACTIVATION_TIME) SetShown(false);
}

void DamageEffectScreen::FadeIn(float seconds) {
    // Progress may pass 1. At the default 40 and frames of 0.02 seconds it goes 0.8, 1.6, and the
    // fading out starts from 1.6.
    _progress += _fadingInSpeedRatio * seconds;
    Tint(_endColor, _progress);
    if (_progress >= 1) _phase = Phase::FadingOut;
}

void DamageEffectScreen::FadeOut(float seconds) {
    // With the defaults, a damage sum of 0 fades at 10 a second, and one of 0.5 at 5.3.
    _progress -= Lerp(_maxFadingOutSpeedRatio, _minFadingOutSpeedRatio, _damageProgress) * seconds;
    if (_damageProgress >= 1) _damageProgress = 0;
    Tint(_endColor, _progress);
    if (_progress > 0) return;
    _phase = Phase::Idle;
    // Starts the wait in OnFrame that ends with the overlay hidden.
    _lastFadingTime = Time().scaled;
}
