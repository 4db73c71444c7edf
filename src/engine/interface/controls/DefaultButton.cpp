#include "engine/input/Input.h"
#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/UpDownButton.h"

namespace ui {

/// Lets Return click the button of its object, such as the only one of a dialog, while nothing covers it.
class DefaultButton : public ItemControl {
protected:
    void OnFrame() override {
        const bool isReturn = _input->WentDown(engine::Key::Return) || _input->WentDown(engine::Key::KeypadEnter);
        if (!isReturn || !_interface->IsEnabled() || !Item()) return;
        if (_interface->Find(RectOf(Owner()).Middle()) == Item()) Item()->Click();
    }

private:
    engine::Inject<engine::Input> _input;
    engine::Inject<Interface> _interface;
};

}  // namespace ui

COMPONENT(ui::DefaultButton);
