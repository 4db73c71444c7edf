#pragma once
#include "engine/Engine.h"

/// A screen that asks the player to log in to VK. Below its object "buttonsSets" lies a set of buttons for each game's
/// interface, named like it.
class VKAuth : public engine::Component {
public:
    static inline engine::Ref<VKAuth> Instance;

    void EnableButtons(bool areShown);
    /// The screen's two answers have no effect: a login starts from the settings.
    void LoginVK() {}
    void NotNow() {}
    /// Shows a small button with this label, and says whether it was clicked since the last call.
    bool Button(const std::string& label);

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> _buttonsSets;
    std::map<std::string, bool> _isClicked;  // by label
};
