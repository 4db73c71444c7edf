#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/UpDownButton.h"
#include "game/state/project/input/Input.h"

/// Makes the Back key click its object's button, which answers No to a question or closes a message.
class RefusalKey : public ui::ItemControl {
protected:
    void OnEnabled() override { _isPressed = false; }

    /// Clicks one frame after the key press, so that the page below does not react to the same press.
    void OnFrame() override {
        if (std::exchange(_isPressed, IsPressed())) Item()->Click();
    }

private:
    bool IsPressed() const {
        if (!Novaru::Input::GetButtonDown("Back") || !Item()) return false;
        ui::TouchItem::NotePress();
        return _interface->Find(ui::RectOf(Owner()).Middle()) == Item() && Item()->TakesPress();
    }

    engine::Inject<ui::Interface> _interface;
    bool _isPressed = false;
};

COMPONENT(RefusalKey);
