#pragma once
#include "engine/Engine.h"
#include "game/common/scene/HierarchyExtensions.h"

/// Helpers that look up a scene object's components.
namespace SceneObjectExtensions {

/// The object's path in the scene: "/Root/Panel/Label".
std::string GetPath(const engine::SceneObject& object);
template <class Objects> void SetActive(const Objects& objects, bool state) {
    for (const auto& object : objects) object->SetActive(state);
}
template <class T> bool HasComponent(const engine::SceneObject& object) { return object.Get<T>() != nullptr; }
template <class T> bool HasComponentInParent(const engine::SceneObject& object) {
    return object.GetAbove<T>() != nullptr;
}
template <class T> T& GetOrAddComponent(engine::SceneObject& object) {
    return NV::ExtensionMethods::GetOrAdd<T>(object);
}

}  // namespace SceneObjectExtensions

/// Helpers that look up components on the object of a collider that was hit.
namespace ColliderExtensions {

template <class T> bool HasComponent(const engine::Component& collider) {
    return SceneObjectExtensions::HasComponent<T>(collider.Owner());
}
template <class T> bool HasComponentInParent(const engine::Component& collider) {
    return SceneObjectExtensions::HasComponentInParent<T>(collider.Owner());
}

}  // namespace ColliderExtensions

/// Helpers for components. Delayed calls go through the engine: `Invoke(engine::On<&Offer::Tick>(this), 1);`.
namespace BehaviourExtensions {

inline constexpr auto& Invoke = engine::CallLater;
inline constexpr auto& InvokeRepeating = engine::CallRepeatedly;
inline constexpr auto& CancelInvoke = engine::StopCalling;
inline constexpr auto& IsInvoking = engine::IsCalling;

/// Gives the target's component of the same class, which is added if need be, all the fields of the COMPONENT line.
engine::Component& CopyComponent(engine::SceneObject& target, engine::Component& original);
template <class T> T& GetOrAddComponent(const engine::Component& component) {
    return SceneObjectExtensions::GetOrAddComponent<T>(component.Owner());
}

}  // namespace BehaviourExtensions

/// Orders the hits of a ray, which have a `distance`, nearest first.
struct RaycastComparer {
    static int Compare(const auto& first, const auto& second) {
        return int(first.distance > second.distance) - int(first.distance < second.distance);
    }
    bool operator()(const auto& first, const auto& second) const { return Compare(first, second) < 0; }
};
