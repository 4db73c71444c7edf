#pragma once
#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/ScrollArea.h"

namespace Novaru::Core::UI::Elements {

/// A scrollable row of toggles that moves the selected one to the middle of the view. An offset is the distance from
/// the first item's left edge to the view's left edge, negative while the item begins further right.
class HorizontalSelector : public engine::Component {
public:
    /// The view's content must have a ToggleGroup and no size.
    HorizontalSelector& Initialize(ui::ScrollArea& scrollView);
    /// Starts reacting to the player's scrolling and to changes of the view's size.
    void Enable();
    /// Stops reacting to them. The items stay in the view.
    void Disable();

    /// Appends a copy of the template, whose first object must be a toggle.
    ui::Toggle& AddItem(const engine::Template& item);
    /// Selects the item and raises the event, even if it is selected already.
    void Select(int index);
    /// Selects the item, or none with -1, without the event.
    void SelectWithoutNotify(int index);

    float Offset() const;
    /// The offsets at which the first and the last item lie at their ratios of the view.
    float LeftBound() const;
    float RightBound() const;

    bool IsAnimationEnabled = true;
    engine::Event<int> SelectedEvent;

protected:
    void OnFrame() override;

private:
    ui::ToggleGroup& Group() const;
    float OffsetOf(std::size_t index, float ratio) const;
    void SetOffset(float offset);
    void ArrangeItems();
    void AlignOn(int index);
    void StepAnimation();
    void OnGroupChanged();
    void OnPlayerScroll();

    float _speedAnimation = .1f, _minDeltaAnimation = .5f;
    int _delayAnimation = 25;  // milliseconds between two steps
    float _leftBoundRatio = .5f, _rightBoundRatio = .5f, _alignRatio = .5f;

    engine::Ref<ui::ScrollArea> _scrollView;
    std::vector<engine::Ref<ui::Toggle>> _items;
    std::optional<float> _scrollOffset;  // the target of the running animation
    double _secondsSinceStep = 0;
    bool _isSkipScrollHandler = false, _isSilent = false;
    engine::Subscriptions _subscriptions;
};

}  // namespace Novaru::Core::UI::Elements
