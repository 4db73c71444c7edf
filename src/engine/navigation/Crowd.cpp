#include "engine/navigation/Crowd.h"

#include <glm/gtc/type_ptr.hpp>

namespace engine {

namespace {

constexpr float USUAL_RADIUS = 1, LARGEST_RADIUS = 2, SMALLEST_RADIUS = .05f;
constexpr float AGENT_HEIGHT = 1.8f, ACCELERATION = 30, FASTEST = 50;
constexpr float NEIGHBOUR_RANGE = 3, NO_RANGE = 1e-3f;
constexpr float AVOIDING_GAP = 1.2f;  // between two members' rims
constexpr float SHORTCUT_RANGE = 12;
constexpr float LONGEST_STEP = .05f;  // seconds

float Bounded(float value, float least, float most) { return value >= least ? std::min(value, most) : least; }

}  // namespace

Crowd::Crowd(BakedMesh mesh, std::span<const glm::vec3> places) : _surface(std::move(mesh), places) {
    if (!_crowd.init(CAPACITY, USUAL_RADIUS, &_surface.Mesh())) throw std::bad_alloc();
    dtObstacleAvoidanceParams avoidance = *_crowd.getObstacleAvoidanceParams(0);
    avoidance.velBias = .5f;
    avoidance.horizTime = 1;
    avoidance.adaptiveDepth = 2;
    _crowd.setObstacleAvoidanceParams(0, &avoidance);
}

std::optional<int> Crowd::Add(const glm::vec3& place) {
    const dtCrowdAgentParams params{.radius = SMALLEST_RADIUS,
                                    .height = AGENT_HEIGHT,
                                    .maxAcceleration = ACCELERATION,
                                    .collisionQueryRange = NEIGHBOUR_RANGE,
                                    .pathOptimizationRange = SHORTCUT_RANGE};
    const int slot = _crowd.addAgent(&place.x, &params);
    return slot >= 0 ? std::optional(slot) : std::nullopt;
}

std::optional<int> Crowd::AddAgent(const glm::vec3& place) {
    const auto spot = _surface.Nearest(place, NavSurface::STANDING_REACH);
    return spot ? Add(spot->point) : std::nullopt;
}

/// Detour moves no member in the invalid state, but the others still avoid it.
std::optional<int> Crowd::AddObstacle() {
    const auto slot = Add({0, 0, 0});
    if (slot) At(*slot).state = DT_CROWDAGENT_STATE_INVALID;
    return slot;
}

void Crowd::PlaceObstacle(int slot, const glm::vec3& foot, float radius, float height, const glm::vec3& velocity) {
    dtCrowdAgent& obstacle = At(slot);
    obstacle.params.radius = Bounded(radius, SMALLEST_RADIUS, LARGEST_RADIUS);
    obstacle.params.height = height;
    for (int axis = 0; axis < 3; ++axis) {
        obstacle.npos[axis] = foot[axis];
        obstacle.vel[axis] = obstacle.dvel[axis] = velocity[axis];
    }
}

/// Detour's own request would spread the search over frames, and set off in a guessed direction meanwhile.
bool Crowd::SetGoal(int slot, const glm::vec3& goal) {
    ClearGoal(slot);
    dtCrowdAgent& agent = At(slot);
    const auto way = _surface.FindCorridor({agent.corridor.getFirstPoly(), PlaceOf(slot)}, goal);
    if (!way) return false;
    agent.corridor.setCorridor(&way->end.x, way->polygons.data(), int(way->polygons.size()));
    agent.targetState = DT_CROWDAGENT_TARGET_VALID;
    agent.targetRef = way->polygons.back();
    std::copy_n(&way->end.x, 3, agent.targetPos);
    return true;
}

/// Avoidance is on only near a neighbour: it also shuns walls, and would halt an agent short of a goal beside one.
void Crowd::Steer(int slot, const Steering& steering) {
    dtCrowdAgent& agent = At(slot);
    dtCrowdAgentParams& params = agent.params;
    params.radius = Bounded(steering.radius, SMALLEST_RADIUS, LARGEST_RADIUS);
    params.maxSpeed = Bounded(steering.speed, 0, FASTEST);
    params.collisionQueryRange = steering.ignoresNeighbours ? NO_RANGE : NEIGHBOUR_RANGE;
    params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OPTIMIZE_VIS;
    if (params.maxSpeed > 0 && !steering.ignoresNeighbours && HasNearNeighbour(agent))
        params.updateFlags |= DT_CROWD_OBSTACLE_AVOIDANCE;
}

bool Crowd::HasNearNeighbour(const dtCrowdAgent& agent) const {
    return std::ranges::any_of(std::span(agent.neis, std::size_t(agent.nneis)), [&](const dtCrowdNeighbour& each) {
        return std::sqrt(each.dist) < agent.params.radius + At(each.idx).params.radius + AVOIDING_GAP;
    });
}

bool Crowd::AreNeighbours(int slot, int other) const {
    const std::span neighbours(At(slot).neis, std::size_t(At(slot).nneis));
    return std::ranges::find(neighbours, other, &dtCrowdNeighbour::idx) != neighbours.end();
}

void Crowd::Step(float seconds) {
    const int steps = CeilToInt(seconds / LONGEST_STEP);
    for (int i = 0; i < steps; ++i) _crowd.update(seconds / float(steps), nullptr);
    // Detour keeps an agent's old height while it slides along the edge of the mesh.
    for (int slot = 0; slot < CAPACITY; ++slot) {
        dtCrowdAgent& agent = At(slot);
        if (agent.active && agent.state == DT_CROWDAGENT_STATE_WALKING)
            agent.npos[1] = _surface.ClosestOn(agent.corridor.getFirstPoly(), PlaceOf(slot)).y;
    }
}

glm::vec3 Crowd::PlaceOf(int slot) const { return glm::make_vec3(At(slot).npos); }

glm::vec3 Crowd::VelocityOf(int slot) const { return glm::make_vec3(At(slot).vel); }

glm::vec3 Crowd::HeadingOf(int slot) const { return Normalized(glm::make_vec3(At(slot).dvel)); }

bool Crowd::IsNearGoal(int slot, float distance) const {
    const dtCrowdAgent& agent = At(slot);
    const glm::vec3 offset = glm::make_vec3(agent.targetPos) - PlaceOf(slot);
    return std::hypot(offset.x, offset.z) <= distance && std::abs(offset.y) < AGENT_HEIGHT / 2;
}

void Crowd::FindCorners(int slot, std::vector<glm::vec3>& corners) const {
    const dtPathCorridor& corridor = At(slot).corridor;
    _surface.FindCorners(PlaceOf(slot), {corridor.getPath(), std::size_t(corridor.getPathCount())},
                         glm::make_vec3(corridor.getTarget()), corners);
}

}  // namespace engine
