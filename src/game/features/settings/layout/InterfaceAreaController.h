#pragma once
#include "engine/Engine.h"

/// Knows where in the layout editor no button may be dropped: on the fixed parts of the HUD, and on other buttons.
class InterfaceAreaController : public engine::Component {
public:
    /// Whether the button's rectangle neither overlaps nor touches that of anything else in the red zone.
    bool CheckBounds(const engine::SceneObject& button) const;

private:
    std::vector<engine::Ref<engine::SceneObject>> _redzone;
};
