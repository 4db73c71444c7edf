#pragma once

#include "engine/Engine.h"

/// Whether a soldier can walk along straight lines.
struct BotCurrentTransitWaypointsEvent {
    static constexpr float STEP_DISTANCE = .25f;

    /// The navigation mesh lies under all of the line.
    static bool CheckDirection(const glm::vec3& from, const glm::vec3& to);
    /// From the origin, more steps of `first` than of `second` stay on the mesh.
    static bool FirstDirectionLonger(const glm::vec3& origin, const glm::vec3& first, const glm::vec3& second);
};
