/*
 * Applies a numbered set of looks to a list of elements. SetState wraps each element for the
 * duration of one call, and Apply writes the enabled properties through that wrapper, so labels
 * and sprites are handled alike.
 */
#include "game/ui/elements/ConditionHelper.h"

#include "game/ui/elements/ActivationScripts.h"

RECORD(InterfaceExtensions::ElementStateData, colorEnabled, color, textEnabled, text, localPositionEnabled,
       localPosition);
RECORD(InterfaceExtensions::ElementState, element, stateData);
RECORD(InterfaceExtensions::ElementStateArray, description, elementsArray);
COMPONENT(InterfaceExtensions::ConditionHelper, _state, _states);

namespace InterfaceExtensions {

static void Apply(const ElementStateData& data, InterfaceElementBase& element) {
    // For a sprite this text is the name of an image.
    if (data.textEnabled) element.SetText(data.text);
    if (data.colorEnabled) element.SetColor(data.color);
    if (data.localPositionEnabled) element.go->SetPosition(data.localPosition);
}

void ConditionHelper::SetState(int state) {
    // A rejected number leaves both the stored state and the elements as they were.
    if (!Has(state)) return;
    _state = state;
    for (const auto& [element, data] : _states[std::size_t(state)].elementsArray)
        if (element) Apply(data, *MiscToolsCommon::GetSceneObjectInterfaceElement(*element));
}

std::string ConditionHelper::StateString() const {
    // An unknown number takes the same path as a missing description: state 2 then reads "2".
    std::string description = Has(_state) ? _states[std::size_t(_state)].description : "";
    return description.empty() ? std::to_string(_state) : description;
}

}  // namespace InterfaceExtensions
