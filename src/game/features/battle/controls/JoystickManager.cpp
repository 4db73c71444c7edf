/*
 * Registers the component with its sticks and both tilt factors.
 */
#include "game/features/battle/controls/JoystickManager.h"

#include "game/features/battle/input/JoystickController.h"

COMPONENT(JoystickManager, _joysticks, _horizontalGyroQualifier, _verticalGyroQualifier);
