#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/UpDownButton.h"
#include "game/state/project/input/Input.h"
#include "game/ui/pages/GUIPager.h"

/// Lets the Back key click the button of its object, which says no to a question or takes note of a message. On the
/// main menu the key asks whether to quit, also while a box is shown.
class RefusalKey : public ui::ItemControl {
protected:
    void OnEnabled() override { _isPressed = false; }

    /// The click comes a frame after the key went down, so that the page below does not take the same press.
    void OnFrame() override {
        if (std::exchange(_isPressed, IsPressed())) Item()->Click();
    }

private:
    bool IsPressed() const {
        return Novaru::Input::GetButtonDown("Back") && GUIPager::HasInstance() &&
               GUIPager::ActivePageName() != GUIPager::MAIN_MENU && Item() &&
               _interface->Find(ui::RectOf(Owner()).Middle()) == Item();
    }

    engine::Inject<ui::Interface> _interface;
    bool _isPressed = false;
};

COMPONENT(RefusalKey);
