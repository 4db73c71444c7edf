/*
 * Lays toggles out in a row, keeps the selected one aligned in the scroll view and reports
 * selections. Initialize must come first, because the other calls use the view it stores. A
 * selection reaches AlignOn, which either jumps to the item's offset or stores it as a target that
 * OnFrame approaches in timed steps. Scrolling or pressing by the player drops that target.
 * Offsets are computed from item widths and converted to the view's 0 to 1 scroll value only in
 * Offset and SetOffset.
 */
#include "game/ui/documents/HorizontalSelector.h"

COMPONENT(Novaru::Core::UI::Elements::HorizontalSelector, _speedAnimation, _minDeltaAnimation, _delayAnimation,
          _leftBoundRatio, _rightBoundRatio, _alignRatio);

namespace Novaru::Core::UI::Elements {

using engine::On;

HorizontalSelector& HorizontalSelector::Initialize(ui::ScrollArea& scrollView) {
    _scrollView = &scrollView;
    _items.clear();
    _subscriptions.Add(Group().onChange.Add(On<&HorizontalSelector::OnGroupChanged>(this)));
    return *this;
}

void HorizontalSelector::Enable() {
    _subscriptions.Add(_scrollView->onScroll.Add(On<&HorizontalSelector::OnPlayerScroll>(this)));
    _subscriptions.Add(_scrollView->onDown.Add(On<&HorizontalSelector::OnPlayerScroll>(this)));
    _subscriptions.Add(_scrollView->onLengthChange.Add(On<&HorizontalSelector::ArrangeItems>(this)));
    ArrangeItems();
}

void HorizontalSelector::Disable() {
    _scrollOffset.reset();
    _subscriptions.Clear();
}

// ---- the items

ui::ToggleGroup& HorizontalSelector::Group() const {
    auto* group = _scrollView->Content().Get<ui::ToggleGroup>();
    if (!group) engine::ThrowMissing("ToggleGroup");
    return *group;
}

ui::Toggle& HorizontalSelector::AddItem(const engine::Template& item) {
    auto* toggle = item.CopyTo(_scrollView->Content()).Get<ui::Toggle>();
    if (!toggle) engine::ThrowMissing("Toggle");
    toggle->onDown.Add(On<&HorizontalSelector::OnPlayerScroll>(this));  // stops the scrolling; a click restarts it
    _items.emplace_back(toggle);
    ArrangeItems();
    return *toggle;
}

/// Adds space at both ends, so that the view's scroll limits match `LeftBound` and `RightBound`.
void HorizontalSelector::ArrangeItems() {
    // With a view of 400, items of 100 and a ratio of .5, LeftBound is -150, so the first item
    // starts at 150 and its centre lies at 200, mid-view.
    float left = -LeftBound();
    for (const auto& item : _items) {
        const float width = item->Owner().Size().x;
        item->Owner().SetPosition({left + width / 2, item->Owner().Position().y, 0});
        left += width;
    }
    // The part beyond the visible length must equal the range of offsets. Three such items have
    // bounds -150 and 50, so the content is 200 + 400 = 600 long.
    _scrollView->SetContentLength(RightBound() - LeftBound() + _scrollView->VisibleLength());
}

void HorizontalSelector::Select(int index) {
    if (index < 0 || index >= std::ssize(_items)) return;
    SelectWithoutNotify(index);
    // Done here as well, so that the alignment does not depend on the group reporting a change.
    AlignOn(index);
    SelectedEvent.Raise(index);
}

void HorizontalSelector::SelectWithoutNotify(int index) {
    // The flag mutes only SelectedEvent; OnGroupChanged still aligns the row.
    _isSilent = true;
    Group().SetIndex(index);
    _isSilent = false;
}

void HorizontalSelector::OnGroupChanged() {
    const int index = Group().Index();
    if (index < 0) return;
    AlignOn(index);
    if (!_isSilent) SelectedEvent.Raise(index);
}

// ---- scrolling

float HorizontalSelector::OffsetOf(std::size_t index, float ratio) const {
    float left = 0;
    for (std::size_t before = 0; before < index; ++before) left += _items[before]->Owner().Size().x;
    return left - (_scrollView->VisibleLength() - _items.at(index)->Owner().Size().x) * ratio;
}

float HorizontalSelector::LeftBound() const { return _items.empty() ? 0 : OffsetOf(0, _leftBoundRatio); }

float HorizontalSelector::RightBound() const {
    // The right bound may not fall below the left, since std::clamp in AlignOn needs ordered
    // limits. One item of 100 in a view of 400, with ratios 0 and 1, would give 0 and -300; the
    // result is then 0.
    return _items.empty() ? 0 : std::max(OffsetOf(_items.size() - 1, _rightBoundRatio), LeftBound());
}

float HorizontalSelector::Offset() const { return std::lerp(LeftBound(), RightBound(), _scrollView->Value()); }

void HorizontalSelector::SetOffset(float offset) {
    const float range = RightBound() - LeftBound();
    // Without the flag, OnPlayerScroll would take this scroll for the player's and drop the
    // animation's target.
    _isSkipScrollHandler = true;
    // With no range to scroll, the value is 0 instead of a division by zero.
    _scrollView->GlideTo(range > 0 ? (offset - LeftBound()) / range : 0, 0);
    _isSkipScrollHandler = false;
}

void HorizontalSelector::AlignOn(int index) {
    const float offset = std::clamp(OffsetOf(std::size_t(index), _alignRatio), LeftBound(), RightBound());
    _scrollOffset = IsAnimationEnabled ? std::optional(offset) : std::nullopt;
    _secondsSinceStep = 0;
    SetOffset(IsAnimationEnabled ? Offset() : offset);  // also stops a row that is still scrolling
}

void HorizontalSelector::OnPlayerScroll() {
    if (!_isSkipScrollHandler) _scrollOffset.reset();
}

void HorizontalSelector::OnFrame() {
    if (!_scrollOffset || !_scrollView) return;
    // At least one millisecond, as a delay of zero would keep the loop below from ending.
    const double delay = std::max(_delayAnimation, 1) / 1000.;
    // Leftover time carries over, so the speed does not depend on the frame rate: at a delay of 25
    // ms, a frame of 60 ms takes two steps and keeps 10 ms.
    for (_secondsSinceStep += engine::Time().unscaledDelta; _secondsSinceStep >= delay; _secondsSinceStep -= delay)
        StepAnimation();
}

void HorizontalSelector::StepAnimation() {
    if (!_scrollOffset) return;
    // Each step covers a share of the remaining way, so the row slows down: from 0 to 200 at .1 it
    // reaches 20, then 38.
    const float target = *_scrollOffset, offset = std::lerp(Offset(), target, engine::Clamp01(_speedAnimation));
    // The limit applies to the squared distance, so .5 means about .71 units. Without it the
    // shrinking steps would go on long after they stopped being visible.
    const bool hasArrived = (target - offset) * (target - offset) < _minDeltaAnimation;
    if (hasArrived) _scrollOffset.reset();
    SetOffset(hasArrived ? target : offset);
}

}  // namespace Novaru::Core::UI::Elements
