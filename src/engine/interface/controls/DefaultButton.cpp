#include "engine/input/Input.h"
#include "engine/interface/controls/ButtonKey.h"

namespace ui {

/// Makes Return click its object's button, such as the only one of a dialog.
class DefaultButton : public ButtonKey {
protected:
    bool WentDown() const override {
        return _input->WentDown(engine::Key::Return) || _input->WentDown(engine::Key::KeypadEnter);
    }

private:
    engine::Inject<engine::Input> _input;
};

}  // namespace ui

COMPONENT(ui::DefaultButton);
