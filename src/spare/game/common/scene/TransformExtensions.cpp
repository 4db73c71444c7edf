/*
 * Moves, turns, searches, sorts and destroys scene objects. The setters read a whole position or
 * rotation, replace one coordinate through SetAxes and write the result back. The name searches
 * filter flat lists made by the two GetAll functions, so they share the order of those lists.
 * Sorting and branch selection recurse child by child instead.
 */
#include "game/common/scene/TransformExtensions.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/physics/Collider.h"
#include "engine/text/Culture.h"
#include "game/common/scene/MiscToolsCommon.h"

using Novaru::Axis;
using Vector3Extensions::SetAxes;

namespace TransformExtensions {
namespace {

// Returns the object so that calls can be nested: SetY(SetX(object, 1), 2) changes both
// coordinates and keeps z.
SceneObject& SetWorld(SceneObject& object, Axis axis, float value) {
    object.SetWorldPosition(SetAxes(object.WorldPosition(), axis, value));
    return object;
}

// Splits the world rotation into Euler angles, replaces one and recombines them; the object itself
// is not turned.
glm::quat WithAngle(const SceneObject& object, Axis axis, float degrees) {
    return engine::FromEuler(SetAxes(engine::ToEuler(object.WorldRotation()), axis, degrees));
}

SceneObject& SetAngle(SceneObject& object, Axis axis, float degrees) {
    object.SetWorldRotation(WithAngle(object, axis, degrees));
    return object;
}

// The order is relative, so repeated calls add up; an object without such an element is left
// alone.
template <class Element> void AddToSortingOrder(SceneObject& object, int order) {
    if (auto* element = object.Get<Element>()) element->SetSortingOrder(element->SortingOrder() + order);
}

}  // namespace

SceneObject& SetX(SceneObject& object, float x) { return SetWorld(object, Axis::X, x); }
SceneObject& SetY(SceneObject& object, float y) { return SetWorld(object, Axis::Y, y); }
SceneObject& SetZ(SceneObject& object, float z) { return SetWorld(object, Axis::Z, z); }

void SetLocalX(SceneObject& object, float x) { object.SetPosition(SetAxes(object.Position(), Axis::X, x)); }
void SetLocalY(SceneObject& object, float y) { object.SetPosition(SetAxes(object.Position(), Axis::Y, y)); }
void SetLocalZ(SceneObject& object, float z) { object.SetPosition(SetAxes(object.Position(), Axis::Z, z)); }

SceneObject& SetEulerAngleX(SceneObject& object, float degrees) { return SetAngle(object, Axis::X, degrees); }
SceneObject& SetEulerAngleY(SceneObject& object, float degrees) { return SetAngle(object, Axis::Y, degrees); }
SceneObject& SetEulerAngleZ(SceneObject& object, float degrees) { return SetAngle(object, Axis::Z, degrees); }

glm::vec3 GetForwardPosition(const SceneObject& object, float multiplier) {
    return object.WorldPosition() + object.Forward() * multiplier;
}

// Takes one angle from the full look rotation and the other two from the object. With look angles
// (20, 90, 0) and object angles (10, 0, 5), Axis::Y gives (10, 90, 5).
glm::quat GetLookRotation(const SceneObject& object, const glm::vec3& target, Axis axis) {
    const glm::vec3 look = engine::ToEuler(engine::LookRotation(target - object.WorldPosition()));
    return WithAngle(object, axis, std::array{look.x, look.y, look.z}.at(std::size_t(axis)));
}

glm::quat GetLookRotation(const SceneObject& object, const SceneObject& target, Axis axis) {
    return GetLookRotation(object, target.WorldPosition(), axis);
}

std::vector<SceneObject*> GetAllChildrenRecursively(const SceneObject& object) {
    std::vector<SceneObject*> all;
    object.ForEachBelow([&](SceneObject& each) { all.push_back(&each); });
    return all;
}

// The object itself is not listed either: for C in root/A/B/C the result is B, A.
std::vector<SceneObject*> GetAllParentsRecursively(const SceneObject& object) {
    std::vector<SceneObject*> parents;
    // The scene's root, the only object without a parent, is not listed.
    for (SceneObject* above = object.Parent(); above && above->Parent(); above = above->Parent())
        parents.push_back(above);
    return parents;
}

SceneObject* FindInHierarchy(const SceneObject& object, std::string_view name) {
    return MiscToolsCommon::FindInHierarhy(object, name);
}

std::vector<SceneObject*> FindChildsInHierarchy(const SceneObject& object, std::string_view name) {
    std::vector<SceneObject*> found = GetAllChildrenRecursively(object);
    // Erasing keeps the depth-first order of the remaining objects.
    std::erase_if(found, [&](SceneObject* each) { return each->Name() != name; });
    return found;
}

std::vector<SceneObject*> FindChildsInHierarchyContains(const SceneObject& object, std::string_view pattern) {
    std::vector<SceneObject*> found = GetAllChildrenRecursively(object);
    std::erase_if(found, [&](SceneObject* each) { return !each->Name().contains(pattern); });
    return found;
}

// The nearest ancestor of that name wins; the scene's root is never found, because the list leaves
// it out.
SceneObject* FindInParents(const SceneObject& object, std::string_view name) {
    for (SceneObject* parent : GetAllParentsRecursively(object))
        if (parent->Name() == name) return parent;
    return nullptr;
}

// Only children are tested against the names, so the object passed in is admitted even if its own
// name is excluded.
std::vector<SceneObject*> GetBranchesExcept(SceneObject& object, const std::vector<std::string>& excludedNames) {
    std::vector<SceneObject*> admitted{&object};
    for (SceneObject* child : object.Children()) {
        auto namesChild = [&](auto& name) { return engine::Culture().EqualsIgnoringCase(name, child->Name()); };
        // Skipping the child before the recursion drops everything below it too.
        if (std::ranges::any_of(excludedNames, namesChild)) continue;
        std::ranges::copy(GetBranchesExcept(*child, excludedNames), std::back_inserter(admitted));
    }
    return admitted;
}

void DestroyChildren(SceneObject& object) {
    // Walks a copy, so the loop does not depend on the child list staying unchanged while children
    // are destroyed.
    for (SceneObject* child : std::vector(object.Children())) child->Destroy();
}

void SortRecursively(SceneObject& object, bool byFolding, bool ascending) {
    // Sorts a copy, because SetIndex changes the sibling order.
    std::vector<SceneObject*> children = object.Children();
    if (byFolding)
        std::ranges::stable_partition(children, [](SceneObject* child) { return !child->Children().empty(); });
    // Descending order asks for "greater" instead of negating "less", so equal names compare as
    // equal and the stable sort keeps the order from the partition. Ascending, leaf "b", leaf "a",
    // parent "a" become parent "a", leaf "a", leaf "b".
    const auto before = ascending ? std::weak_ordering::less : std::weak_ordering::greater;
    std::ranges::stable_sort(children, [&, culture = engine::Culture()](SceneObject* first, SceneObject* second) {
        return culture.Compare(first->Name(), second->Name()) == before;
    });
    for (std::size_t index = 0; index < children.size(); ++index) {
        // Indices are given out from 0 upwards, so each child lands behind those already placed.
        children[index]->SetIndex(index);
        SortRecursively(*children[index], byFolding, ascending);
    }
}

void AddToSortingOrderRecursively(SceneObject* object, int order, bool changeSprites, bool changeLabels,
                                  bool changeBoxColliders) {
    if (!object) return;
    // Calling this again with the negated order and the same flags takes the change back.
    object->ForEachBelow([&](SceneObject& each) {
        if (changeSprites) AddToSortingOrder<ui::Sprite>(each, order);
        if (changeLabels) AddToSortingOrder<ui::TextMesh>(each, order);
        if (auto* box = each.Get<engine::BoxCollider>(); box && changeBoxColliders)
            box->SetCenter(box->Center() + glm::vec3(0, 0, order));
    });
}

}  // namespace TransformExtensions
