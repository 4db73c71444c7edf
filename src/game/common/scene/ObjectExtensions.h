#pragma once
#include "engine/Engine.h"

/// Lookups and instantiation that spread their work over frames, and two kinds of null check.
namespace ObjectExtensions {

/// True for an empty reference and for a destroyed object.
template <class T> bool IsNullObject(const engine::Ref<T>& object) { return !object; }
inline bool IsNullObject(const engine::Object* object) { return !object || object->IsDestroyed(); }
/// True only for an empty pointer or optional; a destroyed object does not count as null here.
template <class T> bool IsSystemNull(const T& value) {
    if constexpr (requires { value.IsUnset(); }) return value.IsUnset();
    else if constexpr (requires { value.has_value(); }) return !value.has_value();
    else if constexpr (requires { value == nullptr; }) return value == nullptr;
    else return false;
}

// ---- lookups, which complete in the next frame if the last one was slow, else at once; a missing object throws

/// Waits a frame if the last one was slow.
engine::Task<> TestAsyncVoid();
[[noreturn]] void FailLookup(std::string_view lookup, std::string_view type);

/// Also returns null if the object is destroyed during the wait, for example when the player leaves the hangar.
template <class T> engine::Task<engine::Ref<T>> GetComponentAsync(engine::Ref<engine::SceneObject> object) {
    if (!object) FailLookup("GetComponentAsync", engine::NameOfType<T>());
    co_await TestAsyncVoid();
    co_return object ? object->Get<T>() : nullptr;
}
template <class T> engine::Task<engine::Ref<T>> GetComponentInChildrenAsync(engine::Ref<engine::SceneObject> object,
                                                                            engine::Inactive inactive) {
    co_await TestAsyncVoid();
    co_return object->GetBelow<T>(inactive);
}
template <class T>
engine::Task<std::vector<engine::Ref<T>>> GetComponentsInChildrenAsync(engine::Ref<engine::SceneObject> object,
                                                                       engine::Inactive inactive) {
    co_await TestAsyncVoid();
    const std::vector<T*> all = object->GetAllBelow<T>(inactive);
    co_return std::vector<engine::Ref<T>>(all.begin(), all.end());
}
template <class T> engine::Task<engine::Ref<T>> AddComponentAsync(engine::Ref<engine::SceneObject> object) {
    co_await TestAsyncVoid();
    co_return &object->Add<T>();
}

// ---- clones, which appear in the next frame. A cancelled call leaves no clone behind.

/// A stored template, or an object of the scene.
using Original = std::variant<engine::Template, engine::Ref<engine::SceneObject>>;
using Clone = engine::Task<engine::Ref<engine::SceneObject>>;

/// Clones the original into the root of the active scene. A missing original is logged, and the result is null.
Clone InstantiateAsync(Original original, engine::CancelToken token = {});
/// Clones the original as a child of the parent.
Clone InstantiateAsync(Original original, engine::Ref<engine::SceneObject> parent, engine::CancelToken token = {});
/// Clones the original and places the clone in the world before it wakes.
Clone InstantiateAsync(Original original, engine::Ref<engine::SceneObject> parent, glm::vec3 position,
                       glm::quat rotation);

}  // namespace ObjectExtensions
