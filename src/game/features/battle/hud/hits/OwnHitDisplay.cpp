#include "game/features/battle/hud/hits/OwnHitDisplay.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(OwnHitDisplay);
COMPONENT(DamageOverlay, _sprDamageEffectScreen, _startColor);

namespace {
// Places in the event's list.
constexpr std::size_t VICTIM = 0, DAMAGE = 1, ATTACKER = 2, WAS_INVULNERABLE = 5;
}  // namespace

void OwnHitDisplay::OnWake() {
    Dispatcher::Subscribe(EventId::TankTakesDamage, engine::On<&OwnHitDisplay::OnTankTakesDamage>(this));
}

void OwnHitDisplay::OnTankTakesDamage(const EventInfo_U& hit) {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || hit.objects.size() <= WAS_INVULNERABLE) return;
    const int *victimId = hit[VICTIM].As<int>(), *damage = hit[DAMAGE].As<int>(), *attackerId = hit[ATTACKER].As<int>();
    const bool* wasInvulnerable = hit[WAS_INVULNERABLE].As<bool>();
    if (victimId && damage && attackerId && wasInvulnerable && *victimId == own->PlayerId())
        OnOwnHit({*own, BattleController::FindVehicle(*attackerId), *damage, *wasInvulnerable});
}

bool DamageOverlay::IsShown() const { return _sprDamageEffectScreen->Owner().IsActive(); }

void DamageOverlay::SetShown(bool isShown) { _sprDamageEffectScreen->Owner().SetActive(isShown); }

void DamageOverlay::Tint(const ui::Color& endColor, float share) {
    const auto color = engine::Lerp<glm::vec4>(_startColor, endColor, share);
    _sprDamageEffectScreen->SetColor({color.r, color.g, color.b, color.a});
}
