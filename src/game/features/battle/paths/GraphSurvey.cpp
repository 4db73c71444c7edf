/*
 * Builds a waypoint graph out of the world's colliders and the sampled ground. Each ground
 * position is lifted, moved aside if a wall is too near, and dropped if no nearby place is free.
 * Pairs of waypoints are then linked by a sphere cast, and the largest connected part is
 * renumbered and returned. The component at the end runs this once and hands the result to the
 * path graph.
 */
#include "game/features/battle/paths/GraphSurvey.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/bots/waypoints/WaypointSampler.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/paths/PathGraphOptimized.h"

using namespace engine;

namespace {
// All in metres.
constexpr float HEIGHT = 2, RADIUS = 1, STEP = 3, LONGEST_LINK = 5;
constexpr float ROOM_AT_A_WAYPOINT = .8f, ROOM_ON_A_LINK = .55f, NUDGE = .6f;

LayerMask Solids() { return LayerMask::Of({"Terrain", "Default", "OutOfMap"}); }

/// The place itself, or one beside it, if that keeps clear of the walls.
std::optional<glm::vec3> WithRoom(const glm::vec3& place) {
    // Zero comes first on both axes, so the place itself wins if it is free. After it come eight
    // neighbours, the corner ones about .85 m away.
    for (const float x : {0.f, -NUDGE, NUDGE})
        for (const float z : {0.f, -NUDGE, NUDGE}) {
            glm::vec3 moved = place + glm::vec3(x, 0, z);
            if (Physics::Current().OverlapSphere(moved, ROOM_AT_A_WAYPOINT, Solids(), Triggers::Ignore).empty())
                return moved;
        }
    return std::nullopt;
}

bool CanLink(const glm::vec3& from, const glm::vec3& to) {
    // The length is tested first, which spares far pairs the cast. An offset of 3 m on two axes
    // gives 18, within the 25 allowed; 6 m on one axis gives 36 and fails.
    return SquaredDistance(from, to) <= LONGEST_LINK * LONGEST_LINK &&
           !Physics::Current().SphereCast(from, ROOM_ON_A_LINK, to - from, glm::distance(from, to), Solids(),
                                          Triggers::Ignore);
}

void AddLinks(GraphText& graph) {
    graph.links.resize(graph.nodes.size());
    for (std::size_t from = 0; from < graph.nodes.size(); ++from)
        for (std::size_t to = 0; to < from; ++to) {
            if (!CanLink(graph.nodes[from].position, graph.nodes[to].position)) continue;
            // Each pair is tried once but entered on both sides. LargestPart relies on this: with
            // one-way links, what it finds would depend on where it starts.
            graph.links[from].push_back(int(to));
            graph.links[to].push_back(int(from));
        }
}

/// The indices of the waypoints in the largest connected part.
std::vector<int> LargestPart(const GraphText& graph) {
    std::vector<bool> isSeen(graph.nodes.size());
    std::vector<int> largest;
    for (int first = 0; first < std::ssize(graph.nodes); ++first) {
        if (isSeen[first]) continue;
        isSeen[first] = true;
        std::vector<int> part{first};
        // The part is also the queue of the search: it grows while the loop walks it, so it is
        // read by index and not by iterator.
        for (std::size_t next = 0; next < part.size(); ++next)
            for (const int link : graph.links[part[next]]) {
                if (!isSeen[link]) part.push_back(link);
                isSeen[link] = true;
            }
        // Of equally large parts the first stays. Without waypoints the result is empty.
        if (part.size() > largest.size()) largest = std::move(part);
    }
    return largest;
}

GraphText Only(const GraphText& graph, const std::vector<int>& part) {
    std::vector<int> newIndices(graph.nodes.size());
    // For the part {4, 7, 2}, waypoint 4 becomes 0, 7 becomes 1 and 2 becomes 2.
    for (int next = 0; const int index : part) newIndices[index] = next++;
    GraphText kept;
    for (const int index : part) {
        kept.nodes.push_back(graph.nodes[index]);
        // Links never lead out of a connected part, so each of them has a new index here.
        for (int& link : kept.links.emplace_back(graph.links[index])) link = newIndices[link];
    }
    return kept;
}
}  // namespace

GraphText SurveyGraph(const Bounds& region) {
    GraphText graph;
    const Bots::WaypointSampler sampler{.complexTerrain = true, .stepSize = STEP};
    for (const glm::vec3& ground : sampler.CalculateValidPositions(region))
        if (const auto place = WithRoom(ground + glm::vec3(0, HEIGHT, 0))) graph.nodes.push_back({*place, RADIUS});
    AddLinks(graph);
    return Only(graph, LargestPart(graph));
}

/// Fills a graph from the navigation mesh when the battle starts, so that a map stores none.
class GraphSurvey : public Component {
protected:
    void OnStart() override { Fill(); }

private:
    /// Runs after the map's first frame, during which a worker thread bakes the navigation mesh.
    Routine Fill() {
        co_await EndOfFrame();
        _graph->Init(SurveyGraph(_waypoints->Region()));
    }

    Ref<PathGraphOptimized> _graph;
    Ref<Bots::WaypointsManager> _waypoints;
};

COMPONENT(GraphSurvey, _graph, _waypoints);
