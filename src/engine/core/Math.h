#pragma once
#include <algorithm>
#include <cmath>
#include <concepts>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>

/// Numbers, vectors and angles as the game counts with them: x right, y up, z forward; angles in degrees.
namespace engine {

/// Cuts off the fraction. A value outside the type's range gives the nearest limit, NaN gives 0.
template <std::integral Integer = int> Integer ToInt(double value) {
    using Limits = std::numeric_limits<Integer>;
    if (std::isnan(value)) return 0;
    if (value <= double(Limits::min())) return Limits::min();
    return value >= double(Limits::max()) ? Limits::max() : Integer(value);
}
/// Halves go to the even neighbour.
template <std::floating_point Number> Number Round(Number value) { return std::nearbyint(value); }
inline int RoundToInt(double value) { return ToInt(Round(value)); }
inline int CeilToInt(double value) { return ToInt(std::ceil(value)); }

/// Unlike std::clamp, it allows bounds in the wrong order: the lower one is tested first.
template <class T> T Clamp(T value, std::type_identity_t<T> least, std::type_identity_t<T> most) {
    return value < least ? least : value > most ? most : value;
}
inline float Clamp01(float value) { return Clamp(value, 0, 1); }
/// The share is kept between 0 and 1.
template <class T> T Lerp(const T& from, const T& to, float share) { return from + (to - from) * Clamp01(share); }
/// The share of the way at which the value lies, from 0 to 1; 0 if both ends are equal.
inline float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
bool Approximately(float a, float b);

/// A vector shorter than 1e-5 gives zero.
template <class Vector> Vector Normalized(const Vector& vector) {
    float length = glm::length(vector);
    return length > 1e-5f ? vector / length : Vector(0);
}
template <class Vector> bool AreEqual(const Vector& a, const Vector& b) { return glm::dot(a - b, a - b) < 1e-10f; }

/// Turns around z, then x, then y. Positive yaw turns right, positive pitch looks down.
glm::quat FromEuler(const glm::vec3& degrees);
/// Each from 0 to 360.
glm::vec3 ToEuler(const glm::quat& rotation);
/// Turns z into the direction, and y as near to `up` as it can. No direction gives no turn.
glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up = {0, 1, 0});

/// False for a vector with an infinite part, or one that is not a number.
bool IsFinite(const glm::vec3& vector);
bool IsFinite(const glm::quat& rotation);
/// The vector, shortened to that length if it is longer.
glm::vec3 ClampLength(const glm::vec3& vector, float longest);
/// The part of a vector that lies in the plane with this normal.
glm::vec3 ProjectOnPlane(const glm::vec3& vector, const glm::vec3& normal);

/// Wraps a value into the range from 0 to the length.
float Repeat(float value, float length);
/// Runs from 0 to the length and back, again and again, as the value grows.
float PingPong(float value, float length);
/// The shortest turn from one angle to another, from -180 to 180.
float DeltaAngle(float from, float to);
/// The unsigned angle between two directions, from 0 to 180; 0 if one of them is zero.
float Angle(const glm::vec3& from, const glm::vec3& to);
float Angle(const glm::quat& from, const glm::quat& to);
/// The rotation around an axis by an angle.
glm::quat AngleAxis(float degrees, const glm::vec3& axis);
/// The shortest rotation that turns one direction into the other.
glm::quat FromToRotation(const glm::vec3& from, const glm::vec3& to);
/// Interpolates two rotations along the shortest arc. The share is kept between 0 and 1.
glm::quat Slerp(const glm::quat& from, const glm::quat& to, float share);

/// Moves or turns a value towards a goal by a limited step, and never beyond it.
float MoveTowards(float current, float goal, float step);
glm::vec3 MoveTowards(const glm::vec3& current, const glm::vec3& goal, float step);
glm::quat RotateTowards(const glm::quat& current, const glm::quat& goal, float degrees);
/// Turns a direction, and keeps its length.
glm::vec3 RotateTowards(const glm::vec3& current, const glm::vec3& goal, float degrees);

/// Follows a goal like a critically damped spring, which takes about `smoothTime` to arrive and never overshoots.
/// The caller keeps the velocity from one call to the next.
float SmoothDamp(float current, float goal, float& velocity, float smoothTime, float seconds);
glm::vec3 SmoothDamp(const glm::vec3& current, const glm::vec3& goal, glm::vec3& velocity, float smoothTime,
                     float seconds);
float SmoothDampAngle(float current, float goal, float& velocity, float smoothTime, float seconds);

/// An axis-aligned box.
struct Bounds {
    glm::vec3 center{0}, size{0};

    static Bounds Between(const glm::vec3& min, const glm::vec3& max) { return {(min + max) * .5f, max - min}; }
    glm::vec3 Min() const { return center - size * .5f; }
    glm::vec3 Max() const { return center + size * .5f; }
    /// The smallest that holds both.
    Bounds With(const Bounds& other) const {
        return Between(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
    }
    /// The smallest that holds this one after it was moved, turned and scaled.
    Bounds Transformed(const glm::mat4& matrix) const;
};

}  // namespace engine
