/*
 * Keeps one number for each child object, at the child's place among its siblings, and joins the
 * player's controllers on waking.
 */
#include "engine/input/CustomController.h"

#include "engine/input/Input.h"

COMPONENT(engine::CustomController);

namespace engine {

void CustomController::OnWake() {
    _values.resize(Owner().Children().size());
    _input->Player().Add(*this);
}

std::size_t CustomController::IndexOf(std::string_view name) const {
    const auto& elements = Owner().Children();
    // An unknown name gives the number of children as its index.
    return std::size_t(std::ranges::find(elements, name, &SceneObject::Name) - elements.begin());
}

float CustomController::Value(std::string_view name) const {
    const std::size_t index = IndexOf(name);
    return index < _values.size() ? _values[index] : 0;
}

}  // namespace engine
