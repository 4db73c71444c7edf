#pragma once
#include "engine/Engine.h"

namespace Pool {

/// Something that is taken from a pool and given back, instead of being made and destroyed.
class PoolObject : public engine::Component {
public:
    virtual void OnTakenFromPool(bool waitForEnd = true) = 0;
    virtual void OnReturnedToPool() = 0;
    /// It was taken only to fill its pool, and has to go back.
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
