/*
 * Copies a component's registered fields onto another object, and resolves scene paths.
 */
#include "game/common/scene/ComponentExtensions.h"

#include "game/common/scene/MiscToolsCommon.h"

using namespace engine;

std::string SceneObjectExtensions::GetPath(const SceneObject& object) {
    return MiscToolsCommon::GetSceneObjectPath(object);
}

Component& BehaviourExtensions::CopyComponent(SceneObject& target, Component& original) {
    // The dynamic type counts, so a base reference still selects the derived class's fields.
    const std::type_info& type = typeid(original);
    const ComponentClass& componentClass = ComponentClass::Of(type);
    // Requires the exact class; a component of a subclass is not reused.
    auto found = std::ranges::find_if(target.Components(), [&](Component* each) { return typeid(*each) == type; });
    Component& copy = found != target.Components().end() ? **found : target.Add(componentClass);
    // Members without a field have nothing to copy.
    for (const Member& member : componentClass.members)
        if (member.field) member.type->copy(member.field(copy), member.field(original), {});
    copy.SetEnabled(original.IsEnabled());
    SceneObject::NoteChange();
    return copy;
}
