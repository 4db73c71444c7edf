#pragma once
#include "engine/Engine.h"

/// Updates the screen anchors among its descendants when it wakes, before other components measure them.
class UiKitCameraAnchorsUpdater : public engine::Component {
public:
    void ForceUpdateTransform(bool includeInactive);

protected:
    void OnWake() override { ForceUpdateTransform(true); }
};
