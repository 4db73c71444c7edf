#include "game/features/battle/bots/waypoints/InfluenceMap.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/SoldierController.h"

COMPONENT(Bots::InfluenceMap);

namespace Bots {

namespace {
glm::ivec2 CellOf(const glm::vec3& position) {
    return {engine::RoundToInt(position.x), engine::RoundToInt(position.z)};
}
}  // namespace

void InfluenceMap::Init(const engine::Bounds& region) {
    _grid = InfluenceGrid(CellOf(region.size), CellOf(region.Min()));
    engine::CallRepeatedly(engine::On<&InfluenceMap::UpdateMap>(this), UPDATE_INTERVAL, UPDATE_INTERVAL);
}

float InfluenceMap::ValueAt(const glm::vec3& position) const {
    const glm::ivec2 cell = CellOf(position);
    return _grid.GetValue(cell.x, cell.y);
}

void InfluenceMap::UpdateMap() {
    if (BattleController::allVehicles->empty()) return;
    UpdatePropagators();
    _grid.UpdateInfluenceZones();
}

/// A soldier who is far from every waypoint has a cell outside the grid, and so no influence.
void InfluenceMap::UpdatePropagators() {
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (const auto* soldier = dynamic_cast<const SoldierController*>(unit.Get()); soldier && soldier->IsAlive())
            _grid.SetInfluence(soldier->GridPosition(), soldier->TeamId() == 0 ? -1 : 1);
}

}  // namespace Bots
