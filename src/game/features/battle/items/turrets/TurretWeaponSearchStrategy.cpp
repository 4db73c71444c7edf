#include "game/features/battle/items/turrets/TurretWeaponSearchStrategy.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/turrets/TurretTower.h"
#include "game/features/battle/units/VehicleController.h"

ITargetable* TurretWeaponSearchStrategy::GetTarget() const {
    const auto firstEnemyOf = [this](const auto& table) -> ITargetable* {
        for (const auto& [id, candidate] : table)
            if (candidate && !_tower.Turret().IsFriend(*candidate) && _tower.TargetIsAccessible(*candidate))
                return candidate.Get();
        return nullptr;
    };
    ITargetable* unit = firstEnemyOf(*BattleController::allVehicles);
    return unit ? unit : firstEnemyOf(*BattleController::allTurrets);
}
