#pragma once
#include "game/ui/controls/AbstractClassForButtons.h"

namespace engine {
class Screen;
}
namespace ui {
class Interface;
class Sprite;
}  // namespace ui

/// Reports where the panel of consumables lies on the screen.
class ConsumablesDeadZone : public AbstractClassForButtons {
public:
    ui::Rect Coord() const override;
    bool NeedDeadzone() const override { return false; }

private:
    engine::Inject<ui::Interface> _interface;
    engine::Inject<engine::Screen> _screen;
    engine::Ref<ui::Sprite> _boundingSprite;
};
