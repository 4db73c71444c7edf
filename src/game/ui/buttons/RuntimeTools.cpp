/*
 * Connects click handlers to touch items and hands each connection to the caller's subscription
 * set, through which it can be ended later. The overload for objects looks up the touch item and
 * passes it to the other one.
 */
#include "game/ui/buttons/RuntimeTools.h"

#include "game/common/scene/MiscToolsCommon.h"

namespace Novaru::Helpers::RuntimeTools {

void RuntimeTools::Subscribe(engine::Ref<ui::TouchItem> item, const Handler& handler, UnsubscribeActions& actions) {
    if (item) actions.Add(item->onClick.Add(handler));
}

void RuntimeTools::Subscribe(engine::Ref<engine::SceneObject> object, const Handler& handler,
                             UnsubscribeActions& actions) {
    // A null object and an object without a touch item both give null here, so both reach the log
    // line and add nothing to the actions.
    if (auto* item = object ? object->Get<ui::TouchItem>() : nullptr) return Subscribe(item, handler, actions);
    engine::LogError("The object has no clickable item: {}", object ? object->Name() : "there is no such object");
}

std::string RuntimeTools::GetFullPathOnScene(const engine::SceneObject* object) {
    return object ? MiscToolsCommon::GetSceneObjectPath(*object) : "";
}

}  // namespace Novaru::Helpers::RuntimeTools
