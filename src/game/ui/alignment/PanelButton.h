#pragma once
#include "game/ui/elements/StateEventSender.h"

namespace Novaru::ButtonsPanel {

/// A button that a vertical panel stacks.
class PanelButton : public StateEventSender {
public:
    /// Takes the height of all that it shows.
    void CalculateHeight();

    float height = 0;
    int priority = 0;
};

}  // namespace Novaru::ButtonsPanel
