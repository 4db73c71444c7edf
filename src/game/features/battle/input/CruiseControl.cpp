#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"
#include "game/ui/controls/AbstractClassForButtons.h"

/// Tells the touch layer where the cruise control's button lies.
class CruiseControl : public AbstractClassForButtons {
public:
    ui::Rect Coord() const override {
        const ui::Rect rect = ui::RectOf(*_toggleBtn);
        return {engine::Screen::Current().ToPixels(rect.min), engine::Screen::Current().ToPixels(rect.max)};
    }
    bool NeedDeadzone() const override { return true; }

private:
    engine::Ref<engine::SceneObject> _toggleBtn;
};

COMPONENT(CruiseControl, _toggleBtn);
