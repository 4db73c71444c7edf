/*
 * Draws the lock-on ring from one number, the percentage, which SetPercentage stores and Refill
 * turns into lit sectors. The state is derived from that number on the next physics step, and a
 * change of state redraws image and colour through DrawState. A full ring is then pulsed step by
 * step. Blinking runs apart from this as a routine started by the aiming event, and writes the
 * alpha of the same sectors.
 */
#include "game/features/battle/hud/bars/ProgressBarSectored.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(ProgressBarSectored, _sectors, _externalCircle, _normalColor, _targetLockedColor,
          _targetLockedColorStartAlpha, _animationSpeed, _animationMinAlpha, _animationMaxAlpha);

namespace {
constexpr double BLINKING_FREQUENCY = .4;  // seconds on, and seconds off
}

void ProgressBarSectored::OnWake() {
    Dispatcher::Subscribe(EventId::SACLOSAimed, On<&ProgressBarSectored::OnMissileAimed>(this));
}

// The flag lets the first draw happen once, whether OnStart or an earlier SetPercentage gets here
// first.
void ProgressBarSectored::Init() {
    if (!std::exchange(_isInited, true)) DrawState();
}

void ProgressBarSectored::SetPercentage(float percentage) {
    Init();
    if (Approximately(percentage, _percentage)) return;
    // NaN counts as empty, so the sector count in Refill is computed from a real number.
    _percentage = std::isnan(percentage) ? 0 : Clamp01(percentage);
    Refill();
}

void ProgressBarSectored::Refill() {
    // With 8 sectors and a percentage of 0.5, the first 4 get alpha 1 and the other 4 get 0.
    const int lit = ToInt(_percentage * float(_sectors.size()));
    for (int index = 0; const auto& sector : _sectors) sector->SetAlpha(index++ < lit ? 1 : 0);
}

void ProgressBarSectored::OnPhysicsStep() {
    if (!_isInited) return;
    if (Approximately(_percentage, 1)) SetState(BarState::FullProgress);
    else SetState(_percentage > 0 ? BarState::InProgress : BarState::Disabled);
    if (_state == BarState::FullProgress) Pulse();
}

void ProgressBarSectored::SetState(BarState state) {
    // Redrawing only on a change matters: DrawState resets the pulse's alpha, so a redraw on each
    // step would hold the pulse at its start.
    if (std::exchange(_state, state) != state) DrawState();
}

void ProgressBarSectored::DrawState() {
    const bool isFull = _state == BarState::FullProgress;
    _externalCircle->SetImage(isFull ? "sight auto red" : "sight auto");
    ChangeSectorsColor(isFull ? _targetLockedColor : _normalColor);
    // Zeroed before Refill, so that a disabled ring comes out dark.
    if (_state == BarState::Disabled) _percentage = 0;
    if (!isFull) return Refill();
    _animationCurAlpha = _targetLockedColorStartAlpha;
    ChangeSectorsAlpha(_animationCurAlpha);
}

// The running alpha may pass a limit by part of a step, so only the drawn value is clamped. With
// the defaults, the way from 1 down to 0.2 at speed 3 takes about 0.27 seconds.
void ProgressBarSectored::Pulse() {
    _animationCurAlpha += float(Clock::PHYSICS_STEP) * _animationSpeed * _sign;
    ChangeSectorsAlpha(Clamp01(_animationCurAlpha));
    if (_animationCurAlpha >= _animationMaxAlpha) _sign = -1;
    else if (_animationCurAlpha <= _animationMinAlpha) _sign = 1;
}

void ProgressBarSectored::OnHideGunSight() {
    SetState(BarState::Disabled);
    // Needed when the state was already Disabled: SetState then does nothing, though a percentage
    // may have been set since the last physics step.
    SetPercentage(0);
}

void ProgressBarSectored::OnMissileAimed(const MissileAimEvent& aim) {
    if (aim.playerId != BattleController::MyPlayerId()) return;
    if (_blinkingRoutine.IsRunning()) {
        _blinkingRoutine.Stop();
        ChangeSectorsAlpha(0);
    }
    // The stopped routine may have left the circle at alpha 0.
    _externalCircle->SetAlpha(1);
    if (aim.isAimed && Owner().IsActiveInScene()) _blinkingRoutine = Blink();
}

// Never ends by itself; OnMissileAimed stops it at the next event for the own player. It starts
// dark.
Routine ProgressBarSectored::Blink() {
    for (float alpha = 0;; alpha = 1 - alpha) {
        ChangeSectorsAlpha(alpha);
        _externalCircle->SetAlpha(alpha);
        co_await Seconds(BLINKING_FREQUENCY);
    }
}

void ProgressBarSectored::ChangeSectorsAlpha(float alpha) {
    for (const auto& sector : _sectors) sector->SetAlpha(alpha);
}

void ProgressBarSectored::ChangeSectorsColor(const ui::Color& color) {
    for (const auto& sector : _sectors) sector->SetColor(color);
}
