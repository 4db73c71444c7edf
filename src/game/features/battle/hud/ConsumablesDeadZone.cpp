/*
 * Turns the bounding sprite's rectangle from interface units into screen pixels.
 */
#include "game/features/battle/hud/ConsumablesDeadZone.h"

#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"

COMPONENT(ConsumablesDeadZone, _boundingSprite);

ui::Rect ConsumablesDeadZone::Coord() const {
    const ui::Rect bounds = ui::RectOf(_boundingSprite->Owner());
    // An interface 20 units wide on 1000 pixels gives 50 pixels per unit.
    const glm::vec2 corner = _interface->Extents().min, pixelsPerUnit = glm::vec2(_screen->Size()) / _interface->Size();
    return {(bounds.min - corner) * pixelsPerUnit, (bounds.max - corner) * pixelsPerUnit};
}
