#pragma once
#include <recastnavigation/DetourCrowd.h>

#include "engine/navigation/NavSurface.h"

namespace engine {

/// Steers agents along their ways and around each other. Members are known by their slots.
/// Only the navigation's own source files include this.
class Crowd {
public:
    static constexpr int CAPACITY = 64;
    /// How an agent moves in the next step.
    struct Steering {
        float radius, speed;
        bool ignoresNeighbours;
    };

    Crowd(BakedMesh mesh, std::span<const glm::vec3> places);
    NavSurface& Surface() { return _surface; }

    /// None if the crowd is full, or for an agent that is not on the mesh.
    std::optional<int> AddAgent(const glm::vec3& place);
    std::optional<int> AddObstacle();
    void Remove(int slot) { _crowd.removeAgent(slot); }
    void PlaceObstacle(int slot, const glm::vec3& foot, float radius, float height, const glm::vec3& velocity);

    /// Searches the whole way at once. False if there is none; the agent then stands.
    bool SetGoal(int slot, const glm::vec3& goal);
    void ClearGoal(int slot) { _crowd.resetMoveTarget(slot); }
    void Steer(int slot, const Steering& steering);
    void Step(float seconds);

    glm::vec3 PlaceOf(int slot) const;
    glm::vec3 VelocityOf(int slot) const;
    /// The level direction in which the agent wanted to go in the last step.
    glm::vec3 HeadingOf(int slot) const;
    /// Whether the end of the agent's way is no farther than this, and on the same floor.
    bool IsNearGoal(int slot, float distance) const;
    void FindCorners(int slot, std::vector<glm::vec3>& corners) const;
    bool AreNeighbours(int slot, int other) const;

private:
    dtCrowdAgent& At(int slot) const { return *_crowd.getEditableAgent(slot); }
    std::optional<int> Add(const glm::vec3& place);
    bool HasNearNeighbour(const dtCrowdAgent& agent) const;

    NavSurface _surface;
    mutable dtCrowd _crowd;  // it has no const access to its members
};

}  // namespace engine
