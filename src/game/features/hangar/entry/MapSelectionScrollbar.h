#pragma once
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/Services.h"

class MapSelector;
class ProfileInfo;
namespace ui {
class Interface;
}

/// The strip of map frames. A click on a frame offers its map, and the next click on it goes on with that. The frame
/// slides to the middle, but stays where it is if the mouse has clicked it and it is wholly in view.
/// The strip is a ring, cut open opposite the frame in the middle, so that others are seen on both sides of each.
class MapSelectionScrollbar : public engine::Component {
public:
    /// Takes the frames, and puts them side by side.
    void SetFrames(std::vector<engine::Ref<MapSelector>> frames);
    /// Returns whether the click has chosen the map.
    bool SelectedItemToCenter(MapSelector& clicked);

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
    float DistanceFromMiddle(const MapSelector& frame) const;
    bool IsWhollyInView(const MapSelector& frame) const;
    bool IsOffered(const MapSelector& frame) const;
    void Offer(MapSelector& frame, float distanceFromMiddle);
    engine::Routine Center(engine::Ref<MapSelector> frame, float seconds);
    void ClearSelection();
    bool MeansSlidingMap(const MapSelector& clicked) const;
    bool IsStripPressed() const;
    void GoOnWith(const MapSelector& frame);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ui::Interface> _interface;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    float _mapFramesOffset = 560;   // from one frame's middle to the next
    float _mapInCenterOffset = 20;  // within which a frame counts as arrived

    std::vector<engine::Ref<MapSelector>> _frames;
    std::size_t _turn = 0;  // by how many places the ring is turned
    engine::Ref<MapSelector> _offeredMap;
    float _offeredAt = 0;                 // its distance from the middle: scrolled elsewhere, it is not offered
    engine::Ref<MapSelector> _pickedMap;  // the one that was last clicked in this visit of the hangar
    engine::Routine _centering;

    struct Slide {
        double clickedAt;
        glm::vec2 place;
        bool goesOn = false;  // with the map, since there was a second click
    };
    std::optional<Slide> _slide;  // the last one that a click has caused
};
