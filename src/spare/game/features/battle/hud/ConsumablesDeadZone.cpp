#include "game/features/battle/controls/ScreenRect.h"
#include "game/ui/controls/AbstractClassForButtons.h"

/// Reports where the panel of consumables lies on the screen.
class ConsumablesDeadZone : public AbstractClassForButtons {
public:
    ui::Rect Coord() const override { return ScreenRect(_boundingSprite->Owner()); }
    bool NeedDeadzone() const override { return false; }

private:
    engine::Ref<ui::Sprite> _boundingSprite;
};

COMPONENT(ConsumablesDeadZone, _boundingSprite);
