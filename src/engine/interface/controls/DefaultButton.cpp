#include "engine/input/Input.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/UpDownButton.h"

namespace ui {

/// Lets Return click the button of its object while that is shown, such as the only button of a dialog.
class DefaultButton : public ItemControl {
protected:
    void OnFrame() override {
        const bool isReturn = _input->WentDown(engine::Key::Return) || _input->WentDown(engine::Key::KeypadEnter);
        if (isReturn && _interface->IsEnabled() && Item()) Item()->Click();
    }

private:
    engine::Inject<engine::Input> _input;
    engine::Inject<Interface> _interface;
};

}  // namespace ui

COMPONENT(ui::DefaultButton);
