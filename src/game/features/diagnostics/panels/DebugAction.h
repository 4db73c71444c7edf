#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

namespace Novaru::Core::Debugging {

/// A debug command, triggered by a key with exactly its modifiers, or by a debug panel's button.
class DebugAction {
public:
    NAMED_ENUM_MEMBER(Modifiers, int, None = 0, CtrlLeft = 2, CtrlRight = 4, ShiftLeft = 8, ShiftRight = 16,
                      AltLeft = 32, AltRight = 64)
    friend constexpr Modifiers operator|(Modifiers a, Modifiers b) { return Modifiers(int(a) | int(b)); }

    static constexpr std::pair<engine::Key, Modifiers> COMBINATIONS_PAIRS[] = {
        {engine::Key::LeftControl, Modifiers::CtrlLeft}, {engine::Key::RightControl, Modifiers::CtrlRight},
        {engine::Key::LeftShift, Modifiers::ShiftLeft},  {engine::Key::RightShift, Modifiers::ShiftRight},
        {engine::Key::LeftAlt, Modifiers::AltLeft},      {engine::Key::RightAlt, Modifiers::AltRight}};

    explicit DebugAction(engine::Key key, Modifiers modifiers = Modifiers::None) : _key(key), _modifiers(modifiers) {}
    /// The modifier keys that are held now.
    static Modifiers CheckModifiers();

    bool IsDown(Modifiers held);
    /// Whether a simulated press is pending. It triggers the action once, whatever keys are held.
    bool IsSimulate() const { return _isSimulate; }
    void SetIsSimulate(bool isSimulate) { _isSimulate = isSimulate; }

private:
    friend struct engine::PartsOf<DebugAction>;
    bool _enableKey = true;
    engine::Key _key;
    Modifiers _modifiers;
    bool _isSimulate = false;
};

}  // namespace Novaru::Core::Debugging

RECORD(Novaru::Core::Debugging::DebugAction, _enableKey, _key, _modifiers);
