#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "game/state/project/input/Input.h"
#include "game/ui/controls/BaseScreenControl.h"

namespace Novaru::ScreenControls {

/// Feeds the buttons on the screen into the touch controller, so that they drive the same actions as keys do.
class ScreenController : public engine::Component {
public:
    struct Button {
        int inputButtonId = 0;
        engine::Ref<BaseScreenControl> guiButton;
    };

protected:
    void OnEnabled() override {
        if (!_isItialized) Init();
        WhileEnabled(_input->onSourcesUpdate.Add(engine::On<&ScreenController::OnInputSourceUpdate>(this)));
    }
    /// A button that was held at that moment would else stay held for good.
    void OnDisabled() override {
        if (!_touchController) return;
        for (const Button& button : _buttons) _touchController->SetButton(button.inputButtonId, false);
    }

private:
    void Init() {
        _touchController = Input::TouchController();
        _isItialized = true;
    }
    void OnInputSourceUpdate() {
        for (const Button& button : _buttons)
            _touchController->SetButton(button.inputButtonId, button.guiButton->IsPressed());
    }

    engine::Inject<engine::Input> _input;
    std::vector<Button> _buttons;
    engine::Ref<engine::CustomController> _touchController;
    bool _isItialized = false;
};

}  // namespace Novaru::ScreenControls

RECORD(Novaru::ScreenControls::ScreenController::Button, inputButtonId, guiButton);
COMPONENT(Novaru::ScreenControls::ScreenController, _buttons);
