#include "game/features/battle/units/damage/SoldierDamage.h"

#include "game/features/battle/units/IBotServices.h"
#include "game/features/battle/units/damage/UnitHealth.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/BattleStatistics.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using realtime::CallTarget;
using Target = Dispatcher::EventTargetType;

COMPONENT(SoldierDamage);
REMOTE_CALLS(SoldierDamage, CountKillAssist);
OPEN_REMOTE_CALLS(SoldierDamage, OnExplosionHit);

namespace {
/// Before the handlers that show the hit.
constexpr int DAMAGE_PRIORITY = 2;

struct TakenKeys {
    ShellType shellType;
    std::string_view hits, damage;
    bool isDrone = false;
};

constexpr TakenKeys TAKEN_KEYS[] = {
    {ShellType::Usual, "TakenHits", "TakenDamage"},
    {ShellType::Landmine, "TakenHitsLandmine", "TakenDamageLandmine"},
    {ShellType::Grenade, "TakenHitsGrenade", "TakenDamageGrenade"},
    {ShellType::Melee, "TakenHitsMelee", "TakenDamageMelee"},
    {ShellType::Turret, "TakenHitsTurret", "TakenDamageTurret", true},
    {ShellType::TurretDrone, "TakenHitsTurretDrone", "TakenDamageTurretDrone", true},
    {ShellType::ExplosiveDrone, "TakenHitsExplosiveDrone", "TakenDamageExplosiveDrone", true},
};
}  // namespace

void SoldierDamage::OnUnitCreated() {
    Dispatcher::Subscribe(EventId::TankTakesDamage, engine::On<&SoldierDamage::OnVehicleTakesDamage>(this),
                          DAMAGE_PRIORITY);
}

void SoldierDamage::OnVehicleTakesDamage(const DamageEvent& hit) {
    VehicleController& unit = Unit();
    if (hit.victimId != unit.PlayerId() || unit.IsDead()) return;
    const int damage = hit.damage, attackerId = hit.attackerId;
    const auto shellType = ShellType(hit.shellType);

    const int damageToApply = unit.IsInvulnerable() ? 0 : std::min(damage, unit.Armor());
    unit.SetArmor(unit.Armor() - damageToApply);
    if (unit.IsBot()) TellBotBrain(attackerId, shellType);
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), unit.Armor()));
    if (!unit.IsBot()) CountStatistics(damage, shellType);

    if (!unit.IsAvailable() || !_client->IsConnected()) return;
    if (damageToApply > 0) unit.NetworkView()->Call("CountKillAssist", CallTarget::All, {damageToApply, attackerId});
    if (unit.IsDead()) AnnounceDeath(attackerId, shellType);
}

/// A bot does not hunt the owner of a turret.
void SoldierDamage::TellBotBrain(int attackerId, ShellType shellType) const {
    if (IBotBrains::Current && shellType != ShellType::Turret && shellType != ShellType::TurretDrone)
        IBotBrains::Current->BotTakesDamage(Unit().PlayerId(), attackerId);
}

void SoldierDamage::CountStatistics(int damage, ShellType shellType) const {
    if (Unit().IsInvulnerable()) BattleStatistics::Count("ImmortalityTakenDamage", damage);
    const TakenKeys* keys = std::ranges::find(TAKEN_KEYS, shellType, &TakenKeys::shellType);
    if (keys == std::end(TAKEN_KEYS)) return;
    BattleStatistics::Count(keys->hits);
    if (Unit().IsInvulnerable()) return;
    BattleStatistics::Count(keys->damage, damage);
    if (keys->isDrone) BattleStatistics::Count("TakenDamageDrone", damage);
}

void SoldierDamage::AnnounceDeath(int attackerId, ShellType shellType) {
    const int id = Unit().PlayerId();
    Dispatcher::Send(EventId::TankKilledInfo, EventInfo_II(id, int(shellType)), Target::ToAll);
    Dispatcher::Send(EventId::HideEnemy, EventInfo_I(id));
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(id, attackerId), Target::ToAll);
    Unit().NetworkView()->Call("Death", CallTarget::All, {id});
    Soldier().Animator().SetAiming(false);
}

void SoldierDamage::CountKillAssist(int damage, int attackerId) {
    if (HasUnit() && damage > 0) Unit().Part<UnitHealth>().RegisterKillAssistDamage(attackerId, damage);
}

void SoldierDamage::OnExplosionHitEvent(const engine::SceneObject& explosion) {
    if (Unit().IsAlive())
        Unit().NetworkView()->Call("OnExplosionHit", CallTarget::All, {explosion.WorldPosition(), Unit().PlayerId()});
}

void SoldierDamage::OnExplosionHit(glm::vec3 position, int playerId) {
    if (!HasUnit() || playerId != Unit().PlayerId() || !std::isfinite(position.x + position.y + position.z)) return;
    Soldier().Animator().SetGrenadeHit();
    Dispatcher::Send(EventId::StunBehaviourStart, EventInfo_IV(playerId, position));
}
