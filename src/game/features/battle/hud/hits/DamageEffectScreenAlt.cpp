#include "game/features/battle/hud/hits/OwnHitDisplay.h"
#include "game/features/battle/units/VehicleController.h"

/// An overlay that is as strong as the recent damage, measured by the own unit's full armor. The damage drains
/// steadily.
class DamageEffectScreenAlt : public DamageOverlay {
protected:
    void OnOwnHit(const Hit& hit) override {
        _maxAccumulatedDamage = _maxDamageToArmorRatio * float(hit.own.MaxArmor());
        _accumulatedDamage = std::min(_accumulatedDamage + float(hit.damage), _maxAccumulatedDamage);
        SetShown(true);
        Draw();
    }
    void OnFrame() override {
        if (!IsShown()) return;
        _accumulatedDamage = std::max(_accumulatedDamage - _damageDecreasingSpeed * float(engine::Time().delta), 0.f);
        Draw();
        if (_accumulatedDamage == 0) SetShown(false);
    }

private:
    void Draw() { Tint(_endColor, engine::InverseLerp(0, _maxAccumulatedDamage, _accumulatedDamage)); }

    ui::Color _endColor;
    float _maxDamageToArmorRatio = 1;    // the share of the armor at which it is strongest
    float _damageDecreasingSpeed = 100;  // damage a second
    float _maxAccumulatedDamage = 0, _accumulatedDamage = 0;
};

COMPONENT(DamageEffectScreenAlt, _endColor, _maxDamageToArmorRatio, _damageDecreasingSpeed);
