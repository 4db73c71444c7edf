#include "game/features/battle/controls/ScreenRect.h"
#include "game/ui/controls/AbstractClassForButtons.h"

/// Tells the touch layer where the cruise control's button lies.
class CruiseControl : public AbstractClassForButtons {
public:
    ui::Rect Coord() const override { return ScreenRect(*_toggleBtn); }
    bool NeedDeadzone() const override { return true; }

private:
    engine::Ref<engine::SceneObject> _toggleBtn;
};

COMPONENT(CruiseControl, _toggleBtn);
