#include "engine/interface/Ui.h"
#include "game/features/battle/input/JoystickController.h"

/// The part of the screen in which a finger calls the floating stick to itself. A fixed stick has none.
class JoystickArea : public ui::ItemControl {
protected:
    void OnStart() override { Owner().SetActive(JoystickController::IsFloating()); }
    /// It lies on the side on which the player has put the stick.
    void OnLateFrame() override {
        using engine::Align;
        const Align side = _joystick->Owner().WorldPosition().x > 0 ? Align::LowerRight : Align::LowerLeft;
        if (Owner().Place().align == side) return;
        engine::Placement place = Owner().Place();
        place.align = side;
        Owner().SetPlace(place);
    }
    void OnDown() override { _joystick->OnJoystickDown(Item()); }

private:
    engine::Ref<JoystickController> _joystick;
};

COMPONENT(JoystickArea, _joystick);
