#pragma once

/// The on-screen stick, with the rule that all of the player's controls obey.
class JoystickController {
public:
    /// False while a window lies over the battle, unless that is the quick chat.
    static bool CanAct();
};
