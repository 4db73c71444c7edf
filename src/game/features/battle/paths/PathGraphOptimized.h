#pragma once

#include "game/features/battle/paths/GraphText.h"

/// A graph that is read from `assets/resources/GAME/ways/NAME.txt`. A search allocates nothing, and its costs are
/// squared distances: it finds a way quickly, though not always the shortest.
class PathGraphOptimized : public engine::Component, public IPathGraph {
public:
    /// Reads that graph. A text that is missing or faulty is logged, and leaves the graph without waypoints.
    void SetGraphName(std::string name);
    void Init(GraphText graph);
    std::vector<Node> GetNodes();

    bool FindPath(const glm::vec3& start, const glm::vec3& finish, std::vector<Node>& path) override;
    std::optional<Node> GetNearestNode(const glm::vec3& position) const override;
    std::optional<Node> GetNode(const glm::vec3& position) const override;
    std::optional<Node> GetCurrentOrNearestNode(const glm::vec3& position) const override;

    /// 0 without waypoints.
    int GetNearestNodeIndex(const glm::vec3& position) const;
    /// -1 if no sphere holds the position.
    int GetNodeIndex(const glm::vec3& position) const;
    /// Here a sphere's surface counts as outside.
    int GetCurrentOrNearestNodeIndex(const glm::vec3& position) const;

protected:
    void OnWake() override { Read(); }

private:
    /// What a search knows of one waypoint.
    struct Visit {
        float g = std::numeric_limits<float>::max(), f = 0;
        std::size_t direct = 0;  // the waypoint before it
        bool isOpen = false, isClosed = false;
    };

    void Read();
    std::optional<Node> NodeAt(int index) const;
    void ClearData();
    void Expand(std::size_t current, const glm::vec3& goal);
    std::size_t GetNextNodeIndex();

    std::string _graphName;
    bool _isInit = false;
    std::vector<Node> _nodes;
    std::vector<std::vector<int>> _links;
    std::vector<Visit> _visits;
    std::vector<std::size_t> _openListCollection;
};
