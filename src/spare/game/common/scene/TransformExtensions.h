#pragma once
#include "engine/Engine.h"
#include "game/common/math/Vector3Extensions.h"

/// Moves and rotates scene objects, and searches the tree around them. Searches include inactive objects.
namespace TransformExtensions {

using engine::SceneObject;

// ---- one coordinate of the place in the world, or in the parent; one angle in the world, in degrees

SceneObject& SetX(SceneObject& object, float x);
SceneObject& SetY(SceneObject& object, float y);
SceneObject& SetZ(SceneObject& object, float z);
void SetLocalX(SceneObject& object, float x);
void SetLocalY(SceneObject& object, float y);
void SetLocalZ(SceneObject& object, float z);
SceneObject& SetEulerAngleX(SceneObject& object, float degrees);
SceneObject& SetEulerAngleY(SceneObject& object, float degrees);
SceneObject& SetEulerAngleZ(SceneObject& object, float degrees);

/// The point at this distance in front of the object.
glm::vec3 GetForwardPosition(const SceneObject& object, float multiplier);
/// The object's world rotation after turning towards the target around this axis only.
glm::quat GetLookRotation(const SceneObject& object, const glm::vec3& target, Novaru::Axis axis);
glm::quat GetLookRotation(const SceneObject& object, const SceneObject& target, Novaru::Axis axis);

// ---- searches

/// Lists the object itself, then its descendants depth first.
std::vector<SceneObject*> GetAllChildrenRecursively(const SceneObject& object);
/// Lists the object's ancestors, the nearest first.
std::vector<SceneObject*> GetAllParentsRecursively(const SceneObject& object);
/// Finds a descendant by name or "/" path: among the children first, then below each of them in turn.
SceneObject* FindInHierarchy(const SceneObject& object, std::string_view name);
/// Finds all objects of this name in the tree, the root included.
std::vector<SceneObject*> FindChildsInHierarchy(const SceneObject& object, std::string_view name);
std::vector<SceneObject*> FindChildsInHierarchyContains(const SceneObject& object, std::string_view pattern);
SceneObject* FindInParents(const SceneObject& object, std::string_view name);

/// Lists the object and its descendants, without branches whose topmost object has an excluded name, ignoring case.
std::vector<SceneObject*> GetBranchesExcept(SceneObject& object, const std::vector<std::string>& excludedNames);
template <class T> std::vector<T*> GetRecursiveElementsExceptChildrenOf(SceneObject& object,
                                                                        const std::vector<std::string>& excludedNames) {
    std::vector<T*> elements;
    for (SceneObject* each : GetBranchesExcept(object, excludedNames))
        std::ranges::copy(each->GetAll<T>(), std::back_inserter(elements));
    return elements;
}

// ---- changes

/// Destroys all children at the end of the frame.
void DestroyChildren(SceneObject& object);
/// Destroys the first such component at once; false if there is none.
template <class T> bool RemoveComponent(SceneObject& object) {
    T* component = object.Get<T>();
    if (component) component->DestroyNow();
    return component != nullptr;
}
/// Sorts every level by name. With `byFolding`, objects with children come first among equal names.
void SortRecursively(SceneObject& object, bool byFolding, bool ascending);
/// Adds `order` to the sorting order of a whole tree, and moves its box colliders along z.
void AddToSortingOrderRecursively(SceneObject* object, int order, bool changeSprites, bool changeLabels,
                                  bool changeBoxColliders = false);

}  // namespace TransformExtensions
