#include "game/features/hangar/entry/MapSelectionScrollbar.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Hand.h"
#include "engine/interface/Interface.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/entry/MapSelector.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Global::Messages::MapSelectionAppearedMessage;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(MapSelectionScrollbar, _scrollableArea, _mapFramesOffset, _mapInCenterOffset);

namespace {
constexpr float GLIDE_SECONDS = 0.25f;
constexpr float SAME_PLACE = 60;  // within which two clicks are a double click

/// Whether the last press belongs to the same run as that click.
bool IsSameRun(double clickedAt) { return ui::Hand::Current().runBegan <= clickedAt; }
}  // namespace

void MapSelectionScrollbar::SetFrames(std::vector<engine::Ref<MapSelector>> frames) {
    _frames = std::move(frames);
    Arrange();
}

/// Half a strip of room lies at either end, so that the first and the last frame can reach the middle.
void MapSelectionScrollbar::Arrange() {
    if (_frames.empty()) return;
    const float visible = _scrollableArea->VisibleLength();
    for (std::size_t index = 0; index < _frames.size(); ++index)
        _frames[index]->Owner().SetPosition({visible / 2 + float(SlotOf(index)) * _mapFramesOffset, 0, 0});
    _scrollableArea->SetContentLength(visible + float(_frames.size() - 1) * _mapFramesOffset);
}

/// What is in view stays where it is: only frames beyond the strip's edges change their side.
void MapSelectionScrollbar::TurnRingTo(const MapSelector& frame) {
    const std::size_t count = _frames.size(), slot = SlotOf(IndexOf(frame)), middle = count / 2;
    if (slot == middle) return;
    _turn = (_turn + count + middle - slot) % count;
    Arrange();
    _scrollableArea->SetValue(_scrollableArea->Value() + (float(middle) - float(slot)) / float(count - 1));
}

/// While the player scrolls, the ring turns along, so that it has no end. A ring whose frames are all in view stays. So
/// does one that still glides to its chosen frame.
void MapSelectionScrollbar::OnFrame() {
    if (!_offeredMap) return;
    _offeredMap->SetSelected(_offeredMap->IsMapAvailableForPlay() && IsOffered(*_offeredMap));
    const std::size_t count = _frames.size();
    if (float(count) * _mapFramesOffset < 2 * _scrollableArea->VisibleLength()) return;
    const auto slot = std::size_t(std::lround(_scrollableArea->Value() * float(count - 1)));
    TurnRingTo(*_frames[(slot + count - _turn) % count]);
}

void MapSelectionScrollbar::OnEnabled() {
    _messageBrokerGlobal->Publish(MapSelectionAppearedMessage{true});
    ShowChosenMap();
}

/// The map that was chosen last stands in the middle each time that the page opens.
void MapSelectionScrollbar::ShowChosenMap() {
    if (_frames.empty()) return;
    engine::Ref<MapSelector> selected = _frames.front();
    for (const auto& frame : _frames)
        if (int(frame->MapId()) == _profileInfo->lastMapId && frame->IsMapAvailableForPlay()) selected = frame;
    if (_pickedMap && _pickedMap->IsMapAvailableForPlay()) selected = _pickedMap;
    _slide.reset();
    _centering.Stop();
    _centering = Center(selected, 0);
}

void MapSelectionScrollbar::OnDisabled() {
    ClearSelection();
    _messageBrokerGlobal->Publish(MapSelectionAppearedMessage{false});
}

// ---- clicks

bool MapSelectionScrollbar::SelectedItemToCenter(MapSelector& clicked) {
    const bool isSecond = MeansSlidingMap(clicked);
    MapSelector& frame = isSecond ? *_pickedMap : clicked;
    if (isSecond && _centering.IsRunning()) {
        _slide->goesOn = true;
        return false;
    }
    if (IsOffered(frame)) {
        GoOnWith(frame);
        return true;
    }
    _pickedMap = &frame;
    _slide.reset();
    _centering.Stop();
    if (frame.Owner().Get<ui::TouchItem>()->IsHovered() && IsWhollyInView(frame)) {
        Offer(frame, DistanceFromMiddle(frame));
    } else {
        _slide = Slide{.clickedAt = engine::Time().unscaled, .place = frame.Owner().Get<ui::TouchItem>()->Touch()};
        _centering = Center(&frame, GLIDE_SECONDS);
    }
    return false;
}

/// The second half of a double click may come when the map has slid away from under the hand, and another lies there.
bool MapSelectionScrollbar::MeansSlidingMap(const MapSelector& clicked) const {
    return _slide && IsSameRun(_slide->clickedAt) &&
           glm::distance(clicked.Owner().Get<ui::TouchItem>()->Touch(), _slide->place) < SAME_PLACE;
}

/// A press on the strip while a map still slides to the middle is the second one on that map.
bool MapSelectionScrollbar::IsStripPressed() const {
    const auto isOnStrip = [this](const engine::Touch& touch) {
        const ui::TouchItem* item = _interface->Find(engine::Screen::Current().ToInterface(touch.position));
        return touch.phase == engine::Touch::Phase::Began && item &&
               item->Owner().GetAbove<MapSelectionScrollbar>() == this;
    };
    return std::ranges::any_of(engine::Input::Current().Touches(), isOnStrip);
}

void MapSelectionScrollbar::GoOnWith(const MapSelector& frame) {
    _profileInfo->lastMapId = int(frame.MapId());
    GUIPager::SetActivePage("ConsumablesPage", {.ShowBlackAlphaLayer = true});
}

engine::Routine MapSelectionScrollbar::Center(engine::Ref<MapSelector> frame, float seconds) {
    ClearSelection();
    TurnRingTo(*frame);
    _scrollableArea->GlideTo(ScrollValueOf(*frame), seconds);
    while (std::abs(DistanceFromMiddle(*frame)) >= _mapInCenterOffset) {
        if (_slide && IsSameRun(_slide->clickedAt) && IsStripPressed()) _slide->goesOn = true;
        if (_slide && _scrollableArea->IsSwiping()) _slide->goesOn = false;  // the finger came to drag the strip
        co_await engine::NextFrame();
    }
    Offer(*frame, 0);
    if (!_slide || !_slide->goesOn) co_return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::MapSelect});
    GoOnWith(*frame);
}

void MapSelectionScrollbar::Offer(MapSelector& frame, float distanceFromMiddle) {
    if (_offeredMap.Get() != &frame) ClearSelection();
    _offeredMap = &frame;
    _offeredAt = distanceFromMiddle;
}

void MapSelectionScrollbar::ClearSelection() {
    if (const auto frame = std::exchange(_offeredMap, {})) frame->SetSelected(false);
}

// ---- places

std::size_t MapSelectionScrollbar::IndexOf(const MapSelector& frame) const {
    return std::ranges::find(_frames, &frame, [](const auto& each) -> const MapSelector* { return each.Get(); }) -
           _frames.begin();
}

float MapSelectionScrollbar::ScrollValueOf(const MapSelector& frame) const {
    return float(SlotOf(IndexOf(frame))) / float(std::max(_frames.size() - 1, 1uz));
}

float MapSelectionScrollbar::DistanceFromMiddle(const MapSelector& frame) const {
    return (ScrollValueOf(frame) - _scrollableArea->Value()) * float(_frames.size() - 1) * _mapFramesOffset;
}

bool MapSelectionScrollbar::IsWhollyInView(const MapSelector& frame) const {
    return std::abs(DistanceFromMiddle(frame)) + _mapFramesOffset / 2 <= _scrollableArea->VisibleLength() / 2;
}

bool MapSelectionScrollbar::IsOffered(const MapSelector& frame) const {
    return _offeredMap.Get() == &frame && std::abs(DistanceFromMiddle(frame) - _offeredAt) < _mapInCenterOffset;
}
