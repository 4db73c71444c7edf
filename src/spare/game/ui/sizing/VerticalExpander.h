#pragma once
#include "engine/interface/Interface.h"
#include "engine/interface/Sprite.h"

/// Stretches an object down to the bottom of the screen, or to the panel that lies there.
class VerticalExpander : public engine::Component {
public:
    /// Stretches the object now; does nothing while it is on no canvas.
    void VerticalAlign();

protected:
    void OnLateFrame() override;

private:
    bool IsOnScreen() const { return Owner().GetAbove<ui::Canvas>(); }

    engine::Inject<ui::Interface> _interface;
    engine::Ref<engine::SceneObject> _mainLayout;
    engine::OptionalRef<engine::SceneObject> _bottomSpriteRenderer;
    std::vector<engine::Ref<ui::Sprite>> _spritesToExpand;
    int _lastCamHeight = 0;
};
