/*
 * Keeps a growing pool of widget objects for callers that redraw everything in each frame. Draw
 * takes the next widget in call order and updates its object only when its look has changed. A
 * touch merely records the button's rectangle; the Draw call for that rectangle then reports the
 * click to the code that owns the button. OnLateFrame hides the widgets left over and restarts the
 * count, so drawing has to be finished by then.
 */
#include "game/features/diagnostics/panels/DebugCanvas.h"

#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"

COMPONENT(DebugCanvas, _model);

DebugCanvas& DebugCanvas::Current() {
    if (!_instance)
        _instance = engine::Template("Debug/Canvas").CopyTo(engine::Scenes::Current().Survivors()).Get<DebugCanvas>();
    return *_instance;
}

bool DebugCanvas::Draw(const DebugRect& rect, std::string_view text, const Style& style, const ui::Color& tint) {
    if (_drawn == _widgets.size()) AddWidget();
    Widget& widget = _widgets[_drawn++];
    // The screen size is part of the look, so a resize places the widget anew even if its
    // rectangle stays the same.
    Look look{rect, std::string(text), style, _screen->Size()};
    look.style.back *= tint;
    if (std::exchange(widget.look, look) != look) Show(*widget.object, look);
    if (!widget.object->IsActive()) widget.object->SetActive(true);

    // Clicks are matched by rectangle, as a button moves to another widget when the number of
    // draws before it changes.
    const bool wasClicked = style.isButton && _clicked == rect;
    if (wasClicked) _clicked.reset();
    return wasClicked;
}

void DebugCanvas::OnLateFrame() {
    for (const Widget& unused : std::span(_widgets).subspan(std::exchange(_drawn, 0)))
        if (unused.object->IsActive()) unused.object->SetActive(false);
    // A click that no button claimed is dropped, or it would trigger a button that appears at the
    // same place later.
    _clicked.reset();
}

void DebugCanvas::AddWidget() {
    engine::SceneObject& object = _model->CopyTo(Owner());
    // The handler keeps an index, since a reference into _widgets would dangle once the vector
    // grows.
    object.Get<ui::TouchItem>()->onClick.Add(engine::On(this, [this, index = _widgets.size()] {
        if (_widgets[index].look.style.isButton) _clicked = _widgets[index].look.rect;
    }));
    _widgets.push_back({&object, {}});
}

void DebugCanvas::Show(engine::SceneObject& object, const Look& look) const {
    constexpr float MODEL_FONT_SIZE = 32;
    const auto& [x, y, width, height] = look.rect;
    // Turns y from downwards to upwards: on a screen 1080 high, y = 120 and height = 220 give a
    // top of 960 and a bottom of 740.
    const float top = float(look.screen.y) - y;
    const ui::Rect place{_screen->ToInterface({x, top - height}), _screen->ToInterface({x + width, top})};
    object.SetName(look.text);
    object.SetPosition({place.Middle(), 0});
    object.SetSize(place.Size());
    object.Get<ui::Sprite>()->SetColor(look.style.back);

    auto& label = object.Below<ui::TextMesh>("label");
    const float unitsPerPixel = Owner().Size().y / float(look.screen.y);
    label.SetText(look.text);
    label.SetColor(look.style.text);
    // The font size is reached by scaling the label: at one unit per pixel, size 20 gives a scale
    // of 20 / 32 = .625.
    label.Owner().SetPlace({.scale = glm::vec3(float(look.style.fontSize) * unitsPerPixel / MODEL_FONT_SIZE),
                            .size = label.Owner().Size(),
                            .align = look.style.align});
}
