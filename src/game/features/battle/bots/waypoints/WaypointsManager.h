#pragma once

#include "game/features/battle/bots/waypoints/WaypointSampler.h"
#include "game/features/battle/units/IBotServices.h"

namespace engine {
class Collider;
}

namespace Bots {

class InfluenceMap;

/// The places of a map that bots choose their goals from. A search that finds nothing gives the zero vector.
class WaypointsManager : public engine::Component, public IWaypoints {
public:
    /// With no more than so many places, goals are sought on the navigation mesh itself.
    static constexpr std::size_t MIN_VALID_POINTS_COUNT = 100;

    /// Set once the places are sampled.
    static inline engine::Ref<WaypointsManager> Instance;
    static bool Inited() { return Instance && Instance->_inited; }

    /// In a team battle, a bot with a target keeps off ground that the enemy holds.
    static glm::vec3 FindRandomPointNearPosition(const glm::vec3& position, int radius, int teamId, bool haveTarget);
    /// A random place that the enemy holds, or that the own team holds firmly.
    static glm::vec3 FindEnemyTeamClosestPoint(int teamId);

    /// The first place within 1.73 m.
    std::optional<glm::vec3> GetClosestPoint(const glm::vec3& position) const override;
    glm::vec3 GetRandomClosePosition(const glm::vec3& position, float radius);
    /// A place that the enemy does not hold, or else any within the radius.
    glm::vec3 GetTeamClosePosition(const glm::vec3& position, float radius, int teamId);

    /// Each random search shuffles them.
    const std::vector<glm::vec3>& ValidPositions() const { return _validPositions; }
    /// The bounds of its collider, which may be switched off.
    engine::Bounds Region() const;

protected:
    void OnStart() override;

private:
    engine::Routine SamplePlaces();
    static glm::vec3 FindPointOnMesh(const glm::vec3& position, int radius, int teamId);
    float InfluenceAt(const glm::vec3& position) const;

    WaypointSampler _sampler;
    engine::Ref<engine::Collider> _navMeshCollider;

    bool _inited = false;
    std::vector<glm::vec3> _validPositions;
    engine::Ref<InfluenceMap> _map;  // only in Marrowgate's team battles
};

}  // namespace Bots
