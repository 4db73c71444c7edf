/*
 * Finds or creates the pool for a resource path and passes objects to and from it. Pools are
 * shared by all callers, and one whose scene has ended counts as missing, so the next request
 * replaces it.
 */
#include "game/features/effects/PoolManager.h"

#include "game/common/logging/Log.h"
#include "game/features/effects/Pool.h"

using Novaru::Core::Analysis::Log;

COMPONENT(Pool::PoolManager);

namespace Pool {

namespace {

/// Shared pointers, as an object's callbacks may clear the pools while a function of one of them runs.
engine::PerRun<std::map<std::string, std::shared_ptr<Pool>, std::less<>>> pools;

std::shared_ptr<Pool> FindPool(std::string_view path) {
    const auto found = pools->find(path);
    return found != pools->end() && found->second->IsAlive() ? found->second : nullptr;
}

}  // namespace

engine::Ref<PoolObject> PoolManager::Take(std::string_view path, bool waitForEnd) {
    if (path.empty()) {
        Log::Error(typeid(PoolManager), "PoolManager: given path is null");
        return nullptr;
    }
    // A new pool would need this root for its parent object.
    if (engine::Scenes::Current().Root().IsDestroyed()) return nullptr;
    auto pool = FindPool(path);
    if (!pool) (*pools)[std::string(path)] = pool = std::make_shared<Pool>(std::string(path));
    return pool->Take(waitForEnd);
}

void PoolManager::ReturnObject(PoolObject& object, std::string_view key) {
    if (auto pool = FindPool(key)) pool->Return(object);
    else Log::Error(typeid(PoolManager), fmt::format("Pool Manager: there is no pool at given key: {}", key));
}

void PoolManager::PreWarm(std::string_view path, int count) {
    // An existing pool is left as it is, even with fewer objects than asked for.
    if (path.empty() || FindPool(path)) return;
    std::vector<engine::Ref<PoolObject>> objects(std::max(count, 0));
    // All are taken before the first is returned. Otherwise each turn would get the same object
    // back, and the pool would hold one instead of `count`.
    for (auto& object : objects) object = Take(path, true);
    for (const auto& object : objects)
        if (object) object->OnPreWarm();
}

void PoolManager::ClearAllPools() { pools->clear(); }

}  // namespace Pool
