#include "engine/core/Math.h"

namespace engine {

bool Approximately(float a, float b) {
    constexpr float LEAST = std::numeric_limits<float>::denorm_min() * 8;
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), LEAST);
}

glm::quat FromEuler(const glm::vec3& degrees) {
    glm::vec3 angles = glm::radians(degrees);
    return glm::angleAxis(angles.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angles.x, glm::vec3(1, 0, 0)) *
           glm::angleAxis(angles.z, glm::vec3(0, 0, 1));
}

glm::vec3 ToEuler(const glm::quat& rotation) {
    glm::dmat3 axes = glm::mat3_cast(glm::normalize(glm::dquat(rotation)));
    glm::dvec3 angles(std::asin(Clamp(-axes[2].y, -1, 1)), 0, 0);
    if (std::abs(axes[2].y) < 0.9999999) {
        angles.y = std::atan2(axes[2].x, axes[2].z);
        angles.z = std::atan2(axes[0].y, axes[1].y);
    } else {
        angles.y = std::atan2(-axes[0].z, axes[0].x);  // straight up or down, yaw and roll are one
    }
    glm::vec3 degrees = glm::degrees(angles);
    for (int axis = 0; axis < 3; ++axis)
        degrees[axis] = degrees[axis] < -1e-4f ? degrees[axis] + 360 : std::max(0.f, degrees[axis]);
    return degrees;
}

glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up) {
    glm::vec3 z = Normalized(forward), x = Normalized(glm::cross(up, z));
    if (z == glm::vec3(0)) return {1, 0, 0, 0};
    if (x == glm::vec3(0))
        x = Normalized(glm::cross(std::abs(z.z) < .9f ? glm::vec3(0, 0, -z.y) : glm::vec3(0, 1, 0), z));
    if (x == glm::vec3(0)) x = {0, 0, -z.x};
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Bounds Bounds::Transformed(const glm::mat4& matrix) const {
    glm::vec3 spread(0);
    for (int axis = 0; axis < 3; ++axis) spread += glm::abs(glm::vec3(matrix[axis]) * size[axis]);
    return {matrix * glm::vec4(center, 1), spread};
}

}  // namespace engine
