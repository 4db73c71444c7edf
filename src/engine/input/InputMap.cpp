#include "engine/input/InputMap.h"

#include "engine/input/Input.h"

COMPONENT(engine::InputAction, keys, negativeKeys, axes, elements);
COMPONENT(engine::InputMap);

namespace engine {

void InputMap::OnWake() { _input->Player().Add(*this); }

std::vector<InputAction*> InputMap::Actions() const {
    std::vector<InputAction*> actions;
    for (SceneObject* child : Owner().Children())
        if (auto* action = child->Get<InputAction>()) actions.push_back(action);
    return actions;
}

}  // namespace engine
