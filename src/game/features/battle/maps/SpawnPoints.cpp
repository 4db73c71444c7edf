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
    if (playerId != myId) return myId == -1 ? GetFreePointLocal(teamId) : 0;

    const int named = std::exchange(_pointId, -1);
    if (named >= 0 && named < std::ssize(_pointsList.at(teamId))) return named;
    Novaru::Core::Analysis::Log::Error("Warning in SpawnPoints");
    return GetFreePointLocal(teamId);
}

/// One of the free points by chance; if none is free, the one that was unused longest. -1 for a team without points.
int SpawnPoints::GetFreePointLocal(int teamId) {
    if (teamId >= std::ssize(_pointsList) || _pointsList.at(teamId).empty()) return -1;
    std::vector<Point>& points = _pointsList[teamId];
    const double now = engine::Time().scaled;
    std::vector<Point*> free;
    for (Point& point : points)
        if (point.pointsUsageTime + BLOCKING_POINT_TIME < now &&
            CheckPointAccessibility(point.transform->WorldPosition()))
            free.push_back(&point);

    Point& chosen = free.empty() ? *std::ranges::min_element(points, {}, &Point::pointsUsageTime)
                                 : *free[MiscToolsCommon::random.Next(int(free.size()))];
    chosen.pointsUsageTime = now;
    return int(&chosen - points.data());
}

void SpawnPoints::SendFreePoint(const VehicleController* unit) {
    if (!unit || unit->IsBot()) return;
    Dispatcher::Send(EventId::SpawnPointResponse, EventInfo_I(GetFreePointLocal(unit->TeamId())),
                     Dispatcher::EventTargetType::ToSpecific, unit->PlayerId());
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
