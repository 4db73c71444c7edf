#pragma once
#include <memory>
#include <vector>

#include "engine/core/Math.h"

class dtNavMesh;

namespace engine {

/// Frees what Detour has allocated.
struct DetourFree {
    void operator()(dtNavMesh* mesh) const;
};
using BakedMesh = std::unique_ptr<dtNavMesh, DetourFree>;

/// Finds where a soldier can walk on the triangles (three corners each) that lie within the bounds. Runs on any thread.
/// None if there is no such place. Every polygon has the flags 0.
BakedMesh BakeNavMesh(const std::vector<glm::vec3>& triangles, const Bounds& within);

}  // namespace engine
