#include "engine/interface/Ui.h"
#include "game/features/battle/input/JoystickController.h"

/// The part of the screen in which a finger calls the floating stick to itself. A fixed stick has none.
class JoystickArea : public ui::ItemControl {
protected:
    void OnStart() override { Owner().SetActive(JoystickController::IsFloating()); }
    void OnDown() override { _joystick->OnJoystickDown(Item()); }

private:
    engine::Ref<JoystickController> _joystick;
};

COMPONENT(JoystickArea, _joystick);
