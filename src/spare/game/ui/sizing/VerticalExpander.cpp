#include "engine/interface/Interface.h"
#include "engine/interface/Sprite.h"

/// Stretches an object down to the bottom of the screen, or to the panel that lies there.
class VerticalExpander : public engine::Component {
public:
    /// Stretches the object now; does nothing while it is on no canvas.
    void VerticalAlign() {
        if (!IsOnScreen()) return;
        float kept = _bottomSpriteRenderer ? ui::RectOf(*_bottomSpriteRenderer).Size().y : 0;
        _mainLayout->MoveCorners({0, _interface->Extents().min.y + kept - ui::RectOf(*_mainLayout).min.y}, {0, 0});
        for (const auto& sprite : _spritesToExpand) {
            if (!sprite) continue;
            glm::vec2 size = sprite->Owner().Size();
            sprite->Owner().SetSize({size.x, engine::Round(size.y)});
        }
    }

protected:
    void OnLateFrame() override {
        int bottom = engine::ToInt(_interface->Extents().min.y);
        if (bottom == _lastCamHeight || !IsOnScreen()) return;
        _lastCamHeight = bottom;
        VerticalAlign();
    }

private:
    bool IsOnScreen() const { return Owner().GetAbove<ui::Canvas>(); }

    engine::Inject<ui::Interface> _interface;
    engine::Ref<engine::SceneObject> _mainLayout;
    engine::OptionalRef<engine::SceneObject> _bottomSpriteRenderer;
    std::vector<engine::Ref<ui::Sprite>> _spritesToExpand;
    int _lastCamHeight = 0;
};

COMPONENT(VerticalExpander, _mainLayout, _bottomSpriteRenderer, _spritesToExpand);
