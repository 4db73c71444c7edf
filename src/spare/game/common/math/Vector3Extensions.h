#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"

namespace Novaru {

/// One of the three coordinates.
NAMED_ENUM(Axis, int, X, Y, Z)

}  // namespace Novaru

/// Helpers that return modified copies of vectors.
namespace Vector3Extensions {

inline glm::vec3 SetX(const glm::vec3& vector, float x) { return {x, vector.y, vector.z}; }
inline glm::vec3 SetY(const glm::vec3& vector, float y) { return {vector.x, y, vector.z}; }
inline glm::vec3 SetZ(const glm::vec3& vector, float z) { return {vector.x, vector.y, z}; }
inline glm::vec3 AddX(const glm::vec3& vector, float x) { return SetX(vector, vector.x + x); }
inline glm::vec3 AddY(const glm::vec3& vector, float y) { return SetY(vector, vector.y + y); }
inline glm::vec3 AddZ(const glm::vec3& vector, float z) { return SetZ(vector, vector.z + z); }
/// Throws for a number that is no axis.
inline glm::vec3 SetAxes(glm::vec3 vector, Novaru::Axis axis, float value) {
    *std::array{&vector.x, &vector.y, &vector.z}.at(std::size_t(axis)) = value;
    return vector;
}

/// The vector's normalized horizontal direction; zero if it has none.
inline glm::vec3 GetHorizontalIdentity(const glm::vec3& vector) { return engine::Normalized(SetY(vector, 0)); }
/// Straight up, straight down, or zero.
inline glm::vec3 GetVerticalIdentity(const glm::vec3& vector) { return engine::Normalized(glm::vec3(0, vector.y, 0)); }
inline glm::vec3 RotatePointAroundPivot(const glm::vec3& point, const glm::vec3& pivot, const glm::vec3& degrees) {
    return pivot + engine::FromEuler(degrees) * (point - pivot);
}
inline bool IsNaNAny(const glm::vec3& vector) { return glm::any(glm::isnan(vector)); }

}  // namespace Vector3Extensions
