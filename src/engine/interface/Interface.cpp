#include "engine/interface/Interface.h"

#include "engine/interface/Element.h"
#include "engine/interface/controls/DefaultField.h"
#include "engine/interface/controls/TouchItem.h"

COMPONENT(ui::Canvas, _order);

namespace ui {

static constexpr float DRAG_DISTANCE = 25;  // beyond which a finger drags

void Canvas::OnInjected() {
    _interface->_canvases.push_back(this);
    Owner().SetSize(_interface->Size());
}

void Interface::SetPixels(const glm::vec2& pixels) {
    if (pixels.x <= 0 || pixels.y <= 0) return;
    glm::vec2 size = NATIVE_SIZE;
    bool isWide = pixels.x * size.y > pixels.y * size.x;
    if (isWide) size.x = size.y * pixels.x / pixels.y;
    else size.y = size.x * pixels.y / pixels.x;
    if (std::exchange(_size, size) == size) return;
    for (auto& canvas : std::vector(_canvases))
        if (canvas) canvas->Owner().SetSize(_size);
    onResize.Raise();
}

const std::vector<Seen>& Interface::WhatIsSeen() {
    if (std::exchange(_seenAt, engine::SceneObject::Changes()) == engine::SceneObject::Changes()) return _seen;
    std::erase_if(_canvases, std::not_fn(&engine::Ref<Canvas>::operator bool));
    std::ranges::stable_sort(_canvases, {}, [](auto& canvas) { return canvas->Order(); });
    _seen.clear();
    for (auto& canvas : _canvases) {
        if (!canvas->IsEnabled() || !canvas->Owner().IsActiveInScene()) continue;
        auto begin = std::ptrdiff_t(_seen.size());
        Collect(canvas->Owner(), Extents(), 1);
        std::ranges::stable_sort(_seen.begin() + begin, _seen.end(), {}, &Seen::nearness);
    }
    return _seen;
}

void Interface::Collect(engine::SceneObject& object, Rect clip, float alpha) {
    alpha *= object.Place().alpha;
    if (!object.Components().empty()) {
        auto* element = object.Get<Element>();
        _seen.push_back({&object, clip, alpha, {element ? element->SortingOrder() : 0, -object.WorldPosition().z}});
    }
    if (object.Place().clips) clip = clip.Common(RectOf(object));
    for (auto* child : object.Children())
        if (child->IsActive() && !child->Get<Canvas>()) Collect(*child, clip, alpha);
}

/// What a click has closed may still be drawn in this frame, but it lies over nothing any more.
static bool IsClosed(const engine::SceneObject& object) {
    return object.IsBeingDestroyed() || (object.Parent() && IsClosed(*object.Parent()));
}

TouchItem* Interface::Find(const glm::vec2& point) {
    for (const Seen& seen : WhatIsSeen() | std::views::reverse) {
        auto* item = seen.clip.Holds(point) ? seen.object->Get<TouchItem>() : nullptr;
        if (item && item->Covers(point) && !IsClosed(*seen.object)) return item;
    }
    return nullptr;
}

// ---- fingers

Interface::Finger* Interface::Of(int id) {
    auto found = std::ranges::find(_fingers, id, &Finger::id);
    return found == _fingers.end() ? nullptr : &*found;
}

void Interface::Press(int id, const glm::vec2& point, const PressTime& press) {
    if (!_isEnabled || Of(id) || (!_fingers.empty() && !_hasSeveralFingers)) return;
    engine::Ref<TouchItem> item = Find(point);
    const bool isMeant = !item || IsMeant(*item, press, point);
    if (isMeant) _meant = {press.at, point, item};
    _fingers.push_back({id, point, point, item});
    Focus(item);
    if (!item) return;
    bool isTaken = false;
    for (auto* object = &item->Owner(); object; object = object->Parent())
        if (auto* above = object->Get<TouchItem>()) isTaken |= above->OnFinger();
    if (!isTaken && isMeant) item->Press(point);
}

bool Interface::IsMeant(const TouchItem& item, const PressTime& press, const std::optional<glm::vec2>& point) const {
    if (item._guard == TouchItem::Guarding::Off) return true;
    if (press.at < item._seenAt) return false;
    const bool isStrict = item._guard == TouchItem::Guarding::Strict;
    const bool isSameAsBefore = &item == _meant.item.Get() && item._seenAt <= _meant.at;
    if (isSameAsBefore) return !isStrict || press.at >= _meant.at + Hand::REST;  // a double click buys once

    double before = std::numeric_limits<double>::lowest();  // who was clicking then may mean what was there
    if (isStrict || !point) before = item._seenAt;
    const bool isSamePlace = point && glm::distance(*point, _meant.point) < SAME_PLACE;
    if (isSamePlace) before = std::max(before, _meant.at);
    if (isStrict && isSamePlace && press.at < _meant.at + 1) return false;  // a slow double click buys nothing
    // Who has bought something here and still clicks does not mean what is sold here next, however long he goes on.
    const bool hasBought = isSamePlace && _meant.item && _meant.item->_guard == TouchItem::Guarding::Strict;
    return isStrict && hasBought ? press.runBegan > before : press.IsFor(before);
}

void Interface::Move(int id, const glm::vec2& point) {
    Finger* finger = Of(id);
    if (!finger || !finger->item) return;
    glm::vec2 by = point - std::exchange(finger->last, point), all = point - finger->start;
    engine::Ref<TouchItem> item = finger->item;
    item->Move(point);
    finger = Of(id);  // a handler may have switched the interface off
    if (!finger || !item) return;
    if (finger->isDragging) return item->OnDrag(by);
    for (auto* object = &item->Owner(); object && glm::length(all) > DRAG_DISTANCE; object = object->Parent()) {
        auto* taker = object->Get<TouchItem>();
        if (!taker || !taker->IsEnabled() || !taker->TakesDrag(all)) continue;
        finger->item = taker;
        finger->isDragging = true;
        taker->_touch = point;
        if (taker != item.Get()) item->Release(false);
        if (Of(id)) taker->OnDrag(all);  // unless a handler switched the interface off
        return;
    }
    const bool isSwipe = item->_isFreeForSwipes && glm::length(all) > DRAG_DISTANCE;
    if (isSwipe || !item->Covers(point)) item->SlideOff();
}

void Interface::Release(int id) {
    Finger* found = Of(id);
    if (!found) return;
    Finger finger = *found;  // a handler may switch the interface off
    _fingers.erase(_fingers.begin() + (found - _fingers.data()));
    const bool isClick = finger.item && finger.item->IsPressed() && !finger.isDragging;
    finger.Leave(true);
    if (isClick && finger.item && finger.item == _focused && finger.item->TakesKeys()) ++_fieldTaps;
}

void Interface::Finger::Leave(bool isClick) {
    if (item && isDragging) item->OnDrop();
    if (item) item->Release(isClick && !isDragging);
}

void Interface::Hover(const glm::vec2& point) {
    engine::Ref<TouchItem> item = _isEnabled ? Find(point) : nullptr;
    if (item == _hovered) return;
    if (auto old = std::exchange(_hovered, item)) old->SetHovered(false);
    if (item) item->SetHovered(true);
}

bool Interface::Wheel(const glm::vec2& point, float notches) {
    TouchItem* item = _isEnabled ? Find(point) : nullptr;
    if (!item) return false;
    for (auto* object = &item->Owner(); object; object = object->Parent())
        if (auto* taker = object->Get<TouchItem>(); taker && taker->IsEnabled() && taker->OnWheel(notches)) break;
    return true;
}

void Interface::SetEnabled(bool enabled) {
    _isEnabled = enabled;
    if (enabled) return;
    for (Finger& finger : std::exchange(_fingers, {})) finger.Leave(false);
}

// ---- keys

void Interface::Focus(const engine::Ref<TouchItem>& item) {
    if (_focused == item) return;
    _fieldTaps = 0;
    if (auto old = std::exchange(_focused, item)) old->OnFocus(false);
    if (item) item->OnFocus(true);
}

bool Interface::IsTyping() {
    return _isEnabled && _focused && _focused->TakesKeys() &&
           Find(RectOf(_focused->Owner()).Middle()) == _focused.Get();
}

std::optional<Rect> Interface::TappedField() {
    return _fieldTaps > 0 && IsTyping() ? std::optional(RectOf(_focused->Owner())) : std::nullopt;
}

void Interface::Type(std::string_view text) {
    Hand::Note();
    if (TouchItem* field = IsTyping() ? nullptr : DefaultField::Find(*this)) Focus(field);
    if (IsTyping()) _focused->OnType(text);
}

void Interface::Edit(EditKey key) {
    if (IsTyping()) _focused->OnEdit(key);
}

void Interface::Submit() {
    if (IsTyping()) _focused->OnSubmit();
}

}  // namespace ui
