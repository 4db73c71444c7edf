/*
 * Tests straight lines by sampling the navigation mesh every 0.25 units. To compare two
 * directions, both lines are lengthened in turn until one of them leaves the mesh.
 */
#include "game/features/battle/bots/waypoints/BotCurrentTransitWaypointsEvent.h"

#include "engine/navigation/NavMesh.h"

bool BotCurrentTransitWaypointsEvent::CheckDirection(const glm::vec3& from, const glm::vec3& to) {
    const glm::vec3 step = engine::Normalized(to - from) * STEP_DISTANCE;
    // Rounded up, so the end is covered: a line of 0.6 takes 3 steps, the last at 0.75. A line
    // without length takes none and passes.
    const int steps = engine::ToInt(std::ceil(glm::distance(from, to) / STEP_DISTANCE));
    for (int taken = 1; taken <= steps; ++taken)
        if (!engine::NavMesh::Sample(from + step * float(taken), STEP_DISTANCE)) return false;
    return true;
}

bool BotCurrentTransitWaypointsEvent::FirstDirectionLonger(const glm::vec3& origin, const glm::vec3& first,
                                                           const glm::vec3& second) {
    if (first == glm::vec3(0)) return false;  // it would never reach an edge
    // The reach multiplies the vectors as given, so they need equal lengths for a comparison of
    // distances.
    for (float reach = 1;; reach += STEP_DISTANCE) {
        // The first direction is tested first, so a tie gives false.
        if (!CheckDirection(origin, origin + first * reach)) return false;
        if (!CheckDirection(origin, origin + second * reach)) return true;
    }
}
