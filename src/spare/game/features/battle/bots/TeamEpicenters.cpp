/*
 * Finds the centre of each side of a battle by averaging positions and then dropping the average
 * onto the terrain. With several vehicles in the battle, the available units are sorted into
 * friends and enemies. With a single one, the spawn points of its team and of the other team are
 * averaged instead.
 */
#include "game/features/battle/bots/TeamEpicenters.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/battle/units/VehicleController.h"

namespace {
using Places = std::vector<glm::vec3>;
constexpr float RAY_HEIGHT = 10;

/// The zero vector for no places.
glm::vec3 MiddleOnGround(const Places& places) {
    glm::vec3 middle{0};
    // Each place is divided before it is added, so an empty list divides nothing.
    for (const glm::vec3& place : places) middle += place / float(places.size());
    // The ray starts 10 above the average and goes straight down. Terrain higher than that is not
    // found, and without a hit the averaged height stays.
    const auto ground = engine::Physics::Current().Raycast(middle + glm::vec3(0, RAY_HEIGHT, 0), {0, -1, 0}, INFINITY,
                                                           BattleLayers::TerrainLayerMask());
    if (ground) middle.y = ground->point.y;
    return middle;
}

Places SpawnPlaces(int teamId) {
    Places places;
    if (const auto& teams = SpawnPoints::Instance->PointsList(); teamId < std::ssize(teams))
        for (const SpawnPoints::Point& point : teams[teamId]) places.push_back(point.transform->WorldPosition());
    return places;
}
}  // namespace

TeamEpicenters TeamEpicenters::FindTeamsEpicenters() {
    if (BattleController::allVehicles->size() == 1) {
        const int ownTeam = engine::Ref<VehicleController>(BattleController::MyVehicle())->TeamId();
        // 1 - ownTeam turns team 0 into 1 and team 1 into 0.
        return {MiddleOnGround(SpawnPlaces(ownTeam)), MiddleOnGround(SpawnPlaces(1 - ownTeam))};
    }
    Places friends, enemies;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && unit->IsAvailable())
            (unit->IsMain() || unit->IsMainsFriend() ? friends : enemies).push_back(unit->Position());
    return {MiddleOnGround(friends), MiddleOnGround(enemies)};
}
