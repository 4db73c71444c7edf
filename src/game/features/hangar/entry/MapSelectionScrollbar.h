#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/Services.h"

class MapSelector;
class ProfileInfo;

/// The strip of map frames. A click brings a frame to the middle, and a click on the frame in the middle chooses its
/// map. The strip is a ring, cut open opposite the frame in the middle, so that others are seen on both sides of each.
class MapSelectionScrollbar : public engine::Component {
public:
    /// Takes the frames, and puts them side by side.
    void SetFrames(std::vector<engine::Ref<MapSelector>> frames);
    /// Returns whether the click has chosen the map.
    bool SelectedItemToCenter(MapSelector& frame);

protected:
    void OnEnabled() override;
    void OnStart() override { ShowChosenMap(); }
    void OnDisabled() override;
    void OnReshaped() override { Arrange(); }
    void OnFrame() override;

private:
    void Arrange();
    void ShowChosenMap();
    void TurnRingTo(const MapSelector& frame);
    std::size_t IndexOf(const MapSelector& frame) const;
    std::size_t SlotOf(std::size_t index) const { return (index + _turn) % _frames.size(); }
    float ScrollValueOf(const MapSelector& frame) const;
    bool IsInMiddle(const MapSelector& frame) const;
    bool IsOffered(const MapSelector& frame) const { return _offeredMap.Get() == &frame && IsInMiddle(frame); }
    void MoveTo(const MapSelector& frame, float seconds);
    engine::Routine Center(engine::Ref<MapSelector> frame);
    void ClearSelection();
    void GoOnWith(const MapSelector& frame);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    float _mapFramesOffset = 560;   // from one frame's middle to the next
    float _mapInCenterOffset = 20;  // within which a frame counts as centred

    std::vector<engine::Ref<MapSelector>> _frames;
    std::size_t _turn = 0;                 // by how many places the ring is turned
    engine::Ref<MapSelector> _offeredMap;  // scrolled elsewhere, it is not offered
    engine::Ref<MapSelector> _pickedMap;   // the one that was last clicked in this visit of the hangar
    engine::Routine _centering;
};
