/*
 * Fits a vertical panel of buttons above a bottom panel and fits it again when the lower screen
 * edge moves. Aligning sorts the buttons, stacks them and passes the resulting length to the
 * scroll area.
 */
#include "game/ui/scrolling/ScrollableVerticalPanel.h"

#include "engine/interface/Element.h"
#include "game/common/random/RandomTools.h"

COMPONENT(ScrollableVerticalPanel, scrollableArea, _mainLayout, _bottomGuiPanel, _bottomMask);

void ScrollableVerticalPanel::OnStart() {
    FitVertically();
    VerticalPanel::OnStart();
}

void ScrollableVerticalPanel::OnLateFrame() {
    // Compares whole units, so smaller shifts do not cause a new layout.
    if (engine::ToInt(_interface->Extents().min.y) == _lastCamHeight) return;
    FitVertically();
    Align();
}

void ScrollableVerticalPanel::FitVertically() {
    const float screenBottom = _interface->Extents().min.y;
    const ui::Rect bottomPanel = ui::RectOf(*_bottomGuiPanel);
    _lastCamHeight = engine::ToInt(screenBottom);
    // Moves only the lower corner, by the distance to the bottom panel's top: with the screen
    // ending at -360, a panel 80 high and the layout at -300, it rises by 20 to -280.
    _mainLayout->MoveCorners({0, screenBottom + bottomPanel.Size().y - ui::RectOf(*_mainLayout).min.y}, {0, 0});
    if (!_bottomMask) return;
    const glm::vec3 mask = _bottomMask->WorldPosition();
    _bottomMask->SetWorldPosition({mask.x, bottomPanel.max.y, mask.z});
}

void ScrollableVerticalPanel::Align() {
    if (!IsEnabled() || !Owner().IsActiveInScene()) {
        // An inactive panel is not laid out; the flag records that this is still due.
        _doAlignOnEnable = true;
        return;
    }
    if (_buttons.empty()) return;

    SortButtons();
    if (_alignBy == AlignType::Top) AlignByTop();
    if (_alignBy == AlignType::Center) AlignByCenter();
    if (scrollableArea) scrollableArea->SetContentLength(_contentLength);
}

void ScrollableVerticalPanel::SortButtons() {
    // The stable sort keeps the shuffled order among equal priorities, so only those buttons
    // change places at random. Lower priorities come first, and a null button counts as 0.
    MiscToolsCommon::Shuffle(_buttons);
    std::ranges::stable_sort(_buttons, {}, [](const auto& button) { return button ? button->priority : 0; });
}

void ScrollableVerticalPanel::AlignByTop() {
    Stack(-_startYPos, -1);
    _contentLength = StackHeight();
}
