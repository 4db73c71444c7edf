/*
 * Holds a waypoint graph and finds ways over it with a best-first search. The graph comes from a
 * named text or straight from Init, which also sizes the search's working memory. FindPath turns
 * both ends into waypoint indices, expands one waypoint after another from the open set, and then
 * walks the stored predecessors back from where it stopped. The visits and the open set are shared
 * by all searches on this graph and are reset before each new one.
 */
#include "game/features/battle/paths/PathGraphOptimized.h"

#include "game/common/logging/Log.h"
#include "game/state/project/GameManager.h"

using Novaru::Core::Analysis::Log;

COMPONENT(PathGraphOptimized, _graphName);

void PathGraphOptimized::SetGraphName(std::string name) {
    _graphName = std::move(name);
    Read();
}

void PathGraphOptimized::Read() {
    // Without a name the graph is left as it is, to be filled through Init.
    if (_graphName.empty()) return;
    const std::string file = fmt::format("resources/{}/ways/{}.txt", GameManager::CurrentResourcesFolder(), _graphName);
    try {
        const auto text = engine::Resources::Current().Read(file);
        if (!text) throw std::invalid_argument("there is no such file");
        Init(GraphText::Parse(*text));
        engine::LogInfo("PathGraphOptimized: Успешно считан. Точек:{0}", _nodes.size());
    } catch (const std::invalid_argument& fault) {
        // Drops the waypoints of an earlier graph. The flag must be cleared afterwards, because
        // Init sets it; GetNodes then tries to read again.
        Init({});
        _isInit = false;
        Log::Error(this, fmt::format("{}: {}", file, fault.what()));
    }
}

void PathGraphOptimized::Init(GraphText graph) {
    _nodes = std::move(graph.nodes);
    _links = std::move(graph.links);
    _visits.assign(_nodes.size(), {});
    // A waypoint is in the open set at most once, so this room suffices and no search has to
    // enlarge it.
    _openListCollection.reserve(_nodes.size());
    _isInit = true;
}

std::vector<IPathGraph::Node> PathGraphOptimized::GetNodes() {
    if (!_isInit) Read();
    if (!_isInit) Log::Error("PathGraph. Граф не был считан");
    return _nodes;
}

// ---- looking a waypoint up

int PathGraphOptimized::GetNearestNodeIndex(const glm::vec3& position) const {
    const auto distance = [&](const Node& node) { return SquaredDistance(node.position, position); };
    // In an empty graph the search ends where it begins, which gives 0; NodeAt then finds no such
    // waypoint.
    return int(std::ranges::min_element(_nodes, {}, distance) - _nodes.begin());
}

int PathGraphOptimized::GetNodeIndex(const glm::vec3& position) const {
    const auto holding = std::ranges::find_if(_nodes, [&](const Node& node) {
        return SquaredDistance(node.position, position) <= node.Radius * node.Radius;
    });
    return holding == _nodes.end() ? -1 : int(holding - _nodes.begin());
}

/// Does both searches in one pass, because every drone calls this twice in a frame.
int PathGraphOptimized::GetCurrentOrNearestNodeIndex(const glm::vec3& position) const {
    int nearest = 0;
    float least = INFINITY;
    for (int index = 0; const Node& node : _nodes) {
        const float distance = SquaredDistance(node.position, position);
        // The first sphere that holds the position ends the pass, even if the centre of another
        // waypoint is nearer.
        if (distance < node.Radius * node.Radius) return index;
        if (distance < least) std::tie(nearest, least) = std::pair(index, distance);
        ++index;
    }
    return nearest;
}

std::optional<IPathGraph::Node> PathGraphOptimized::NodeAt(int index) const {
    // Covers the -1 of GetNodeIndex as well as the 0 that the other searches give for an empty
    // graph.
    if (index < 0 || index >= std::ssize(_nodes)) return std::nullopt;
    return Node{_nodes[std::size_t(index)].position, _nodes[std::size_t(index)].Radius};
}

std::optional<IPathGraph::Node> PathGraphOptimized::GetNearestNode(const glm::vec3& position) const {
    return NodeAt(GetNearestNodeIndex(position));
}

std::optional<IPathGraph::Node> PathGraphOptimized::GetNode(const glm::vec3& position) const {
    return NodeAt(GetNodeIndex(position));
}

std::optional<IPathGraph::Node> PathGraphOptimized::GetCurrentOrNearestNode(const glm::vec3& position) const {
    return NodeAt(GetCurrentOrNearestNodeIndex(position));
}

// ---- the search

bool PathGraphOptimized::FindPath(const glm::vec3& start, const glm::vec3& finish, std::vector<Node>& path) {
    const auto first = std::size_t(GetCurrentOrNearestNodeIndex(start));
    const auto last = std::size_t(GetCurrentOrNearestNodeIndex(finish));
    std::size_t current = first;
    // If both ends belong to the same waypoint, there is nothing to search and the way is the
    // finish alone.
    if (first != last) {
        ClearData();
        _visits[first].g = 0;
        for (; current != last; current = GetNextNodeIndex()) {
            Expand(current, _nodes[last].position);
            // This must come before the loop's step, since GetNextNodeIndex needs an entry to
            // take. The waypoint expanded last stays current, and the partial way ends there.
            if (_openListCollection.empty()) break;
        }
    }

    const bool isFound = current == last;
    if (isFound) path.push_back({finish});
    for (std::size_t steps = 0; current != first; current = _visits[current].direct) {
        // A way visits each waypoint at most once, so more steps than waypoints mean that the
        // predecessors form a ring.
        if (++steps > _nodes.size()) throw std::logic_error("Зацикливание");
        path.push_back(_nodes[current]);
    }
    return isFound;
}

void PathGraphOptimized::ClearData() {
    _openListCollection.clear();
    std::ranges::fill(_visits, Visit{});
}

void PathGraphOptimized::Expand(std::size_t current, const glm::vec3& goal) {
    _visits[current].isClosed = true;
    for (const int link : _links[current]) {
        const auto index = std::size_t(link);
        Visit& next = _visits[index];
        // The exchange sets the flag and tells whether it was set before, so a waypoint that is
        // already open is not added twice.
        if (!next.isClosed && !std::exchange(next.isOpen, true)) _openListCollection.push_back(index);
        // Squared lengths favour short hops: one of 4 m costs 16, two of 2 m in the same line cost
        // 8.
        const float cost = _visits[current].g + SquaredDistance(_nodes[current].position, _nodes[index].position);
        // At equal cost the earlier predecessor stays. A closed waypoint can still get a cheaper
        // one, but it does not enter the open set again.
        if (next.g <= cost) continue;
        next.g = cost;
        next.f = cost + SquaredDistance(_nodes[index].position, goal);
        next.direct = current;
    }
}

/// Takes the most promising waypoint out of the open set; of equal ones, that which entered first.
std::size_t PathGraphOptimized::GetNextNodeIndex() {
    const auto best =
        std::ranges::min_element(_openListCollection, {}, [this](std::size_t index) { return _visits[index].f; });
    const std::size_t index = *best;
    // Erasing keeps the order of the rest, on which the rule for equal ones depends; filling the
    // gap with the last entry would break it.
    _openListCollection.erase(best);
    _visits[index].isOpen = false;
    return index;
}
