#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

/// A damage number that rises, swells and fades, and then switches its object off.
class DamagePopup : public engine::Component {
public:
    bool HasValidParameters() const;
    /// 0 while it is idle.
    float Alpha() const { return Owner().IsActive() ? Owner().Place().alpha : 0; }
    /// If it is still rising, only its number changes.
    void Show(int damage);

protected:
    void OnWake() override { _startScale = Owner().Scale().x; }
    void OnFrame() override;
    void OnDisabled() override { _elapsed = INFINITY; }

private:
    void Draw(float share);

    std::vector<engine::Ref<ui::TextMesh>> _labels;  // the number and its shadow
    float _popupDamageAnimationTime = 1;
    float _popupDamageAnimationDistance = 200;
    float _popupDamageAnimationMaxScale = 1.5f;
    // Shares of the time: when the scale peaks, and when the fade begins.
    float _popupDamageAnimationScalingExtremum = .4f, _dissolutionMoment = .5f;

    float _startScale = 1, _elapsed = 0;
};
