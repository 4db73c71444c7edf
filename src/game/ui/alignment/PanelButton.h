#pragma once
#include "game/ui/elements/StateEventSender.h"

namespace Novaru::ButtonsPanel {

/// A button that a vertical panel stacks.
class PanelButton : public StateEventSender {
public:
    /// Sets the button's height to that of its visible content.
    void CalculateHeight();

    float height = 0;
    int priority = 0;
};

}  // namespace Novaru::ButtonsPanel
