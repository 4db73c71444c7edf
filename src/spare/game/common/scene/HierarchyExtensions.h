#pragma once
#include "engine/Engine.h"
#include "engine/particles/ParticleSystem.h"

/// Searches and changes over trees of scene objects; the rest of these tools is in ExtensionMethods.h.
namespace NV::ExtensionMethods {

/// The object's name, or "Null" for a missing object.
std::string GetName(const engine::SceneObject* object);
/// The name of a component or another named object; "NULL" for an empty reference.
template <class T> std::string GetName(const engine::Ref<T>& target) { return target ? target->Name() : "NULL"; }

/// Finds a descendant by name or "/" path: among the children first, then below each of them in turn.
engine::SceneObject* FindRecursively(const engine::SceneObject& object, std::string_view name);
/// Like FindRecursively, but returns the topmost match of every branch.
std::vector<engine::SceneObject*> FindRecursivelyArray(const engine::SceneObject* object, std::string_view name);
/// Finds descendants whose names contain one of the lower-case parts, ignoring case; once for each part that matches.
std::vector<engine::SceneObject*> FindMatchRecursivelyArray(const engine::SceneObject* object,
                                                            const std::vector<std::string>& partNames);
/// Returns a copy of the list of children, in sibling order.
inline std::vector<engine::SceneObject*> GetImmediateChildren(const engine::SceneObject& object) {
    return object.Children();
}

template <class T> T& GetOrAdd(engine::SceneObject& object) {
    T* found = object.Get<T>();
    return found ? *found : object.Add<T>();
}

bool Contains(int mask, int layer);
/// Sets the layer of a whole tree, except for objects on a layer of the `ignore` mask.
void SetLayer(engine::SceneObject* object, int layer, int ignore);

inline void SetEffectAlpha(engine::ParticleSystem& effect, float alpha) { effect.startColor.a = alpha; }
template <class Effects> void SetEffectsAlpha(const Effects& effects, float alpha) {
    for (const auto& effect : effects) SetEffectAlpha(*effect, alpha);
}

}  // namespace NV::ExtensionMethods

/// A depth-first search for a descendant by name.
namespace Additions {

/// Depth first: a match deep below the first child is found before the second child.
engine::SceneObject* GetObjectByNameInChildren(const engine::SceneObject* object, std::string_view name);

}  // namespace Additions
