/*
 * Gathers the held modifier keys into one bit mask, and fires an action when its key goes down
 * while that mask equals its own.
 */
#include "game/features/diagnostics/panels/DebugAction.h"

#include "engine/input/Input.h"

namespace Novaru::Core::Debugging {

DebugAction::Modifiers DebugAction::CheckModifiers() {
    Modifiers held = Modifiers::None;
    for (const auto& [key, modifier] : COMBINATIONS_PAIRS)
        if (engine::Input::Current().IsHeld(key)) held = held | modifier;
    return held;
}

bool DebugAction::IsDown(Modifiers held) {
    // Tested before _enableKey, so a simulated press works even for an action whose key is
    // disabled.
    if (std::exchange(_isSimulate, false)) return true;
    // The masks must be equal: left Ctrl with left Shift gives 2 | 8 = 10, which does not trigger
    // an action that wants 2.
    return _enableKey && held == _modifiers && engine::Input::Current().WentDown(_key);
}

}  // namespace Novaru::Core::Debugging
