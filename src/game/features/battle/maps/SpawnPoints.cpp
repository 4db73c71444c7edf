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
    Dispatcher::Subscribe(EventId::TankJoinedBattle, engine::On<&SpawnPoints::OnPlayerAppeared>(this));
    Dispatcher::Subscribe(EventId::TankRespawned, engine::On<&SpawnPoints::OnPlayerAppeared>(this));
    _client->onPlayerEnteredRoom.Add(engine::On<&SpawnPoints::OnPlayerEntered>(this));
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

engine::SceneObject& SpawnPoints::GetRandomPoint(int playerId, int teamId) {
    if (_profileInfo->IsBattleTutorial() && !std::exchange(_didSpawnForTutorial, true))
        return *_pointsList.at(0).at(0).transform;
    return *_pointsList.at(teamId).at(ChoosePoint(playerId, teamId)).transform;
}

int SpawnPoints::ChoosePoint(int playerId, int teamId) {
    const int myId = BattleController::MyPlayerId();
    const bool isMaster = _client->IsMasterClient(), isFirst = myId == -1;
    if (!isMaster && !isFirst && playerId != myId) return 0;

    const int named = std::exchange(_pointId, -1);
    _isNamedByMaster = false;
    if (isMaster) return GetFreePointLocal(teamId);
    const std::vector<Point>& points = _pointsList.at(teamId);
    const bool isNamed = named >= 0 && named < std::ssize(points);
    if (!isNamed && !isFirst) Novaru::Core::Analysis::Log::Error("Warning in SpawnPoints");
    return isNamed && IsStillSafe(points[std::size_t(named)]) ? named : GetFreePointLocal(teamId, playerId);
}

/// In a deathmatch an enemy may have come since the point was named. In a team battle all go back to their bases at
/// once.
bool SpawnPoints::IsStillSafe(const Point& point) const {
    const glm::vec3 place = point.transform->WorldPosition();
    return _projectData->IsTeamMode() ||
           (CheckPointAccessibility(place) && DistanceToWatcher(place, 0) >= SAFE_DISTANCE);
}

bool SpawnPoints::IsFree(const Point& point) const {
    const auto room = _client->CurrentRoom();
    const bool isAwaited = point.awaitedPlayer != 0 && room && room->GetPlayer(point.awaitedPlayer);
    return !isAwaited && point.pointsUsageTime + BLOCKING_POINT_TIME < engine::Time().scaled &&
           CheckPointAccessibility(point.transform->WorldPosition());
}

/// One of the free points by chance, of which those that no enemy watches come first; if none is free, the one that was
/// unused longest. -1 for a team without points. Players who choose for themselves do not know of each other, so those
/// who come one after another choose among different points.
int SpawnPoints::GetFreePointLocal(int teamId, std::optional<int> chooserId) {
    constexpr int SHARES = 3;
    if (teamId >= std::ssize(_pointsList) || _pointsList.at(teamId).empty()) return -1;
    std::vector<Point>& points = _pointsList[teamId];
    std::vector<Point*> free;
    float safety = 0;
    for (Point& point : points) {
        if (chooserId && (&point - points.data()) % SHARES != *chooserId % SHARES) continue;
        if (!IsFree(point)) continue;
        const float distance = DistanceToWatcher(point.transform->WorldPosition(), teamId);
        if (distance > safety) free.clear();
        if (distance >= safety) free.push_back(&point);
        safety = std::max(safety, distance);
    }

    if (free.empty() && chooserId) return GetFreePointLocal(teamId);
    Point& chosen = free.empty() ? *std::ranges::min_element(points, {}, &Point::pointsUsageTime)
                                 : *free[MiscToolsCommon::random.Next(int(free.size()))];
    chosen.pointsUsageTime = engine::Time().scaled;
    return int(&chosen - points.data());
}

void SpawnPoints::SendFreePoint(const VehicleController* unit) {
    if (unit && !unit->IsBot()) SendFreePoint(unit->PlayerId(), unit->TeamId());
}

/// Several players may announce a round's end, so he may be named a point more than once for one life.
void SpawnPoints::SendFreePoint(int playerId, int teamId) {
    std::vector<Point>& points = _pointsList.at(std::size_t(teamId));
    const auto kept = std::ranges::find(points, playerId, &Point::awaitedPlayer);
    const int pointId = kept != points.end() ? int(kept - points.begin()) : GetFreePointLocal(teamId);
    if (pointId >= 0) points[std::size_t(pointId)].awaitedPlayer = playerId;
    Dispatcher::Send(EventId::SpawnPointResponse, EventInfo_I(pointId), Dispatcher::EventTargetType::ToSpecific,
                     playerId);
}

/// In a deathmatch nobody asks the master for a team, so he names the first point unasked.
void SpawnPoints::OnPlayerEntered(realtime::Player& player) {
    if (_client->IsMasterClient() && !_projectData->IsTeamMode()) SendFreePoint(player.ActorNumber(), 0);
}

void SpawnPoints::OnPlayerAppeared(int playerId) {
    for (auto& points : _pointsList)
        for (Point& point : points)
            if (point.awaitedPlayer == playerId) point.awaitedPlayer = 0;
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

/// In a deathmatch all answer a death. The master's answer goes first, since he alone knows whom else he has sent
/// where.
void SpawnPoints::OnSpawnPointResponse(int pointId) {
    const bool isFromMaster = Dispatcher::RemoteSender() == _client->CurrentRoom()->MasterClientId();
    if (_client->IsMasterClient() || (_isNamedByMaster && !isFromMaster)) return;
    _pointId = pointId;
    _isNamedByMaster = isFromMaster;
}
