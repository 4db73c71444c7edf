#include "game/features/battle/maps/SpawnPoints.h"

#include "engine/physics/Physics.h"
#include "game/common/logging/Log.h"
#include "game/common/random/RandomTools.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "realtime/Client.h"

COMPONENT(SpawnPoints);

namespace {
// The ray that looks for the ground, and the gap that is left above it. Metres.
constexpr float RAY_HEIGHT = 2, RAY_LENGTH = 100, CLEARANCE = 0.05f;
/// Bots attack whom they see within so many metres.
constexpr float SAFE_DISTANCE = 35;

/// The metres to the nearest enemy who sees the point, at most the safe distance.
float DistanceToWatcher(const glm::vec3& point, int teamId) {
    constexpr glm::vec3 HEAD{0, 1.7f, 0};
    float nearest = SAFE_DISTANCE;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!unit || unit->IsDead() || (BattleController::Instance->IsTeamMode() && unit->TeamId() == teamId)) continue;
        const glm::vec3 enemy = unit->Position();
        const float distance = glm::distance(enemy, point);
        if (distance < nearest &&
            !engine::Physics::Current().Linecast(enemy + HEAD, point + HEAD, BattleLayers::TerrainLayerMask()))
            nearest = distance;
    }
    return nearest;
}
}  // namespace

void SpawnPoints::OnWake() {
    const bool isTeamMode = _projectData->IsTeamMode();
    if (!Name().ends_with(isTeamMode ? "_T" : "_D")) return Owner().SetActive(false);
    Instance = this;
    CollectPoints(isTeamMode);
    Dispatcher::Subscribe(EventId::TeamWin, engine::On<&SpawnPoints::OnTeamWin>(this));
    Dispatcher::Subscribe(EventId::SpawnPointResponse, engine::On<&SpawnPoints::OnSpawnPointResponse>(this));
    Dispatcher::Subscribe(EventId::TankKilled, engine::On<&SpawnPoints::OnTankKilled>(this));
}

void SpawnPoints::CollectPoints(bool isTeamMode) {
    const engine::SceneObject *first = Owner().Child("0"), *second = Owner().Child("1");
    if (!first || (isTeamMode && !second)) {
        return engine::LogError(
            "SpawnPoints Parent not found! The object SpawnPoints must contains object <0> in both "
            "modes and object <1> only in team mode.");
    }
    for (const engine::SceneObject* team : {first, second}) {
        if (!team) continue;
        auto& points = _pointsList.emplace_back();
        for (engine::SceneObject* point : team->Children()) points.push_back({point});
    }
}

bool SpawnPoints::CheckPointAccessibility(const glm::vec3& position) {
    const int units =
        MiscToolsCommon::GetLayerMask({"Friend", "Enemy", "Player", "TankBumper"}) | BattleLayers::BotsCommonMask();
    return engine::Physics::Current().OverlapSphere(position, CHECK_SPHERE_RADIUS, units).empty();
}

glm::vec3 SpawnPoints::GetCorrectPosition(const VehicleController* unit, const engine::SceneObject* point) {
    if (!unit) return {};
    const glm::vec3 target = (point ? *point : unit->Owner()).WorldPosition();
    const auto ground = engine::Physics::Current().Raycast(target + glm::vec3(0, RAY_HEIGHT, 0), {0, -1, 0}, RAY_LENGTH,
                                                           BattleLayers::TerrainLayerMask());
    if (!ground) return target;
    const engine::Collider* body = unit->BodyCollider();
    const float aboveFeet = body ? std::abs(unit->Owner().WorldPosition().y - body->WorldBounds().Min().y) : 0;
    return {target.x, ground->point.y + aboveFeet + CLEARANCE, target.z};
}

glm::vec3 SpawnPoints::GetRandomPoint(const VehicleController& unit, int teamId) {
    return GetCorrectPosition(&unit, &GetRandomPoint(unit.PlayerId(), teamId));
}

engine::SceneObject& SpawnPoints::GetRandomPoint(int playerId, int teamId) {
    if (_profileInfo->IsBattleTutorial() && !std::exchange(_didSpawnForTutorial, true))
        return *_pointsList.at(0).at(0).transform;
    return *_pointsList.at(teamId).at(ChoosePoint(playerId, teamId)).transform;
}

int SpawnPoints::ChoosePoint(int playerId, int teamId) {
    const int myId = BattleController::MyPlayerId();
    if (_client->IsMasterClient()) {
        _pointId = -1;
        return GetFreePointLocal(teamId);
    }
    const bool isFirst = myId == -1;
    if (playerId != myId && !isFirst) return 0;

    const int named = std::exchange(_pointId, -1);
    if (named >= 0 && named < std::ssize(_pointsList.at(teamId))) return named;
    if (!isFirst) Novaru::Core::Analysis::Log::Error("Warning in SpawnPoints");
    return GetFreePointLocal(teamId);
}

/// One of the free points by chance, of which those that no enemy watches come first; if none is free, the one that was
/// unused longest. -1 for a team without points.
int SpawnPoints::GetFreePointLocal(int teamId) {
    if (teamId >= std::ssize(_pointsList) || _pointsList.at(teamId).empty()) return -1;
    std::vector<Point>& points = _pointsList[teamId];
    const double now = engine::Time().scaled;
    std::vector<Point*> free;
    float safety = 0;
    for (Point& point : points) {
        const glm::vec3 place = point.transform->WorldPosition();
        if (point.pointsUsageTime + BLOCKING_POINT_TIME >= now || !CheckPointAccessibility(place)) continue;
        const float distance = DistanceToWatcher(place, teamId);
        if (distance > safety) free.clear();
        if (distance >= safety) free.push_back(&point);
        safety = std::max(safety, distance);
    }

    Point& chosen = free.empty() ? *std::ranges::min_element(points, {}, &Point::pointsUsageTime)
                                 : *free[MiscToolsCommon::random.Next(int(free.size()))];
    chosen.pointsUsageTime = now;
    return int(&chosen - points.data());
}

void SpawnPoints::SendFreePoint(const VehicleController* unit) {
    if (unit && !unit->IsBot()) SendFreePoint(unit->PlayerId(), unit->TeamId());
}

void SpawnPoints::SendFreePoint(int playerId, int teamId) {
    Dispatcher::Send(EventId::SpawnPointResponse, EventInfo_I(GetFreePointLocal(teamId)),
                     Dispatcher::EventTargetType::ToSpecific, playerId);
}

void SpawnPoints::OnTankKilled(const KillEvent& kill) {
    if (_client->IsMasterClient() || !_projectData->IsTeamMode())
        SendFreePoint(BattleController::FindVehicle(kill.victimId));
}

void SpawnPoints::OnTeamWin() {
    if (!_client->IsMasterClient()) return;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (playerId != BattleController::MyPlayerId()) SendFreePoint(unit.Get());
}

void SpawnPoints::OnSpawnPointResponse(int pointId) {
    if (!_client->IsMasterClient()) _pointId = pointId;
}
