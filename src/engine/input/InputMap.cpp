#include "engine/input/InputMap.h"

#include "engine/input/Input.h"

COMPONENT(engine::InputAction, keys, negativeKeys, axes, elements);
COMPONENT(engine::InputMap);

namespace engine {

void InputMap::OnWake() { _input->Player().Add(*this); }

}  // namespace engine
