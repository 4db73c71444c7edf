#pragma once
#include "game/features/diagnostics/panels/DebugAction.h"
#include "game/features/diagnostics/panels/DebugLayout.h"

namespace Novaru::Core::Debugging {

/// A set of debug actions. It stands among a context's installers, and binds nothing.
class DebugConfig : public engine::Installer {
public:
    /// Once a frame, before the actions are read.
    void CheckModifiers() { _modifiers = DebugAction::CheckModifiers(); }

protected:
    using Key = engine::Key;
    using enum DebugAction::Modifiers;
    void InstallBindings(engine::Container&) override {}

    DebugAction::Modifiers _modifiers = None;
};

}  // namespace Novaru::Core::Debugging
