#pragma once
#include "engine/Engine.h"

namespace Pool {

/// An object that is reused through a pool, instead of being created and destroyed each time.
class PoolObject : public engine::Component {
public:
    virtual void OnTakenFromPool(bool waitForEnd = true) = 0;
    virtual void OnReturnedToPool() = 0;
    /// Called on an object that was created only to fill its pool. It must return there.
    virtual void OnPreWarm() = 0;

    void SetPoolKey(std::string path) { _path = std::move(path); }
    /// Places it in the world.
    void SetOrientation(const glm::vec3& position, const glm::quat& rotation);

protected:
    void ReturnObject();

private:
    std::string _path;
};

}  // namespace Pool
