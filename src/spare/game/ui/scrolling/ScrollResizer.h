#pragma once
#include "engine/interface/Interface.h"
#include "engine/interface/controls/Slider.h"
#include "game/common/exchange/Services.h"

/// Stretches a layout between the panels at the screen's top and bottom, and resizes its list and scroll bar by the
/// height gained or lost against a full-HD screen.
class ScrollResizer : public engine::Component {
protected:
    void OnWake() override;
    void OnEnabled() override { Fit(); }
    void OnDisabled() override;

private:
    void Fit();
    /// Stretches the layout between the panels, and returns how far its bottom edge moved down.
    float Reshape();
    void MoveMaster(float y);
    void ShortenContent(float by);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ui::Interface> _interface;

    engine::Ref<engine::SceneObject> _mainLayout;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<ui::Slider> _scrollbar;
    engine::OptionalRef<engine::SceneObject> _down, _up, _up2, _up3;  // the panels to leave space for
    engine::Ref<engine::SceneObject> _master;                         // keeps its distance to the layout's top
    std::vector<engine::Ref<engine::SceneObject>> _alignedObjects;    // move with the master

    float _minLayoutYFullHd = -552, _distanceBetweenMasterAndObject = 75;
    float _scrollAreaContentLenghtFullHd = 600, _scrollbarLenghtFullHd = 342, _scrollableVisibleAreaFullHd = 230;
};
