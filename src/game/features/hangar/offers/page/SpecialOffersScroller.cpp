/*
 * Ties the strip's scroll position to the row of tabs in both directions. A tab scrolls to the
 * separator that begins its group; scrolling by hand selects the tab of the group coming into view
 * and, except with the wheel, glides on to it. _isMovingItself marks moves made here, so that
 * OnScrollContentArea does not take them for the player's. Targets come from the separators'
 * positions, so a layout has to precede scrolling.
 */
#include "game/features/hangar/offers/page/SpecialOffersScroller.h"

#include "engine/input/Input.h"
#include "engine/interface/Easing.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/Button.h"
#include "engine/interface/controls/Slider.h"
#include "game/features/hangar/offers/OffersCategorySelector.h"

using namespace Novaru::SubCore::SpecialOffers;

COMPONENT(SpecialOffersScroller, _scrollArea, _scrollBar, _offersTabButtons, _categorySelector, _separatorPrefab,
          _rightOffsetForOfferToggle, _leftOffsetForOfferToggle);

static constexpr float SCROLL_SECONDS = 1;

void SpecialOffersScroller::OnWake() {
    _scrollArea->onScroll.Add(engine::On<&SpecialOffersScroller::OnScrollContentArea>(this));
    const auto tabs = _offersTabButtons->Toggles();
    // A tab's index is the numeric value of its type, so the order of the toggles must match the
    // enum.
    for (const SpecialOfferType type : engine::ValuesOf<SpecialOfferType>())
        tabs.at(std::size_t(type))->onClick.Add(engine::On(this, [this, type] { ScrollToItem(type); }));
}

// ---- separators

ISpecialOffersPagePrefab& SpecialOffersScroller::CreateSeparator() {
    return *_separatorPrefab.CopyTo(_scrollArea->Content()).Get<SpecialOffersSeparatorPrefab>();
}

ISpecialOffersPagePrefab& SpecialOffersScroller::GetSeparatorByType(SpecialOfferType type) {
    // The lookup adds an empty entry for a new type, filled at once. Later layouts move the same
    // separator instead of creating more.
    auto& separator = _separators[type];
    if (!separator) separator = &CreateSeparator();
    return *separator;
}

ISpecialOffersPagePrefab& SpecialOffersScroller::RightEdgeSeparator() {
    // Kept out of _separators, so it is neither a scroll target nor matched to a tab.
    if (!_rightEdgeSeparator) _rightEdgeSeparator = &CreateSeparator();
    return *_rightEdgeSeparator;
}

// ---- tabs

bool SpecialOffersScroller::IsTabShown(int index) const {
    // The index may be negative when no tab is selected, which counts as not shown.
    return index >= 0 && _offersTabButtons->Toggles().at(std::size_t(index))->Owner().IsActive();
}

void SpecialOffersScroller::SetActiveOffersTabButtons(const std::set<SpecialOfferType>& shownTypes) {
    const auto tabs = _offersTabButtons->Toggles();
    for (const SpecialOfferType type : engine::ValuesOf<SpecialOfferType>())
        tabs.at(std::size_t(type))->Owner().SetActive(shownTypes.contains(type));
    if (!_categorySelector) return;
    _categorySelector->Owner().SetActive(false);  // switched on again, it finds its tab's new place
    _categorySelector->Owner().SetActive(!shownTypes.empty());
}

void SpecialOffersScroller::ToggleToActiveOfferButton(bool isFirstActive) {
    const int selected = _offersTabButtons->Index(), count = int(engine::ValuesOf<SpecialOfferType>().size());
    if (!isFirstActive && IsTabShown(selected)) return;
    for (int step = 0; step < count; ++step) {
        // Starts at the selected tab and wraps round: with 8 types and 6 selected, it tries 6, 7,
        // 0, 1 and so on. If no tab is shown, the selection stays as it was.
        const int index = ((isFirstActive ? 0 : std::max(selected, 0)) + step) % count;
        if (!IsTabShown(index)) continue;
        _offersTabButtons->SetIndex(index);
        return ScrollToItem(SpecialOfferType(index));
    }
}

// ---- scrolling

float SpecialOffersScroller::HiddenLength() const {
    return _scrollArea->ContentLength() - _scrollArea->VisibleLength();
}

void SpecialOffersScroller::OnScrollContentArea() {
    // The previous value is recorded even during the scroller's own moves, so the player's next
    // scroll is compared with the true last position.
    const bool isForward = _scrollArea->Value() > std::exchange(_previousScrollValue, _scrollArea->Value());
    if (_isMovingItself) return;
    const auto type = GroupComingIntoView(isForward);
    if (!type || int(*type) == _offersTabButtons->Index()) return;
    _offersTabButtons->SetIndex(int(*type));
    // A glide switches input off while it runs, which would cut into the wheel's next steps, so
    // the wheel only changes the tab.
    const bool isWheelScrolled = engine::Input::Current().Value(engine::Axis::MouseWheel) != 0;
    if (!isWheelScrolled) ScrollToItem(*type);
}

std::optional<SpecialOfferType> SpecialOffersScroller::GroupComingIntoView(bool isForward) const {
    const float offset = -_scrollArea->Content().Position().x;
    // With 1000 visible and a right offset of 300, the lead is 700: going forward, a separator at
    // 2000 counts once the offset passes 1300. Going back with a left offset of 200, it counts
    // until the offset falls to 1800.
    const float lead =
        isForward ? _scrollArea->VisibleLength() - _rightOffsetForOfferToggle : _leftOffsetForOfferToggle;
    std::optional<SpecialOfferType> last;
    // The last match wins, which is the group furthest right as long as the separators are walked
    // in the order of the types. A group no longer shown keeps its separator at an old place,
    // hence the check of its tab.
    for (const auto& [type, separator] : _separators)
        if (IsTabShown(int(type)) && offset > separator->MainTransform().Position().x - lead) last = type;
    return last;
}

void SpecialOffersScroller::JumpToSelectedGroup() {
    const int selected = _offersTabButtons->Index();
    if (IsTabShown(selected)) ScrollToItem(SpecialOfferType(selected), false);
}

/// A hidden strip jumps, since the animation switches all input off.
void SpecialOffersScroller::ScrollToItem(SpecialOfferType type, bool isAnimated) {
    const bool isScrollBarTouched = _scrollBar && (_scrollBar->IsDragging() || _scrollBar->IsPressed());
    // A strip that fits the screen has nothing to scroll, and returning here also keeps the
    // division below from dividing by 0. The strip does not move while the player holds the scroll
    // bar.
    if (!_separators.contains(type) || HiddenLength() <= 0 || isScrollBarTouched) return;
    // A separator at 2000 with 4000 hidden gives 0.5; one beyond the hidden length is clamped to
    // 1.
    const float value = engine::Clamp01(_separators.at(type)->MainTransform().Position().x / HiddenLength());
    // The old glide ends before the new move begins, because its release clears _isMovingItself
    // and enables input.
    _glide.Stop();
    if (isAnimated && _scrollArea->Owner().IsActiveInScene()) {
        _glide = Glide(value);
        return;
    }
    // The flag is up during the jump, so that the scroll event it raises selects no tab.
    _isMovingItself = true;
    _scrollArea->GlideTo(value, 0);
    _isMovingItself = false;
}

engine::Routine SpecialOffersScroller::Glide(float value) {
    // Declared before input is switched off, so it is restored even if the glide is stopped
    // midway. The references are checked because either object may be gone by then.
    const engine::Finally release(
        [self = engine::Ref<SpecialOffersScroller>(this), interface = engine::Ref<ui::Interface>(&*_interface)] {
            if (self) self->_isMovingItself = false;
            if (interface) interface->SetEnabled(true);
        });
    _isMovingItself = true;
    _interface->SetEnabled(false);
    const float start = _scrollArea->Value();
    for (ui::Easing easing(SCROLL_SECONDS); !easing.IsOver();) {
        co_await engine::NextFrame();
        // Blends from the fixed start value: from 0.2 to 0.6, a step of 0.5 gives 0.4.
        _scrollArea->GlideTo(glm::mix(start, value, easing.Step()), 0);
    }
}
