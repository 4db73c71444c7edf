#pragma once
#include "game/features/effects/PoolObject.h"

namespace Pool {

/// The copies of one template: hands out the one that has been idle longest, or makes another.
class Pool {
public:
    /// Where new objects are made, out of sight.
    static constexpr glm::vec3 DEFAULT_POINT{0, -1000, 0};

    /// The path counts from the current interface's folder of the resources.
    explicit Pool(std::string path);

    /// False once its scene has ended.
    bool IsAlive() const { return bool(_parent); }
    /// Throws if it needs a new object and has no template for one.
    engine::Ref<PoolObject> Take(bool waitForEnd);
    void Return(PoolObject& object);

private:
    PoolObject& IdleOrNew();

    std::string _path;
    engine::Template _asset;
    std::deque<engine::Ref<PoolObject>> _objects;
    engine::Ref<engine::SceneObject> _parent;
};

}  // namespace Pool
