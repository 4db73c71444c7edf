#include "game/ui/scrolling/ScrollResizer.h"

#include "engine/interface/Element.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/TransformExtensions.h"

using namespace Novaru::Global::Messages;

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
