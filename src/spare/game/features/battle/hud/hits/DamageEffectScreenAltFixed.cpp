#include "game/features/battle/hud/hits/OwnHitDisplay.h"

/// An overlay that is at its strongest after each hit that does damage, and fades in a fixed time.
class DamageEffectScreenAltFixed : public DamageOverlay {
protected:
    void OnWake() override {
        DamageOverlay::OnWake();
        Tint(_endColor, 0);
        SetShown(true);
    }
    void OnOwnHit(const Hit& hit) override {
        SetShown(true);
        _isFading = true;
        _accumulatedDamageRatio = hit.damage == 0 ? 0 : 1;
    }
    void OnFrame() override {
        if (!_isFading) return;
        _isFading = _accumulatedDamageRatio > 0;
        if (!_isFading) return SetShown(false);
        _accumulatedDamageRatio -= float(engine::Time().delta) / _duration;
        Tint(_endColor, _accumulatedDamageRatio);
    }

private:
    ui::Color _endColor;
    float _duration = 2;
    float _accumulatedDamageRatio = 0;
    bool _isFading = false;
};

COMPONENT(DamageEffectScreenAltFixed, _endColor, _duration);
