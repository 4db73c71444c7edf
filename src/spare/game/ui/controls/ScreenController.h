#pragma once
#include "game/ui/controls/BaseScreenControl.h"

namespace engine {
class CustomController;
class Input;
}  // namespace engine

namespace Novaru::ScreenControls {

/// Feeds the buttons on the screen into the touch controller, so that they drive the same actions as keys do.
class ScreenController : public engine::Component {
public:
    struct Button {
        int inputButtonId = 0;
        engine::Ref<BaseScreenControl> guiButton;
    };

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Init();
    void OnInputSourceUpdate();

    engine::Inject<engine::Input> _input;
    std::vector<Button> _buttons;
    engine::Ref<engine::CustomController> _touchController;
    bool _isItialized = false;
};

}  // namespace Novaru::ScreenControls
