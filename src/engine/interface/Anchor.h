#pragma once
#include "engine/interface/Interface.h"

namespace ui {

/// Keeps its object at an edge or a corner of the screen, wherever the objects above it are.
class Anchor : public engine::Component {
public:
    /// Places it now, not only at the end of the frame; also while it is switched off.
    void Update();

protected:
    void OnEnabled() override { Update(); }
    void OnLateFrame() override { Update(); }

private:
    engine::Inject<Interface> _interface;
    engine::Align _side = engine::Align::Center;
    glm::vec2 _offset{0};
};

}  // namespace ui
