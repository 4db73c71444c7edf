#pragma once
#include "game/ui/controls/AbstractClassForButtons.h"

class LabelLocalizationAgent;

/// The button that switches between a window and the full screen. A phone has no windows, so it hides as it wakes.
class Fullscreen : public AbstractClassForButtons {
public:
    static void GoFullscreen();

    void ChangeState();
    /// Makes the label name the mode that a press would bring.
    void WindowModeChangedMessageHandler();
    ui::Rect Coord() const override;
    bool NeedDeadzone() const override { return true; }

protected:
    void OnWake() override { Owner().SetActive(false); }

private:
    engine::OptionalRef<LabelLocalizationAgent> _fullscreenLabelAgent;
};
