/*
 * Fills a box around its owner with soldiers and keeps them running between random places on the
 * navigation mesh. A runner without a path, and with none being calculated, is sent on in the next
 * frame update. The score tells an arrival from a failed attempt by hasGoal, which is set only
 * when a destination was accepted.
 */
#include "game/features/diagnostics/yard/YardRunners.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "game/features/diagnostics/yard/YardScore.h"

using namespace engine;

COMPONENT(YardRunners, _score, _runner, _count, _area);

namespace {

constexpr int TRIES_FOR_A_PLACE = 50;
constexpr float SAMPLE_DISTANCE = 1, SHORTEST_RUN = 4;
constexpr float TURN_SPEED = 540, SLOWEST_TURNING_RUN = .5f;

void FaceTheWay(NavAgent& agent) {
    // Uses only the level part of the velocity, so that a body stays upright on slopes.
    const glm::vec3 velocity = ProjectOnPlane(agent.Velocity(), {0, 1, 0});
    // At a near standstill the direction means little, and a zero velocity has none to look along.
    if (glm::length(velocity) < SLOWEST_TURNING_RUN) return;
    SceneObject& body = agent.Owner();
    // At 540 degrees per second, turning right round takes a third of a second.
    body.SetRotation(RotateTowards(body.Rotation(), LookRotation(velocity), TURN_SPEED * float(Time().delta)));
}

}  // namespace

void YardRunners::OnStart() {
    for (int i = 0; i < _count; ++i) {
        const auto place = RandomPlace();
        // A runner for whom no place is found is left out, so fewer than _count may appear.
        if (!place) continue;
        SceneObject& soldier = _runner.CloneTo(Owner(), [&](SceneObject& copy) { copy.SetWorldPosition(*place); });
        _runners.push_back({soldier.Get<NavAgent>()});
        _runners.back().agent->priority = i + 1;
    }
}

void YardRunners::OnFrame() {
    // Has to come before the loop, which dereferences each agent.
    std::erase_if(_runners, [](const Runner& runner) { return !runner.agent; });
    for (Runner& runner : _runners) {
        NavAgent& agent = *runner.agent;
        // Without the pending test, a runner still waiting for his path would be given a new goal
        // and counted as arrived.
        if (!agent.HasPath() && !agent.IsPathPending()) SendOn(runner);
        FaceTheWay(agent);
    }
}

void YardRunners::SendOn(Runner& runner) {
    if (runner.hasGoal) ++_score->arrivals;
    const auto goal = RandomPlace();
    // A goal nearer than 4 is turned down; hasGoal is then false, so the next frame tries again
    // without counting an arrival.
    const bool isFar = goal && glm::distance(*goal, runner.agent->Owner().WorldPosition()) >= SHORTEST_RUN;
    runner.hasGoal = isFar && runner.agent->SetDestination(*goal);
}

std::optional<glm::vec3> YardRunners::RandomPlace() const {
    Random& random = Random::Current();
    for (int i = 0; i < TRIES_FOR_A_PLACE; ++i) {
        // Shares of -.5 to .5 centre the box on the owner: an _area of 20 along x reaches from -10
        // to 10 in his local space.
        const glm::vec3 shares{random.Range(-.5f, .5f), random.Range(-.5f, .5f), random.Range(-.5f, .5f)};
        if (const auto place = NavMesh::Sample(Owner().ToWorld(shares * _area), SAMPLE_DISTANCE)) return place;
    }
    // Reached when none of the 50 points had the mesh within SAMPLE_DISTANCE, so callers must
    // expect an empty result.
    return std::nullopt;
}
