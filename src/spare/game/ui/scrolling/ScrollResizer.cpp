#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/Slider.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/TransformExtensions.h"

using namespace Novaru::Global::Messages;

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

COMPONENT(ScrollResizer, _mainLayout, _scrollableArea, _scrollbar, _down, _up, _up2, _up3, _master, _alignedObjects,
          _minLayoutYFullHd, _distanceBetweenMasterAndObject, _scrollAreaContentLenghtFullHd, _scrollbarLenghtFullHd,
          _scrollableVisibleAreaFullHd);

static float RenderedHeight(const engine::Ref<engine::SceneObject>& object) {
    return object && object->Get<ui::Element>() ? ui::RectOf(*object).Size().y : 0;
}

static void SetHeight(const engine::Component& component, float height) {
    component.Owner().SetSize({component.Owner().Size().x, height});
}

void ScrollResizer::OnWake() {
    _messageBrokerGlobal->Receive<ResolutionChangedMessage>().Subscribe(engine::On<&ScrollResizer::Fit>(this));
}

void ScrollResizer::OnDisabled() {
    if (!_scrollbar || !_scrollableArea) return;  // they went with the scene
    SetHeight(*_scrollbar, _scrollbarLenghtFullHd);
    _scrollableArea->SetContentLength(_scrollAreaContentLenghtFullHd);
    SetHeight(*_scrollableArea, _scrollableVisibleAreaFullHd);
}

void ScrollResizer::Fit() {
    const float gained = Reshape();
    const ui::Rect layout = ui::RectOf(*_mainLayout);
    SetHeight(*_scrollbar, _scrollbarLenghtFullHd + std::abs(layout.min.y - _minLayoutYFullHd));
    _scrollableArea->SetValue(0);
    MoveMaster(layout.max.y - _distanceBetweenMasterAndObject);
    ShortenContent(gained);
}

float ScrollResizer::Reshape() {
    const ui::Rect screen = _interface->Extents(), old = ui::RectOf(*_mainLayout);
    const float bottom = screen.min.y + RenderedHeight(_down);
    const float top = screen.max.y - RenderedHeight(_up) - RenderedHeight(_up2) - RenderedHeight(_up3);
    _mainLayout->MoveCorners({0, bottom - old.min.y}, {0, top - old.max.y});
    return old.min.y - bottom;
}

void ScrollResizer::MoveMaster(float y) {
    const float way = y - _master->WorldPosition().y;
    TransformExtensions::SetY(*_master, y);
    for (const auto& object : _alignedObjects)
        if (object->Name() != _master->Name()) TransformExtensions::SetY(*object, object->WorldPosition().y + way);
}

void ScrollResizer::ShortenContent(float by) {
    float length = _scrollableArea->ContentLength() - by;
    if (length < _scrollableArea->VisibleLength()) length = _scrollableArea->VisibleLength() + 1;
    _scrollableArea->SetContentLength(std::min(length, _scrollAreaContentLenghtFullHd));
}
