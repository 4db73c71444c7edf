#pragma once
#include <glm/vec3.hpp>
#include <vector>

namespace engine {

/// A way over the navigation mesh.
struct NavPath {
    /// A partial path ends as near to its goal as the mesh allows; an invalid one has no corners.
    enum class Status { Invalid, Partial, Complete };

    float Length() const;

    Status status = Status::Invalid;
    std::vector<glm::vec3> corners;  // the first is the start
};

}  // namespace engine
