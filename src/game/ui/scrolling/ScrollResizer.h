#pragma once
#include "engine/interface/Interface.h"
#include "engine/interface/controls/Slider.h"
#include "game/common/exchange/Services.h"

/// Fits a layout between what lies at the screen's upper and lower edges, and its list and scroll bar to the room that
/// this gains or loses against a full-HD screen.
class ScrollResizer : public engine::Component {
protected:
    void OnWake() override;
    void OnEnabled() override { Fit(); }
    void OnDisabled() override;

private:
    void Fit();
    /// Gives how much further down it reaches now.
    float Reshape();
    void MoveMaster(float y);
    void ShortenContent(float by);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ui::Interface> _interface;

    engine::Ref<engine::SceneObject> _mainLayout;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<ui::Slider> _scrollbar;
    engine::OptionalRef<engine::SceneObject> _down, _up, _up2, _up3;  // whose heights stay free
    engine::Ref<engine::SceneObject> _master;                         // keeps its distance to the layout's top
    std::vector<engine::Ref<engine::SceneObject>> _alignedObjects;    // move with the master

    float _minLayoutYFullHd = -552, _distanceBetweenMasterAndObject = 75;
    float _scrollAreaContentLenghtFullHd = 600, _scrollbarLenghtFullHd = 342, _scrollableVisibleAreaFullHd = 230;
};
