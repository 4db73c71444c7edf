#include "game/features/battle/input/JoystickController.h"

#include "game/features/battle/input/CursorManager.h"

bool JoystickController::CanAct() { return !CursorManager::IsGUIOnScreen() || CursorManager::IsOnlyChatOnScreen(); }
