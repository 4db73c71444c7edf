/*
 * Places a pooled object, and returns it to the pool of its key, which must be set by then.
 */
#include "game/features/effects/PoolObject.h"

#include "game/features/effects/PoolManager.h"

COMPONENT(Pool::PoolObject);

namespace Pool {

void PoolObject::SetOrientation(const glm::vec3& position, const glm::quat& rotation) {
    Owner().SetWorldPosition(position);
    Owner().SetWorldRotation(rotation);
}

void PoolObject::ReturnObject() { PoolManager::ReturnObject(*this, _path); }

}  // namespace Pool
