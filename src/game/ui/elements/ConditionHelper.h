#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace InterfaceExtensions {

/// The properties that a state sets on one element; only the enabled ones are applied.
struct ElementStateData {
    bool colorEnabled = false;
    ui::Color color;
    bool textEnabled = false;
    std::string text;
    bool localPositionEnabled = false;
    glm::vec3 localPosition{0};
};

/// An element, and how it looks in one state.
struct ElementState {
    engine::Ref<engine::SceneObject> element;
    ElementStateData stateData;
};

/// One numbered state: how each of the elements looks in it.
struct ElementStateArray {
    std::string description;
    std::vector<ElementState> elementsArray;
};

/// Switches elements of the interface between numbered states.
class ConditionHelper : public engine::Component {
public:
    int State() const { return _state; }
    /// Applies the state with this number; an unknown number is ignored.
    void SetState(int state);
    /// The current state's description, or its number if it has none.
    std::string StateString() const;

private:
    bool Has(int state) const { return state >= 0 && state < std::ssize(_states); }

    int _state = 0;
    std::vector<ElementStateArray> _states;
};

}  // namespace InterfaceExtensions
