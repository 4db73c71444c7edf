#pragma once
#include <LinearMath/btTransform.h>

#include <glm/gtc/quaternion.hpp>

namespace engine {

inline btVector3 ToBullet(const glm::vec3& vector) { return {vector.x, vector.y, vector.z}; }
inline btQuaternion ToBullet(const glm::quat& turn) { return {turn.x, turn.y, turn.z, turn.w}; }
inline glm::vec3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }
inline glm::quat FromBullet(const btQuaternion& turn) { return {turn.w(), turn.x(), turn.y(), turn.z()}; }

}  // namespace engine
