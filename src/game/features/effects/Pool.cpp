/*
 * Keeps the idle copies of a template in a queue: taking removes from the front, returning adds to
 * the back. Objects in use are not in the queue, so the pool does not know them.
 */
#include "game/features/effects/Pool.h"

#include "game/state/project/GameManager.h"

namespace Pool {

Pool::Pool(std::string path)
    : _path(std::move(path)),
      _asset(engine::Template::Find(fmt::format("{0}/{1}", GameManager::CurrentResourcesFolder(), _path))),
      _parent(&engine::Scenes::Current().Root().AddChild("Pool_" + _path)) {}

engine::Ref<PoolObject> Pool::Take(bool waitForEnd) {
    const engine::Ref<PoolObject> object = &IdleOrNew();
    // Moved first: the previous user may have left it below an inactive object, where it could not play.
    if (object->Owner().Parent() != _parent.Get()) object->Owner().SetParent(*_parent);
    // An effect that does not wait for its end returns itself during this call, so it is idle
    // again before the caller gets it.
    object->OnTakenFromPool(waitForEnd);
    return object;
}

void Pool::Return(PoolObject& object) {
    // A second entry in the queue would hand the same object to two users.
    if (std::ranges::find(_objects, &object, &engine::Ref<PoolObject>::Get) != _objects.end()) return;
    _objects.emplace_back(&object);
    object.OnReturnedToPool();
}

PoolObject& Pool::IdleOrNew() {
    while (!_objects.empty()) {
        PoolObject* idle = _objects.front().Get();
        _objects.pop_front();
        // Objects destroyed while idle are dropped here.
        if (idle && !idle->IsBeingDestroyed() && !idle->Owner().IsBeingDestroyed()) return *idle;
    }
    if (!_asset) throw std::runtime_error(fmt::format("the pool '{}' has no template", _path));
    engine::SceneObject& copy = _asset.CloneTo(*_parent, [](engine::SceneObject& made) {
        made.SetPosition(DEFAULT_POINT);
        made.SetRotation({1, 0, 0, 0});
    });
    auto* object = copy.Get<PoolObject>();
    if (!object) {
        copy.DestroyNow();
        throw std::runtime_error(fmt::format("the template of the pool '{}' is no PoolObject", _path));
    }
    // Needed before the first use, since the object finds its way back by this key.
    object->SetPoolKey(_path);
    return *object;
}

}  // namespace Pool
