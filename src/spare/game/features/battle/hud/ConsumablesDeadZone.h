#pragma once
#include "game/ui/controls/AbstractClassForButtons.h"

namespace ui {
class Sprite;
}

/// Reports where the panel of consumables lies on the screen.
class ConsumablesDeadZone : public AbstractClassForButtons {
public:
    ui::Rect Coord() const override;
    bool NeedDeadzone() const override { return false; }

private:
    engine::Ref<ui::Sprite> _boundingSprite;
};
