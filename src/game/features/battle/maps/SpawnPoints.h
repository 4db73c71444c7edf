#pragma once

#include "engine/Engine.h"

class ProfileInfo;
class VehicleController;
struct KillEvent;
namespace realtime {
class Client;
class Player;
}  // namespace realtime
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// A map's spawn points for one game mode, and the choice among them. The object's name ends in "_T" for team battles
/// and in "_D" for deathmatches; the points of each team are the children of its children "0" and "1".
class SpawnPoints : public engine::Component {
public:
    struct Point {
        engine::Ref<engine::SceneObject> transform;
        double pointsUsageTime = -INFINITY;  // when it was last handed out
        int awaitedPlayer = 0;               // to whom the master has named it, until he appears
    };

    static constexpr float CHECK_SPHERE_RADIUS = 4;
    static constexpr double BLOCKING_POINT_TIME = 10;

    /// The points of the current mode; null outside a battle scene.
    static inline engine::Ref<SpawnPoints> Instance;

    /// Where the unit stands on the ground: at the point, or without one where it is.
    static glm::vec3 GetCorrectPosition(const VehicleController* unit, const engine::SceneObject* point = nullptr);
    /// Whether no unit is near.
    static bool CheckPointAccessibility(const glm::vec3& position);

    /// By team id.
    const std::vector<std::vector<Point>>& PointsList() const { return _pointsList; }
    /// The point that the master has named, or else a free one. Throws if the team has no points.
    engine::SceneObject& GetRandomPoint(int playerId, int teamId);
    /// Names a free point to another player, and keeps it for him until he appears. In a team battle the master alone
    /// does so; in a deathmatch every player answers a death.
    void SendFreePoint(int playerId, int teamId);

protected:
    void OnWake() override;

private:
    void CollectPoints(bool isTeamMode);
    int ChoosePoint(int playerId, int teamId);
    int GetFreePointLocal(int teamId, std::optional<int> chooserId = {});
    bool IsFree(const Point& point) const;
    bool IsStillSafe(const Point& point) const;
    void SendFreePoint(const VehicleController* unit);
    void OnPlayerEntered(realtime::Player& player);
    void OnPlayerAppeared(int playerId);
    void OnTankKilled(const KillEvent& kill);
    void OnTeamWin();
    void OnSpawnPointResponse(int pointId);

    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _client;

    std::vector<std::vector<Point>> _pointsList;
    int _pointId = -1;  // as another client has named it, unchecked
    bool _isNamedByMaster = false;
    bool _didSpawnForTutorial = false;
};
