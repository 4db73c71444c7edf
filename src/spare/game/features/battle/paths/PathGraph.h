#pragma once

#include "game/features/battle/paths/IPathGraph.h"

namespace engine {
class Physics;
}

/// One waypoint below a PathGraph.
class PathNode : public engine::Component {
public:
    int ID() const { return _id; }
    void setID(int id) { _id = id; }
    bool IsExclude(int id) const { return std::ranges::count(exclude, id) > 0; }
    float F() const { return G + H; }
    /// Its line in a graph's text: "12.5,0,-3.25,4,False".
    std::string ToString() const;

    float Radius = 1;
    /// The ids of the waypoints to which it does not link.
    std::vector<int> exclude;
    /// CalculateNodesHeight leaves it alone.
    bool isFixedY = false;
    /// Where it stood when it woke.
    glm::vec3 position{0};

    // The state of the last search: the way from the start, the distance to the finish, and the waypoint before.
    float G = 0, H = 0;
    engine::Ref<PathNode> ParentNode;

protected:
    void OnWake() override { position = Owner().WorldPosition(); }

private:
    int _id = 0;
};

/// A graph whose waypoints are placed by hand below it. Two are linked where their spheres overlap.
class PathGraph : public engine::Component, public IPathGraph {
public:
    bool FindPath(const glm::vec3& start, const glm::vec3& finish, std::vector<Node>& path) override;
    std::optional<Node> GetNearestNode(const glm::vec3& position) const override;
    std::optional<Node> GetNode(const glm::vec3& position) const override;
    std::optional<Node> GetCurrentOrNearestNode(const glm::vec3& position) const override;

    /// Numbers and links the waypoints as they stand now.
    void InitLinks();
    /// Puts the waypoints so high above the terrain.
    void CalculateNodesHeight(float height);
    /// The x and z of the two points in which the waypoints' circles cross.
    static std::optional<std::array<glm::vec2, 2>> searchIntersection(const PathNode& a, const PathNode& b);

protected:
    void OnWake() override { InitLinks(); }

private:
    PathNode* Containing(const glm::vec3& position) const;
    PathNode* Nearest(const glm::vec3& position) const;
    PathNode* CurrentOrNearest(const glm::vec3& position) const;
    PathNode* Search(PathNode& first, const PathNode& last, const glm::vec3& finish);

    engine::Inject<engine::Physics> _physics;
    std::vector<engine::Ref<PathNode>> _nodes;
    std::vector<std::vector<engine::Ref<PathNode>>> _nodesLink;  // by id
};
