#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class VehicleController;
struct DamageEvent;
namespace ui {
class Sprite;
}

/// The base of what the interface shows when the player's own unit is hit.
class OwnHitDisplay : public engine::Component {
protected:
    struct Hit {
        const VehicleController& own;
        VehicleController* attacker;  // null if he is not in the battle
        int damage;
        bool wasInvulnerable;
    };

    void OnWake() override;
    virtual void OnOwnHit(const Hit& hit) = 0;

private:
    void OnTankTakesDamage(const DamageEvent& hit);
};

/// The base of the overlays that tint the screen at a hit.
class DamageOverlay : public OwnHitDisplay {
protected:
    bool IsShown() const;
    void SetShown(bool isShown);
    /// Colours the overlay a share of the way from its start colour to this one.
    void Tint(const ui::Color& endColor, float share);

private:
    engine::Ref<ui::Sprite> _sprDamageEffectScreen;
    ui::Color _startColor{1, 0, 0, 0};
};
