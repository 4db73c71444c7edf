/*
 * Describes the battle as text lines and as two named stages. The stages are worked out afresh
 * from the battle's units at each call and keep no state. The lines are built from the unit on
 * whose object the part sits: none for a bot, one for another player, two for the local player.
 */
#include "game/common/status/GameStage.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/report/PlayerStat.h"

namespace {
bool CanBeShot(const VehicleController& unit) {
    return unit.IsAlive() && unit.IsAvailable() && unit.IsVisible() && !unit.IsInvulnerable();
}

// Holds while the own unit and at least one unit that is not a friend can both be shot; a dead,
// hidden or invulnerable unit on either side ends it.
const GameStage FIGHT("fight", [](const engine::Container&) {
    const VehicleController* own = BattleController::MyVehicle();
    return own && CanBeShot(*own) && std::ranges::any_of(*BattleController::allVehicles, [own](const auto& entry) {
               const auto& [playerId, unit] = entry;
               // An entry may hold no unit, so that is checked before the unit is used.
               return unit && unit.Get() != own && !unit->IsMainsFriend() && CanBeShot(*unit);
           });
});

const GameStage DEAD("dead", [](const engine::Container&) {
    // Without an own unit this is false, so it is not simply the opposite of being alive.
    return BattleController::MyVehicle() && BattleController::MyVehicle()->IsDead();
});
}  // namespace

/// Lists for the step `--read` each player's state, the own soldier's place, and his remaining supplies.
class UnitStatusLine : public UnitPart, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override {
        if (!HasUnit() || Unit().IsBot()) return {};
        if (!Unit().IsMain()) return {PlayerLine()};
        return {PlayerLine(), SoldierLine()};
    }

private:
    std::string PlayerLine() const {
        const PlayerStat& row = Unit().Statistics();
        return fmt::format("fighter: id={} armor={} kills={} deaths={}", Unit().PlayerId(), Unit().Armor(), row.kills,
                           row.deaths);
    }

    std::string SoldierLine() const {
        const glm::vec3 position = Unit().Position();
        // Rounded before it is wrapped: 359.97 becomes 360 and then 0, where the other order would
        // print 360.0. A yaw of -90 becomes 270.
        const float yaw = engine::Repeat(Tenths(engine::ToEuler(Owner().WorldRotation()).y), 360);
        // A soldier without a firearm part is listed with 0 rounds.
        const auto* firearm = Unit().FindPart<FirearmsController>();
        return fmt::format("soldier: x={:.1f} z={:.1f} yaw={:.1f} armor={} rounds={}", Tenths(position.x),
                           Tenths(position.z), yaw, Unit().Armor(), firearm ? firearm->Counter() : 0);
    }

    /// Adding 0 keeps "-0.0" out of the line.
    static float Tenths(float value) { return std::round(value * 10) / 10 + 0.f; }
};

COMPONENT(UnitStatusLine);
