#pragma once
#include "game/features/diagnostics/panels/DebugAction.h"
#include "game/features/diagnostics/panels/DebugLayout.h"

namespace Novaru::Core::Debugging {

/// A set of debug actions. It is listed among a context's installers, but binds nothing.
class DebugConfig : public engine::Installer {
public:
    /// Polls the modifier keys; call it once per frame, before reading the actions.
    void CheckModifiers() { _modifiers = DebugAction::CheckModifiers(); }

protected:
    using Key = engine::Key;
    using enum DebugAction::Modifiers;
    void InstallBindings(engine::Container&) override {}

    DebugAction::Modifiers _modifiers = None;
};

}  // namespace Novaru::Core::Debugging
