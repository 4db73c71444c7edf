/*
 * Links waypoints into a graph and finds routes through it. InitLinks numbers the waypoints, and
 * from then on an id is an index into both _nodes and _nodesLink. Containing and Nearest turn a
 * position into a waypoint, and the public queries hand out copies of its place and radius.
 * FindPath runs Search between two such waypoints and reads the route back along ParentNode. The
 * search keeps its costs in the waypoints themselves, so a graph can serve only one search at a
 * time.
 */
#include "game/features/battle/paths/PathGraph.h"

#include "engine/physics/Physics.h"

using namespace engine;

COMPONENT(PathNode, Radius, exclude, isFixedY);
COMPONENT(PathGraph);

namespace {
constexpr float GROUND_RAY_LENGTH = 20;

glm::vec3 PlaceOf(const PathNode& node) { return node.Owner().WorldPosition(); }

std::optional<IPathGraph::Node> Describe(const PathNode* node) {
    if (!node) return std::nullopt;
    return IPathGraph::Node{node->position, node->Radius};
}
}  // namespace

std::string PathNode::ToString() const {
    return fmt::format("{},{},{},{},{}", position.x, position.y, position.z, Radius, isFixedY ? "True" : "False");
}

void PathGraph::InitLinks() {
    const std::vector<PathNode*> found = Owner().GetAllBelow<PathNode>();
    _nodes.assign(found.begin(), found.end());
    for (int id = 0; const Ref<PathNode>& node : _nodes) {
        node->Owner().SetName(fmt::format("node {}", id));
        node->setID(id++);
    }
    _nodesLink.clear();
    // Linking waits for a pass of its own because exclude refers to the new ids. Links have a
    // direction: if 3 excludes 5 but 5 does not exclude 3, the way from 5 to 3 stays open.
    for (const Ref<PathNode>& node : _nodes) {
        auto& links = _nodesLink.emplace_back();
        for (const Ref<PathNode>& other : _nodes)
            if (other->ID() != node->ID() && !node->IsExclude(other->ID()) &&
                glm::distance(PlaceOf(*node), PlaceOf(*other)) < node->Radius + other->Radius)
                links.push_back(other);
    }
}

// Where spheres overlap, the waypoint with the lowest id is taken, not the closest.
PathNode* PathGraph::Containing(const glm::vec3& position) const {
    for (const Ref<PathNode>& node : _nodes)
        if (SquaredDistance(node->position, position) <= node->Radius * node->Radius) return node.Get();
    return nullptr;
}

PathNode* PathGraph::Nearest(const glm::vec3& position) const {
    const auto nearest = std::ranges::min_element(
        _nodes, {}, [&](const Ref<PathNode>& node) { return SquaredDistance(node->position, position); });
    return nearest == _nodes.end() ? nullptr : nearest->Get();
}

PathNode* PathGraph::CurrentOrNearest(const glm::vec3& position) const {
    PathNode* current = Containing(position);
    return current ? current : Nearest(position);
}

std::optional<PathGraph::Node> PathGraph::GetNode(const glm::vec3& position) const {
    return Describe(Containing(position));
}

std::optional<PathGraph::Node> PathGraph::GetNearestNode(const glm::vec3& position) const {
    return Describe(Nearest(position));
}

std::optional<PathGraph::Node> PathGraph::GetCurrentOrNearestNode(const glm::vec3& position) const {
    return Describe(CurrentOrNearest(position));
}

// Appends the route backwards, from the finish to the waypoint after the first, without clearing
// the path. If the search ends short of the last waypoint, the result is false, yet the way to
// where it ended is still appended. An empty graph adds nothing.
bool PathGraph::FindPath(const glm::vec3& start, const glm::vec3& finish, std::vector<Node>& path) {
    PathNode *first = CurrentOrNearest(start), *last = CurrentOrNearest(finish);
    if (!first || !last) return false;
    const PathNode* end = Search(*first, *last, finish);
    if (end == last) path.push_back({finish});
    for (const PathNode* node = end; node != first; node = node->ParentNode.Get()) path.push_back(*Describe(node));
    return end == last;
}

/// A*; returns the waypoint at which it ended.
PathNode* PathGraph::Search(PathNode& first, const PathNode& last, const glm::vec3& finish) {
    for (const Ref<PathNode>& node : _nodes) node->G = std::numeric_limits<float>::max();
    first.G = 0;
    first.H = glm::distance(PlaceOf(first), finish);

    std::vector<PathNode*> open;
    std::vector<bool> wasOpened(_nodes.size());
    PathNode* current = &first;
    while (current != &last) {
        for (const Ref<PathNode>& next : _nodesLink[std::size_t(current->ID())]) {
            // A waypoint enters the list at most once. Its costs are filled in below, before the
            // next choice compares them.
            if (!wasOpened[std::size_t(next->ID())]) open.push_back(next.Get());
            wasOpened[std::size_t(next->ID())] = true;
            const float cost = current->G + glm::distance(PlaceOf(*current), PlaceOf(*next));
            // The start has a G of 0, which no cost can undercut, so it gets no parent in this
            // search and FindPath's walk back ends there.
            if (next->G <= cost) continue;
            next->ParentNode = current;
            next->G = cost;
            next->H = glm::distance(PlaceOf(*next), finish);
        }
        if (open.empty()) break;
        const auto best = std::ranges::min_element(open, {}, &PathNode::F);
        current = *best;
        open.erase(best);
    }
    return current;
}

// A waypoint with no terrain within the ray's length below it keeps its height. The links are not
// rebuilt here.
void PathGraph::CalculateNodesHeight(float height) {
    for (const Ref<PathNode>& node : _nodes) {
        if (node->isFixedY) continue;
        const auto ground =
            _physics->Raycast(node->position, {0, -1, 0}, GROUND_RAY_LENGTH, LayerMask::Of({"Terrain"}));
        if (!ground) continue;
        node->position.y = ground->point.y + height;
        node->Owner().SetWorldPosition(node->position);
    }
}

std::optional<std::array<glm::vec2, 2>> PathGraph::searchIntersection(const PathNode& a, const PathNode& b) {
    const float distance = glm::distance(a.position, b.position);
    if (distance > a.Radius + b.Radius || distance < std::min(a.Radius, b.Radius)) return std::nullopt;
    // The foot of the common chord lies on the line between the centres, and along is negative
    // when it lies towards b. With a at (0, 0), b at (8, 0), equal heights and both radii 5, along
    // is -4 and the half chord 3, so the points are (4, -3) and (4, 3).
    const float along = (b.Radius * b.Radius - a.Radius * a.Radius - distance * distance) / (2 * distance);
    const float squaredHalfChord = a.Radius * a.Radius - along * along;
    if (!(squaredHalfChord >= 0)) return std::nullopt;  // one circle lies inside the other

    const glm::vec2 centre(a.position.x, a.position.z);
    const glm::vec2 towards = (glm::vec2(b.position.x, b.position.z) - centre) / distance;
    const glm::vec2 foot = centre - along * towards;
    const glm::vec2 across = std::sqrt(squaredHalfChord) * glm::vec2(towards.y, -towards.x);
    return std::array{foot + across, foot - across};
}
