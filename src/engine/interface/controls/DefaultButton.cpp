#include "engine/input/Input.h"
#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/UpDownButton.h"

namespace ui {

/// Lets Return click the button of its object, such as the only one of a dialog, while nothing covers it. The click
/// comes one frame after the key press, so that the page below finds itself covered when it reads the key.
class DefaultButton : public ItemControl {
protected:
    void OnEnabled() override { _isPressed = false; }
    void OnFrame() override {
        if (std::exchange(_isPressed, IsPressed())) Item()->Click();
    }

private:
    bool IsPressed() const {
        const bool isReturn = _input->WentDown(engine::Key::Return) || _input->WentDown(engine::Key::KeypadEnter);
        if (!isReturn || !_interface->IsEnabled() || !Item()) return false;
        TouchItem::NotePress();
        return _interface->Find(RectOf(Owner()).Middle()) == Item() && Item()->TakesPress();
    }

    engine::Inject<engine::Input> _input;
    engine::Inject<Interface> _interface;
    bool _isPressed = false;
};

}  // namespace ui

COMPONENT(ui::DefaultButton);
