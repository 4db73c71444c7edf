/*
 * Places elements on a horizontal strip, down each column and then to the right; y is negative
 * below the top. The caller runs ResetAligner, AlignFrame for the elements in order, then
 * SetContentLength, all sharing one running position. An element as high as the strip acts as a
 * separator. Centring shifts a group when the next separator arrives, so the last group needs a
 * closing one.
 */
#include "game/features/hangar/offers/page/SpecialOffersAligner.h"

#include "engine/interface/controls/ScrollArea.h"

using Novaru::SubCore::SpecialOffers::SpecialOffersAligner;

COMPONENT(SpecialOffersAligner, _scrollArea, _leftPadding, _rightPadding, _topPadding, _bottomPadding,
          _horizontalOffset, _verticalOffset, _contentHeight, _alignItemsByCenter);

void SpecialOffersAligner::ResetAligner() {
    _maxItemWidthInLastColumn = 0;
    _accumulatedPosition = {0, -_topPadding};
    _categorizedFrames.clear();
    _currentFramesCount = 0;
}

void SpecialOffersAligner::AlignFrame(ISpecialOffersPagePrefab& element) {
    const glm::vec2 size = element.FrameSize();
    glm::vec2& next = _accumulatedPosition;
    const bool isFirst = _currentFramesCount++ == 0, isFullHeight = size.y >= _contentHeight;

    // -next.y is the height already used. With height 600, paddings of 20, an offset of 10 and
    // elements 180 high, the third gives 20 + 180 + 10 + 400 = 610 and starts a new column.
    const bool isNewColumn = !isFirst && _bottomPadding + size.y + _verticalOffset - next.y > _contentHeight;
    if (isNewColumn) next = {next.x + _horizontalOffset + std::exchange(_maxItemWidthInLastColumn, 0.f), -_topPadding};
    // Moves a separator to the next screen boundary: with a screen of 1000, x 1300 becomes 2000.
    // An x already on a boundary goes a whole screen further.
    if (const float screen = _scrollArea->VisibleLength(); isFullHeight && !isFirst)
        next.x += screen - std::fmod(next.x, screen);
    if (_alignItemsByCenter && !isFirst) AccumulateCategoryLength(element, isNewColumn, isFullHeight);

    element.MainTransform().SetPosition({next.x + size.x / 2, next.y - _verticalOffset - size.y / 2, 0});
    // The next element starts a new column and adds _horizontalOffset there, so it is taken off
    // here, leaving _leftPadding as the gap behind the separator.
    if (isFullHeight) next.x += _leftPadding - _horizontalOffset;
    next.y -= _verticalOffset + size.y;
    _maxItemWidthInLastColumn = std::max(_maxItemWidthInLastColumn, size.x);
}

void SpecialOffersAligner::AccumulateCategoryLength(ISpecialOffersPagePrefab& element, bool isNewColumn,
                                                    bool isNewCategory) {
    if (isNewCategory) {
        // The group's first column added an offset that lies before the group; the left padding
        // takes its place.
        _accumulatedCategoryLength += _leftPadding - _horizontalOffset;
        AddBiasForItemsAlignment();
        _categorizedFrames.clear();
        _accumulatedCategoryLength = 0;
        return;
    }
    _categorizedFrames.emplace_back(&element);
    // A column counts once, with the width of its first element.
    if (isNewColumn) _accumulatedCategoryLength += _horizontalOffset + element.FrameSize().x;
}

/// Centres a group that is narrower than the screen.
void SpecialOffersAligner::AddBiasForItemsAlignment() {
    // With a screen of 1000, a left padding of 30 and a length of 640, 360 is free; the shift of
    // (360 - 30) / 2 = 165 leaves 195 on both sides.
    const float free = _scrollArea->VisibleLength() - _accumulatedCategoryLength;
    if (free <= std::max(_leftPadding, 0.f)) return;
    for (const auto& frame : _categorizedFrames) {
        engine::SceneObject& object = frame->MainTransform();
        object.SetPosition(object.Position() + glm::vec3((free - _leftPadding) / 2, 0, 0));
    }
}

void SpecialOffersAligner::SetContentLength() {
    // AlignFrame moves x past a column only when the next one begins, so the last column's width
    // is added here.
    _scrollArea->SetContentLength(_rightPadding + _maxItemWidthInLastColumn + _accumulatedPosition.x);
}
