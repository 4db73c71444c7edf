#include "game/features/battle/hud/hits/OwnHitDisplay.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(OwnHitDisplay);
COMPONENT(DamageOverlay, _sprDamageEffectScreen, _startColor);

void OwnHitDisplay::OnWake() {
    Dispatcher::Subscribe(EventId::TankTakesDamage, engine::On<&OwnHitDisplay::OnTankTakesDamage>(this));
}

void OwnHitDisplay::OnTankTakesDamage(const DamageEvent& hit) {
    const VehicleController* own = BattleController::MyVehicle();
    if (own && hit.victimId == own->PlayerId())
        OnOwnHit({*own, BattleController::FindVehicle(hit.attackerId), hit.damage, hit.wasInvulnerable});
}

bool DamageOverlay::IsShown() const { return _sprDamageEffectScreen->Owner().IsActive(); }

void DamageOverlay::SetShown(bool isShown) { _sprDamageEffectScreen->Owner().SetActive(isShown); }

void DamageOverlay::Tint(const ui::Color& endColor, float share) {
    const auto color = engine::Lerp<glm::vec4>(_startColor, endColor, share);
    _sprDamageEffectScreen->SetColor({color.r, color.g, color.b, color.a});
}
