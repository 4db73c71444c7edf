#pragma once
#include "engine/interface/controls/UpDownButton.h"

namespace ui {

class Interface;

/// Lets a key click the button of its object while nothing covers it. The click comes one frame after the key press, so
/// that the page below finds itself covered when it reads the key.
class ButtonKey : public ItemControl {
public:
    /// Whether a key that has just been pressed may click the item.
    static bool MayClick(Interface& interface, const TouchItem& item);

protected:
    virtual bool WentDown() const = 0;
    void OnEnabled() override { _isPressed = false; }
    void OnFrame() override;

private:
    engine::Inject<Interface> _interface;
    bool _isPressed = false;
};

}  // namespace ui
