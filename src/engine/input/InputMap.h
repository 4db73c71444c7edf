#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

namespace engine {

class Input;

/// What drives the action that its object is named for.
class InputAction final : public Component {
public:
    std::vector<Key> keys, negativeKeys;
    std::vector<Axis> axes;
    std::vector<std::string> elements;  // of custom controllers
};

/// The actions below it, which answer only while it is enabled. Its object's name is its category.
class InputMap final : public Component {
protected:
    void OnWake() override;

private:
    Inject<Input> _input;
};

}  // namespace engine
