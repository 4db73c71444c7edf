#pragma once
#include <set>

#include "game/features/hangar/offers/SpecialOfferType.h"
#include "game/features/hangar/offers/page/ISpecialOffersPagePrefab.h"

class OffersCategorySelector;
namespace ui {
class Interface;
class ScrollArea;
class Slider;
class ToggleGroup;
}  // namespace ui

namespace Novaru::SubCore::SpecialOffers {

/// Synchronizes the tabs with the strip: a tab scrolls to its group, and a swipe selects the tab of the group that
/// comes into view.
class SpecialOffersScroller : public engine::Component {
public:
    /// Both are made on first use.
    ISpecialOffersPagePrefab& GetSeparatorByType(SpecialOfferType type);
    ISpecialOffersPagePrefab& RightEdgeSeparator();

    void SetActiveOffersTabButtons(const std::set<SpecialOfferType>& shownTypes);
    /// With `isFirstActive`, selects the first shown tab. Otherwise keeps the selected tab, or selects the next shown
    /// one if it is hidden.
    void ToggleToActiveOfferButton(bool isFirstActive);
    /// Keeps the selected group in view after the strip's length has changed.
    void JumpToSelectedGroup();

protected:
    void OnWake() override;

private:
    ISpecialOffersPagePrefab& CreateSeparator();
    bool IsTabShown(int index) const;
    void OnScrollContentArea();
    std::optional<SpecialOfferType> GroupComingIntoView(bool isForward) const;
    void ScrollToItem(SpecialOfferType type, bool isAnimated = true);
    engine::Routine Glide(float value);
    float HiddenLength() const;

    engine::Inject<ui::Interface> _interface;
    engine::Ref<ui::ScrollArea> _scrollArea;
    engine::OptionalRef<ui::Slider> _scrollBar;
    engine::Ref<ui::ToggleGroup> _offersTabButtons;  // one for each SpecialOfferType, in its order
    engine::OptionalRef<OffersCategorySelector> _categorySelector;
    engine::Template _separatorPrefab;
    float _rightOffsetForOfferToggle = 384, _leftOffsetForOfferToggle = 384;

    std::map<SpecialOfferType, engine::Ref<ISpecialOffersPagePrefab>> _separators;
    engine::Ref<ISpecialOffersPagePrefab> _rightEdgeSeparator;
    float _previousScrollValue = 0;
    bool _isMovingItself = false;
    engine::Routine _glide;
};

}  // namespace Novaru::SubCore::SpecialOffers
