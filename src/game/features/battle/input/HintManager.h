#pragma once
#include "engine/interface/Ui.h"

/// Writes on an on-screen button which key does the same.
class HintManager : public engine::Component {
public:
    /// Fills the hint, or hides it if its action has no key on the keyboard.
    void Initialize() override;

private:
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::TextMesh> _label;
    std::string _actionId;  // the action's name
};
