/*
 * Turns hits into damage on a unit and lets the unit's owner decide which reported hits count.
 * CalcDamage prices an attack, and TakeHit scales a hit by what the unit lets through and passes
 * it to ShellHitDispatcher. A ShellHit event goes through OnShellHit, which drops impossible or
 * unexplained reports and sends the others on as TankTakesDamage. The armor itself is published
 * later by PublishHealth, one delayed message for a burst of hits. For the main unit, a death also
 * releases the target it was aiming at.
 */
#include "game/features/battle/units/damage/UnitHealth.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/items/RecentBlasts.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/shells/ShellHitDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"

using Novaru::Core::Analysis::Log;

COMPONENT(UnitHealth);

namespace {
// Adding the coordinates tests all three at once, since a NaN or an infinity in one survives the
// sum, and opposite infinities give NaN.
bool IsPossible(const ShellHitEvent& hit) {
    const bool isKnownShell = std::ranges::count(engine::ValuesOf<ShellType>(), ShellType(hit.shellType)) > 0;
    return hit.damage >= 0 && isKnownShell && std::isfinite(hit.point.x + hit.point.y + hit.point.z);
}
}  // namespace

void UnitHealth::OnUnitCreated() {
    Dispatcher::Subscribe(EventId::ShellHit, engine::On<&UnitHealth::OnShellHit>(this));
    if (Unit().IsMain()) Dispatcher::Subscribe(EventId::TankKilled, engine::On<&UnitHealth::OnTankKilled>(this));
}

int UnitHealth::CalcDamage(int attack, bool critHit) const {
    const VehicleController& unit = Unit();
    // A unit without Info takes critical hits like any other.
    const bool isCritical = critHit && !(unit.Info() && unit.Info()->isIgnoringCritHits);
    // A negative attack counts as 0, so that it cannot turn into negative damage.
    float damage = float(std::max(attack, 0));
    if (unit.Data().newbie) damage *= GameManager::NEWBIE_DAMAGE_RATIO;
    damage *= engine::Random::Current().Range(GameManager::RANDOM_DAMAGE_RATIO_LOWER_BOUND,
                                              GameManager::RANDOM_DAMAGE_RATIO_UPPER_BOUND);
    damage *= isCritical ? _gameData->rules.critDamageRatio : _gameData->rules.normDamageRatio;
    return engine::ToInt(damage);
}

int UnitHealth::TakeHit(const Hit& hit) const {
    // The product is formed in double because a float cannot hold every int exactly. A hit of 40
    // at a share of 0.5 gives 20.
    const int damage = engine::ToInt(double(hit.damage) * DamageShare(hit.shellType));
    ShellHitDispatcher::AccumulateDamage(Unit().PlayerId(), hit.attackerId, damage, hit.point, hit.shellType);
    return damage;
}

/// The share of a hit that the unit's kind and its effects let through.
float UnitHealth::DamageShare(ShellType shellType) const {
    // Immunity stops only items. Usual shots and melee blows go on to the ratio below even when
    // the unit is immune.
    const bool isByItem = shellType != ShellType::Usual && shellType != ShellType::Melee;
    if (isByItem && Unit().IsImmuneToDamage()) return 0;
    const float ratio = Unit().TakenDamageRatio();
    return std::isfinite(ratio) && ratio > 0 ? ratio : 1;  // bots are created with 0
}

/// Others report their hits themselves. A player needs a soldier in the battle for that, dead or alive. The hits of a
/// mine or grenade are credited to whoever has shot it, so they need the item instead.
bool UnitHealth::IsCredible(const ShellHitEvent& hit) const {
    const std::optional<int> sender = Dispatcher::RemoteSender();
    if (!sender) return true;
    const auto type = ShellType(hit.shellType);
    if (type != ShellType::Landmine && type != ShellType::Grenade)
        return IBotRoster::IsBotId(hit.attackerId) || BattleController::FindVehicle(hit.attackerId);
    // Outside a room nobody counts as the master, so the sender is then judged as an ordinary
    // player.
    const auto room = _client->CurrentRoom();
    return RecentBlasts::Explain(Unit(), hit.damage, {*sender, room && room->MasterClientId() == *sender});
}

void UnitHealth::OnShellHit(const ShellHitEvent& hit) {
    const VehicleController& unit = Unit();
    // Each subscribed unit hears of every hit, so it must pick out its own, and only the owner may
    // act on it.
    if (hit.victimId != unit.PlayerId() || !unit.IsMine()) return;
    if (!IsPossible(hit) || !IsCredible(hit)) {
        // The flag is set by the first bad hit, so a stream of them leaves one warning per unit.
        if (!std::exchange(_hasLoggedBadHit, true))
            Log::Warning(this, fmt::format("An impossible hit by player {} was dropped", hit.attackerId));
        return;
    }
    Dispatcher::Send(EventId::TankTakesDamage, EventInfo_U({hit.victimId, hit.damage, hit.attackerId, hit.shellType,
                                                            hit.point, unit.IsInvulnerable()}));
    // While the timer runs, a further hit needs no message of its own, because the armor is read
    // only when the wait is over.
    if (!_timerToProp.IsRunning()) _timerToProp = PublishHealth();
}

/// One publication serves all the hits of an interval.
engine::Routine UnitHealth::PublishHealth() {
    co_await engine::Seconds(_gameData->rules.shellHitSyncInterval);
    // Ownership is checked again because it may have passed to another client during the wait.
    if (Unit().IsMine()) Unit().SetCustomProperties(VehicleController::StatisticKey::Health, Unit().Armor());
}

void UnitHealth::OnTankKilled(const KillEvent& kill) {
    if (kill.victimId == Unit().PlayerId()) ResetGunsight();
}

void UnitHealth::ResetGunsight() {
    const VehicleController& unit = Unit();
    if (!unit.Target()) return;
    if (!unit.IsBot()) BattleGUI::HideGunSight();
    Dispatcher::Send(EventId::TargetAimed, EventInfo_IIB(unit.PlayerId(), unit.Target()->PlayerId(), false));
}
