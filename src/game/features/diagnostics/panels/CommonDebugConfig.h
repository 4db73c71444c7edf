/*
 * Ties the Home key, without modifiers, to the switch of the common debug panel, and supplies that
 * panel's layout beside some plain settings that are only read out.
 */
#pragma once
#include "game/features/diagnostics/panels/DebugConfig.h"

namespace Novaru::Core::Debugging::Common {

/// The debug key and switches that work in every scene.
class CommonDebugConfig : public DebugConfig {
public:
    using Gui = DebugLayout;
    NAMED_ENUM_MEMBER(OriginEnum, int, GoogleSpreadsheets = 1, DLink = 2, Resource = 3)

    const Gui& GUI() const { return _gui; }
    OriginEnum Origin() const { return _origin; }
    const std::vector<std::string>& Templates() const { return _templates; }
    bool IsSaveTemplateWithRemote() const { return _isSaveTemplateWithRemote; }
    float DelayForSelectTemlplate() const { return _delayForSelectTemlplate; }

    // Reading is not const: it clears a simulated press, so a second call in the same frame can
    // give a different answer.
    bool IsOn() { return _on.IsDown(_modifiers); }
    void SetIsOn(bool simulates) { _on.SetIsSimulate(simulates); }

private:
    DebugAction _on{Key::Home};
    OriginEnum _origin = OriginEnum::GoogleSpreadsheets;
    std::vector<std::string> _templates{"data1", "data2", "data3"};
    bool _isSaveTemplateWithRemote = false;
    float _delayForSelectTemlplate = 2;  // seconds
    // The buttons fill the panel exactly at the default spacing of 20: 20 + 460 + 20 = 500 across,
    // and 20 + 80 + 20 + 80 + 20 = 220 down for two buttons. A third display would need a higher
    // panel.
    Gui _gui{{710, 120, 500, 220}, {460, 80}, 25};
};

}  // namespace Novaru::Core::Debugging::Common
