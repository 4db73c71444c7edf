#pragma once

#include "engine/Engine.h"

namespace Bots {

/// Spreads points evenly over the navigation mesh.
struct WaypointSampler {
    /// One point for each node of a lattice over the region, except where another lies within 0.9 steps.
    std::vector<glm::vec3> CalculateValidPositions(const engine::Bounds& region) const;

    /// The lattice has levels all through the region's height, not only one in its middle.
    bool complexTerrain = false;
    /// How far from a node the mesh is sought.
    float maxDistance = 2;
    float stepSize = 2;
};

}  // namespace Bots
