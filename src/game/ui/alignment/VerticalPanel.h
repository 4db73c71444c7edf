#pragma once
#include "game/ui/alignment/PanelButton.h"

namespace Novaru::ButtonsPanel {

/// Stacks its buttons, and closes the gap when one is hidden.
class VerticalPanel : public engine::Component {
public:
    NAMED_ENUM_MEMBER(AlignType, int, Top, Center, Bottom)

    /// Stacks the buttons again. A hidden panel puts that off until it is shown.
    virtual void Align();
    /// Inserts a button at the index, or appends it for -1. A button that is already in the panel keeps its place.
    void AddButton(PanelButton& button, int index = -1);
    int GetActiveButtonsCount() const;
    const std::vector<engine::Ref<PanelButton>>& Buttons() const { return _buttons; }
    float SpaceBetweenButtons() const { return _spaceBetweenButtons; }

protected:
    void OnStart() override;
    void OnEnabled() override;
    virtual void AlignByTop() { Stack(_startYPos, -1); }
    virtual void AlignByBottom() { Stack(_startYPos, 1); }
    virtual void AlignByCenter();
    /// Places the visible buttons one after another from `y`, upwards (direction 1) or downwards (-1).
    void Stack(float y, float direction);
    /// The total height of the visible buttons and their gaps.
    float StackHeight() const;

    float _startYPos = 0, _spaceBetweenButtons = 10;
    AlignType _alignBy = AlignType::Top;
    std::vector<engine::Ref<PanelButton>> _buttons;
    bool _doAlignOnEnable = false;

private:
    void OnButtonStateChanged() { Align(); }
    void Follow(PanelButton& button);
};

}  // namespace Novaru::ButtonsPanel
