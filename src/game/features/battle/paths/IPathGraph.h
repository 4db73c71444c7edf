#pragma once

#include "engine/Engine.h"

/// A map's waypoints, over which drones find their way. It lies on the object tagged "Graph Map".
class IPathGraph {
public:
    /// A waypoint's sphere, or one point of a found way.
    struct Node {
        bool operator==(const Node&) const = default;

        glm::vec3 position{0};
        float Radius = 0;
        bool isFixedY = false;
    };

    /// Appends the way backwards: the finish itself, then the waypoints, without the one at the start. If the finish
    /// cannot be reached, it appends the way to where the search ended, and returns false.
    virtual bool FindPath(const glm::vec3& start, const glm::vec3& finish, std::vector<Node>& path) = 0;
    virtual std::optional<Node> GetNearestNode(const glm::vec3& position) const = 0;
    /// The first waypoint whose sphere holds the position.
    virtual std::optional<Node> GetNode(const glm::vec3& position) const = 0;
    virtual std::optional<Node> GetCurrentOrNearestNode(const glm::vec3& position) const = 0;

protected:
    ~IPathGraph() = default;
};

inline float SquaredDistance(const glm::vec3& from, const glm::vec3& to) { return glm::dot(to - from, to - from); }
