/*
 * Compares what the player's side sees now with what it saw in the previous pass. Look has
 * Watchers gather the viewers, tests units and turrets against them through Sight, and passes both
 * lists to Announce, which sends the differences as ShowEnemy and HideEnemy. Passes begin when the
 * main tank appears. The set of visible units is kept in BattleController, that of the turrets in
 * the component itself.
 */
#include "game/features/battle/combat/Sight.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

namespace {
constexpr float PASS_INTERVAL = 0.5f;

/// The units and turrets that see for the player: his own and, in a team battle, those of his team.
class Watchers {
public:
    void Gather(const VehicleController& own) {
        _units.clear();
        _friendlyTurrets.clear();
        _turretSpotters.clear();
        // Outside team mode the player's unit is the only unit that watches, and only turrets he
        // owns may spot other turrets.
        const bool isTeamMode = BattleController::Instance->IsTeamMode();
        for (const auto& [playerId, unit] : *BattleController::allVehicles)
            if (isTeamMode ? unit && unit->TeamId() == own.TeamId() && unit->IsAvailable() : unit.Get() == &own)
                _units.push_back(unit.Get());
        for (const auto& [viewId, turret] : *BattleController::allTurrets) {
            if (!turret || !turret->IsFriend(own)) continue;
            _friendlyTurrets.push_back(turret.Get());
            if (isTeamMode || turret->OwnerID() == own.PlayerId()) _turretSpotters.push_back(turret.Get());
        }
    }

    bool See(const VehicleController& target) const {
        const auto byUnit = [&](const VehicleController* unit) { return Sight::CanSee(*unit, target); };
        const auto byTurret = [&](const BaseTurret* turret) { return Sight::CanSeePlayer(*turret, target); };
        // The search stops at the first viewer that sees the target, which spares the remaining
        // ray casts. Availability is required only for being seen by units; a turret's view is
        // left to CanSeePlayer.
        return (target.IsAvailable() && std::ranges::any_of(_units, byUnit)) ||
               std::ranges::any_of(_friendlyTurrets, byTurret);
    }

    bool See(const BaseTurret& target) const {
        // The viewer's type selects the overload of CanSeeTurret, so one lambda serves units and
        // turrets.
        const auto sees = [&](const auto* viewer) { return Sight::CanSeeTurret(*viewer, target); };
        return std::ranges::any_of(_units, sees) || std::ranges::any_of(_turretSpotters, sees);
    }

private:
    // These pointers own nothing and hold good only for the pass that gathered them, so Gather has
    // to run before See.
    std::vector<const VehicleController*> _units;
    std::vector<const BaseTurret*> _friendlyTurrets, _turretSpotters;
};

/// Stores the new set through `keep`, and sends an event for each difference, but none for what has left the battle.
template <class Table> void Announce(const std::set<int>& shown, const std::vector<int>& seen, const Table& existing,
                                     std::invocable<const std::set<int>&> auto keep) {
    // Ignores order, so an unchanged pass ends here without building sets or sending events.
    if (std::ranges::is_permutation(shown, seen)) return;
    // The old ids are copied because `keep` overwrites the very set that `shown` refers to;
    // without the copy no difference would be left to find.
    const std::set<int> visible(seen.begin(), seen.end()), before(shown.begin(), shown.end());
    // Stored before the events go out, so a handler that reads the set finds the new state. With
    // {3, 5} before and {5, 8} now, 3 is hidden and 8 is shown.
    keep(visible);
    for (const int id : before)
        if (!visible.contains(id) && existing.contains(id)) Dispatcher::Send(EventId::HideEnemy, EventInfo_I(id));
    for (const int id : visible)
        if (!before.contains(id)) Dispatcher::Send(EventId::ShowEnemy, EventInfo_I(id));
}
}  // namespace

/// Works out twice a second which units and turrets the player's side sees, and announces each that appears or
/// disappears.
class BattleVisibility : public engine::Component {
protected:
    void OnWake() override {
        Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&BattleVisibility::Begin>(this));
    }

private:
    void Begin() {
        // If the main tank appears again, the running series is replaced and does not double.
        engine::StopCalling(engine::On<&BattleVisibility::Look>(this));
        engine::CallRepeatedly(engine::On<&BattleVisibility::Look>(this), 0, PASS_INTERVAL);
    }

    void Look() {
        const VehicleController* own = BattleController::MyVehicle();
        // Without a unit of his own the last result stays as it is, and nothing is announced.
        if (!own) return;
        _watchers.Gather(*own);
        _units.clear();
        _turrets.clear();
        // The player's own unit and his friends are listed without a sight test, so visibleEnemies
        // holds them too and they get the same events as enemies.
        for (const auto& [playerId, unit] : *BattleController::allVehicles)
            if (unit && unit->IsAlive() && (unit.Get() == own || unit->IsMainsFriend() || _watchers.See(*unit)))
                _units.push_back(playerId);
        for (const auto& [viewId, turret] : *BattleController::allTurrets)
            if (turret && (turret->IsFriend(*own) || _watchers.See(*turret))) _turrets.push_back(viewId);
        Announce(*BattleController::visibleEnemies, _units, *BattleController::allVehicles,
                 BattleController::SetVisibleEnemies);
        Announce(_visibleTurrets, _turrets, *BattleController::allTurrets,
                 [this](const std::set<int>& viewIds) { _visibleTurrets = viewIds; });
    }

    std::set<int> _visibleTurrets;  // view ids
    // The watchers of the last pass, kept so that their memory is reused.
    Watchers _watchers;
    std::vector<int> _units, _turrets;
};

COMPONENT(BattleVisibility);
