#include "game/ui/sizing/VerticalExpander.h"

COMPONENT(VerticalExpander, _mainLayout, _bottomSpriteRenderer, _spritesToExpand);

void VerticalExpander::OnLateFrame() {
    int bottom = engine::ToInt(_interface->Extents().min.y);
    if (bottom == _lastCamHeight || !IsOnScreen()) return;
    _lastCamHeight = bottom;
    VerticalAlign();
}

void VerticalExpander::VerticalAlign() {
    if (!IsOnScreen()) return;
    float kept = _bottomSpriteRenderer ? ui::RectOf(*_bottomSpriteRenderer).Size().y : 0;
    _mainLayout->MoveCorners({0, _interface->Extents().min.y + kept - ui::RectOf(*_mainLayout).min.y}, {0, 0});
    for (const auto& sprite : _spritesToExpand) {
        if (!sprite) continue;
        glm::vec2 size = sprite->Owner().Size();
        sprite->Owner().SetSize({size.x, engine::Round(size.y)});
    }
}
