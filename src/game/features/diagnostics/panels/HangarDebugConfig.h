/*
 * Ties L and M, each with left Ctrl alone, to two hangar actions and supplies the layout of a
 * panel with an opening button. A key press counts only against the modifiers stored by the last
 * CheckModifiers.
 */
#pragma once
#include "game/features/diagnostics/panels/DebugConfig.h"

namespace Novaru::Core::Debugging::Hangar {

/// The debug keys that work in the hangar.
class HangarDebugConfig : public DebugConfig {
public:
    using Gui = DebugLayoutWithButton;

    const Gui& GUI() const { return _gui; }

    // Uses up a simulated press, so ask once per frame and keep the answer if it is needed twice.
    bool IsChangeLanguage() { return _changeLanguage.IsDown(_modifiers); }
    // Passing false withdraws a simulated press that has not been read yet.
    void SetIsChangeLanguage(bool simulates) { _changeLanguage.SetIsSimulate(simulates); }
    bool IsOneMatchmakingGroup() { return _oneMatchmakingGroup.IsDown(_modifiers); }
    void SetIsOneMatchmakingGroup(bool simulates) { _oneMatchmakingGroup.SetIsSimulate(simulates); }

private:
    DebugAction _changeLanguage{Key::L, CtrlLeft};
    DebugAction _oneMatchmakingGroup{Key::M, CtrlLeft};
    Gui _gui;
};

}  // namespace Novaru::Core::Debugging::Hangar
