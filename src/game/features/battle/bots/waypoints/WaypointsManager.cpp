#include "game/features/battle/bots/waypoints/WaypointsManager.h"

#include "engine/navigation/NavMesh.h"
#include "engine/physics/Collider.h"
#include "engine/text/Format.h"
#include "game/common/random/RandomTools.h"
#include "game/features/battle/bots/waypoints/InfluenceMap.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/state/project/GameIdentity.h"

RECORD(Bots::WaypointSampler, complexTerrain, maxDistance, stepSize);
COMPONENT(Bots::WaypointsManager, _sampler, _navMeshCollider);

namespace Bots {

namespace {
constexpr float CLOSE_DISTANCE_SQUARED = 3;
/// With influence up to this much, a place counts as held by neither team.
constexpr float NEUTRAL_INFLUENCE = .1f;
constexpr int MESH_TRIES = 10;
constexpr float MESH_SEARCH_DISTANCE = 60;

bool IsOwnSide(float influence, int teamId) { return (teamId == 0) == (influence <= 0); }

bool TeamsHoldGround() {
    return GameIdentity::CurrentGame() == GameIdentity::Game::Marrowgate && BattleController::Instance &&
           BattleController::Instance->IsTeamMode();
}

std::optional<glm::vec3> First(const std::vector<glm::vec3>& places, const auto& fits) {
    const auto found = std::ranges::find_if(places, fits);
    return found == places.end() ? std::nullopt : std::optional(*found);
}
}  // namespace

void WaypointsManager::OnStart() { SamplePlaces(); }

/// Runs after the map's first frame, during which a worker thread bakes the navigation mesh.
engine::Routine WaypointsManager::SamplePlaces() {
    co_await engine::EndOfFrame();
    const engine::Bounds region = Region();
    const auto began = std::chrono::steady_clock::now();
    _validPositions = _sampler.CalculateValidPositions(region);
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - began;
    engine::LogLine(engine::Format("UpdatePositions took {0:N4}ms", took.count()));

    _inited = _validPositions.size() > MIN_VALID_POINTS_COUNT;
    if (_inited && TeamsHoldGround()) {
        _map = &Owner().Add<InfluenceMap>();
        _map->Init(region);
    }
    if (Instance) co_return;
    Instance = this;
    IWaypoints::Current = this;
}

engine::Bounds WaypointsManager::Region() const {
    engine::SceneObject& object = _navMeshCollider->Owner();
    const bool wasActive = object.IsActive();
    object.SetActive(true);
    const engine::Bounds bounds = _navMeshCollider->WorldBounds();
    object.SetActive(wasActive);
    return bounds;
}

float WaypointsManager::InfluenceAt(const glm::vec3& position) const { return _map ? _map->ValueAt(position) : 0; }

std::optional<glm::vec3> WaypointsManager::GetClosestPoint(const glm::vec3& position) const {
    return First(_validPositions, [&](const glm::vec3& place) {
        return glm::dot(place - position, place - position) <= CLOSE_DISTANCE_SQUARED;
    });
}

glm::vec3 WaypointsManager::GetRandomClosePosition(const glm::vec3& position, float radius) {
    MiscToolsCommon::Shuffle(_validPositions);
    const auto isClose = [&](const glm::vec3& place) { return glm::distance(place, position) < radius; };
    return First(_validPositions, isClose).value_or(glm::vec3(0));
}

glm::vec3 WaypointsManager::GetTeamClosePosition(const glm::vec3& position, float radius, int teamId) {
    const auto safe = First(_validPositions, [&](const glm::vec3& place) {
        if (glm::distance(place, position) > radius) return false;
        const float influence = InfluenceAt(place);
        return IsOwnSide(influence, teamId) || std::abs(influence) <= NEUTRAL_INFLUENCE;
    });
    return safe ? *safe : GetRandomClosePosition(position, radius);
}

glm::vec3 WaypointsManager::FindEnemyTeamClosestPoint(int teamId) {
    if (!Instance) return {};
    MiscToolsCommon::Shuffle(Instance->_validPositions);
    const auto isWorthGoing = [&](const glm::vec3& place) {
        const float influence = Instance->InfluenceAt(place);
        return !IsOwnSide(influence, teamId) || std::abs(influence) >= NEUTRAL_INFLUENCE;
    };
    return First(Instance->_validPositions, isWorthGoing).value_or(glm::vec3(0));
}

glm::vec3 WaypointsManager::FindRandomPointNearPosition(const glm::vec3& position, int radius, int teamId,
                                                        bool haveTarget) {
    if (!Inited()) return FindPointOnMesh(position, radius, teamId);
    return haveTarget && TeamsHoldGround() ? Instance->GetTeamClosePosition(position, float(radius), teamId)
                                           : Instance->GetRandomClosePosition(position, float(radius));
}

/// Where there is no mesh either, the goal is a spawn point of the team.
glm::vec3 WaypointsManager::FindPointOnMesh(const glm::vec3& position, int radius, int teamId) {
    for (int tries = 0; tries < MESH_TRIES; ++tries) {
        const auto dx = float(MiscToolsCommon::random.Next(-radius, radius));
        const auto dz = float(MiscToolsCommon::random.Next(-radius, radius));
        if (const auto point = engine::NavMesh::Sample(position + glm::vec3(dx, 0, dz), MESH_SEARCH_DISTANCE))
            return *point;
    }
    return SpawnPoints::Instance->GetRandomPoint(BattleController::MyPlayerId(), teamId).WorldPosition();
}

}  // namespace Bots
