/*
 * Searches trees of scene objects by name and changes their layers. The searches either recurse
 * over the children or walk the tree with the engine, whose walk starts at the given object
 * itself. Most accept a null object and then find or change nothing.
 */
#include "game/common/scene/HierarchyExtensions.h"

#include "engine/text/Culture.h"
#include "game/common/scene/MiscToolsCommon.h"

using engine::SceneObject;

namespace NV::ExtensionMethods {

std::string GetName(const SceneObject* object) { return object && !object->IsDestroyed() ? object->Name() : "Null"; }

SceneObject* FindRecursively(const SceneObject& object, std::string_view name) {
    return MiscToolsCommon::FindInHierarhy(object, name);
}

std::vector<SceneObject*> FindRecursivelyArray(const SceneObject* object, std::string_view name) {
    if (!object) return {};
    // A direct match ends the search at this level, so the branches of its siblings are not
    // searched either.
    if (SceneObject* child = object->Child(name)) return {child};
    std::vector<SceneObject*> found;
    for (SceneObject* child : object->Children())
        std::ranges::copy(FindRecursivelyArray(child, name), std::back_inserter(found));
    return found;
}

std::vector<SceneObject*> FindMatchRecursivelyArray(const SceneObject* object,
                                                    const std::vector<std::string>& partNames) {
    if (!object) return {};
    std::vector<SceneObject*> found;
    object->ForEachBelow([&](SceneObject& parent) {
        for (SceneObject* child : parent.Children()) {
            // Only the name is lowered, so a part with a capital letter finds nothing.
            const std::string name = engine::Culture().ToLower(child->Name());
            for (const std::string& part : partNames)
                if (name.contains(part)) found.push_back(child);
        }
    });
    return found;
}

bool Contains(int mask, int layer) { return MiscToolsCommon::CheckIfLayerInMask(mask, layer); }

void SetLayer(SceneObject* object, int layer, int ignore) {
    if (!object) return;
    object->ForEachBelow([&](SceneObject& each) {
        // An ignored object keeps its layer, but its descendants are still visited.
        if (!Contains(ignore, each.Layer())) each.SetLayer(layer);
    });
}

}  // namespace NV::ExtensionMethods

SceneObject* Additions::GetObjectByNameInChildren(const SceneObject* object, std::string_view name) {
    if (!object) return nullptr;
    // The walk begins with the object itself, which must not count as its own descendant.
    return object->FirstBelow([&](SceneObject& each) { return &each != object && each.Name() == name; });
}
