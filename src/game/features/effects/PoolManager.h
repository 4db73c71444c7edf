#pragma once
#include "game/features/effects/PoolObject.h"

namespace Pool {

/// The pools of shells and effects, one for each resource path. They grow on demand and end with their scene.
/// A manager in a scene forgets all pools when it wakes and when it is destroyed.
class PoolManager : public engine::Component {
public:
    /// None for an empty path, or if the template is no T. Throws if there is no such template.
    template <class T> static engine::Ref<T> GetObject(std::string_view path, bool waitForEnd = true) {
        return dynamic_cast<T*>(Take(path, waitForEnd).Get());
    }
    static void ReturnObject(PoolObject& object, std::string_view key);
    /// Creates the pool with `count` idle objects, unless it exists.
    static void PreWarm(std::string_view path, int count);
    /// The objects stay in the scene until it ends.
    static void ClearAllPools();

protected:
    void OnWake() override { ClearAllPools(); }
    void OnDestroyed() override { ClearAllPools(); }

private:
    static engine::Ref<PoolObject> Take(std::string_view path, bool waitForEnd);
};

}  // namespace Pool
