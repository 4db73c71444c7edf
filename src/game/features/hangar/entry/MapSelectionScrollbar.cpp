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

/// Whether the player has lifted his finger there in this frame.
bool HasClicked(const glm::vec2& place) {
    return std::ranges::any_of(engine::Input::Current().Touches(), [&](const engine::Touch& touch) {
        return touch.phase == engine::Touch::Phase::Ended &&
               glm::distance(engine::Screen::Current().ToInterface(touch.position), place) < ui::Interface::SAME_PLACE;
    });
}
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
    if (_offeredMap) _offeredMap->SetSelected(_offeredMap->IsMapAvailableForPlay() && IsOffered(*_offeredMap));
    const std::size_t count = _frames.size();
    const bool isInView = float(count) * _mapFramesOffset < 2 * _scrollableArea->VisibleLength();
    if (isInView || _scrollableArea->IsGliding()) return;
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
    MoveTo(*selected, 0);
    _offeredMap = selected;
}

void MapSelectionScrollbar::OnDisabled() {
    ClearSelection();
    _messageBrokerGlobal->Publish(MapSelectionAppearedMessage{false});
}

// ---- clicks

bool MapSelectionScrollbar::SelectedItemToCenter(MapSelector& frame) {
    if (IsOffered(frame)) {
        GoOnWith(frame);
        return true;
    }
    if (_pickedMap.Get() == &frame && _centering.IsRunning()) return false;
    _pickedMap = &frame;
    _centering.Stop();
    _centering = Center(&frame);
    return false;
}

/// The second half of a double click goes on with its map, though that slides away from under the hand. What comes
/// there instead takes no press yet.
engine::Routine MapSelectionScrollbar::Center(engine::Ref<MapSelector> frame) {
    const glm::vec2 place = frame->Owner().GetBelow<ui::TouchItem>()->Touch();
    const double end = engine::Time().unscaled + ui::Hand::REST;
    bool isDoubleClick = false;
    MoveTo(*frame, GLIDE_SECONDS);
    do {
        co_await engine::NextFrame();
        if (IsInMiddle(*frame)) _offeredMap = frame;
        isDoubleClick |= HasClicked(place);
        if (isDoubleClick && IsOffered(*frame)) {
            _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::MapSelect});
            co_return GoOnWith(*frame);
        }
    } while (engine::Time().unscaled < end);
}

void MapSelectionScrollbar::GoOnWith(const MapSelector& frame) {
    _profileInfo->lastMapId = int(frame.MapId());
    GUIPager::SetActivePage("ConsumablesPage", {.ShowBlackAlphaLayer = true});
}

void MapSelectionScrollbar::MoveTo(const MapSelector& frame, float seconds) {
    ClearSelection();
    TurnRingTo(frame);
    _scrollableArea->GlideTo(ScrollValueOf(frame), seconds);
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

bool MapSelectionScrollbar::IsInMiddle(const MapSelector& frame) const {
    const float scrollLength = float(_frames.size() - 1) * _mapFramesOffset;
    return std::abs(_scrollableArea->Value() - ScrollValueOf(frame)) * scrollLength < _mapInCenterOffset;
}
