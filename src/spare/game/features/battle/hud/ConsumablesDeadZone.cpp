#include "game/features/battle/hud/ConsumablesDeadZone.h"

#include "game/features/battle/controls/ScreenRect.h"

COMPONENT(ConsumablesDeadZone, _boundingSprite);

ui::Rect ConsumablesDeadZone::Coord() const { return ScreenRect(_boundingSprite->Owner()); }
