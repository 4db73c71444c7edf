#pragma once
#include "engine/Engine.h"

/// The layout editor's red zone, in which no button may be dropped: the fixed parts of the HUD, and other buttons.
class InterfaceAreaController : public engine::Component {
public:
    /// Whether the button's rectangle neither overlaps nor touches that of anything else in the red zone.
    bool CheckBounds(const engine::SceneObject& button) const;

private:
    std::vector<engine::Ref<engine::SceneObject>> _redzone;
};
