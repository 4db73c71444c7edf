#include "game/ui/controls/ScreenController.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "game/state/project/input/Input.h"

RECORD(Novaru::ScreenControls::ScreenController::Button, inputButtonId, guiButton);
COMPONENT(Novaru::ScreenControls::ScreenController, _buttons);

namespace Novaru::ScreenControls {

void ScreenController::Init() {
    _touchController = Input::TouchController();
    _isItialized = true;
}

void ScreenController::OnEnabled() {
    if (!_isItialized) Init();
    WhileEnabled(_input->onSourcesUpdate.Add(engine::On<&ScreenController::OnInputSourceUpdate>(this)));
}

/// A button that was held at that moment would else stay held for good.
void ScreenController::OnDisabled() {
    if (!_touchController) return;
    for (const Button& button : _buttons) _touchController->SetButton(button.inputButtonId, false);
}

void ScreenController::OnInputSourceUpdate() {
    for (const Button& button : _buttons)
        _touchController->SetButton(button.inputButtonId, button.guiButton->IsPressed());
}

}  // namespace Novaru::ScreenControls
