#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/ui/indicators/IProgressBar.h"

struct MissileAimEvent;
namespace ui {
class Sprite;
}

/// The target lock: a ring that fills sector by sector, pulses when it is full, and blinks while the own unit aims a
/// guided missile.
class ProgressBarSectored : public engine::Component, public IProgressBar {
public:
    enum class BarState { Disabled, InProgress, FullProgress };

    float Percentage() const override { return _percentage; }
    void SetPercentage(float percentage) override;
    /// It follows the percentage with the next physics step.
    BarState State() const { return _state; }
    void SetState(BarState state);
    /// Empties it.
    void OnHideGunSight();

protected:
    void OnWake() override;
    void OnStart() override { Init(); }
    void OnPhysicsStep() override;

private:
    void Init();
    void Refill();
    void DrawState();
    void Pulse();
    void OnMissileAimed(const MissileAimEvent& aim);
    engine::Routine Blink();
    void ChangeSectorsAlpha(float alpha);
    void ChangeSectorsColor(const ui::Color& color);

    std::vector<engine::Ref<ui::Sprite>> _sectors;  // in the order in which they fill
    engine::Ref<ui::Sprite> _externalCircle;
    ui::Color _normalColor, _targetLockedColor;
    float _targetLockedColorStartAlpha = 1;
    float _animationSpeed = 3, _animationMinAlpha = .2f, _animationMaxAlpha = 1;

    BarState _state = BarState::Disabled;
    float _percentage = 0, _animationCurAlpha = 0, _sign = 1;
    bool _isInited = false;
    engine::Routine _blinkingRoutine;
};
