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

bool IsFinite(const glm::vec3& vector) {
    return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}
bool IsFinite(const glm::quat& rotation) {
    return IsFinite(glm::vec3(rotation.x, rotation.y, rotation.z)) && std::isfinite(rotation.w);
}

glm::vec3 ClampLength(const glm::vec3& vector, float longest) {
    float length = glm::length(vector);
    return length > longest && length > 0 ? vector * (longest / length) : vector;
}

glm::vec3 ProjectOnPlane(const glm::vec3& vector, const glm::vec3& normal) {
    glm::vec3 unit = Normalized(normal);
    return vector - unit * glm::dot(vector, unit);
}

float Repeat(float value, float length) {
    return length > 0 ? Clamp(value - std::floor(value / length) * length, 0, length) : 0;
}
float PingPong(float value, float length) { return length - std::abs(Repeat(value, length * 2) - length); }

float DeltaAngle(float from, float to) {
    float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

float Angle(const glm::vec3& from, const glm::vec3& to) {
    float sine = glm::length(glm::cross(from, to)), cosine = glm::dot(from, to);
    return sine == 0 && cosine == 0 ? 0 : glm::degrees(std::atan2(sine, cosine));
}
float Angle(const glm::quat& from, const glm::quat& to) {
    glm::quat turn = glm::conjugate(from) * to;
    return glm::degrees(2 * std::atan2(glm::length(glm::vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

glm::quat AngleAxis(float degrees, const glm::vec3& axis) {
    glm::vec3 unit = Normalized(axis);
    return unit == glm::vec3(0) ? glm::quat(1, 0, 0, 0) : glm::angleAxis(glm::radians(degrees), unit);
}

/// The axis of the shortest turn between two directions. For opposite ones it is as near to upright as it can be.
static glm::vec3 AxisBetween(const glm::vec3& from, const glm::vec3& to) {
    glm::vec3 axis = Normalized(glm::cross(Normalized(from), Normalized(to)));
    return axis == glm::vec3(0) ? LookRotation(from) * glm::vec3(0, 1, 0) : axis;
}

glm::quat FromToRotation(const glm::vec3& from, const glm::vec3& to) {
    return AngleAxis(Angle(from, to), AxisBetween(from, to));
}

glm::quat Slerp(const glm::quat& from, const glm::quat& to, float share) {
    return glm::normalize(glm::slerp(from, to, Clamp01(share)));
}

float MoveTowards(float current, float goal, float step) {
    return std::abs(goal - current) <= step ? goal : current + (goal < current ? -step : step);
}
glm::vec3 MoveTowards(const glm::vec3& current, const glm::vec3& goal, float step) {
    float distance = glm::distance(current, goal);
    return distance <= step || distance == 0 ? goal : current + (goal - current) * (step / distance);
}
glm::quat RotateTowards(const glm::quat& current, const glm::quat& goal, float degrees) {
    float angle = Angle(current, goal);
    return angle <= degrees || angle == 0 ? goal : Slerp(current, goal, degrees / angle);
}
glm::vec3 RotateTowards(const glm::vec3& current, const glm::vec3& goal, float degrees) {
    return AngleAxis(std::min(degrees, Angle(current, goal)), AxisBetween(current, goal)) * current;
}

glm::vec3 SmoothDamp(const glm::vec3& current, const glm::vec3& goal, glm::vec3& velocity, float smoothTime,
                     float seconds) {
    if (seconds <= 0) return current;
    smoothTime = std::max(smoothTime, 1e-4f);
    // The spring's exact solution, so the path is the same at every frame rate.
    float frequency = 2 / smoothTime, decay = std::exp(-frequency * seconds);
    glm::vec3 stretch = current - goal;
    glm::vec3 drift = (velocity + stretch * frequency) * seconds;
    glm::vec3 next = goal + (stretch + drift) * decay;
    velocity = (velocity - drift * frequency) * decay;
    if (glm::dot(goal - current, next - goal) <= 0) return next;
    velocity = glm::vec3(0);
    return goal;
}

float SmoothDamp(float current, float goal, float& velocity, float smoothTime, float seconds) {
    glm::vec3 along(velocity, 0, 0);
    float next = SmoothDamp({current, 0, 0}, {goal, 0, 0}, along, smoothTime, seconds).x;
    velocity = along.x;
    return next;
}

float SmoothDampAngle(float current, float goal, float& velocity, float smoothTime, float seconds) {
    return SmoothDamp(current, current + DeltaAngle(current, goal), velocity, smoothTime, seconds);
}

Bounds Bounds::Transformed(const glm::mat4& matrix) const {
    glm::vec3 spread(0);
    for (int axis = 0; axis < 3; ++axis) spread += glm::abs(glm::vec3(matrix[axis]) * size[axis]);
    return {matrix * glm::vec4(center, 1), spread};
}

}  // namespace engine
