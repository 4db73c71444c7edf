#pragma once
#include "engine/Engine.h"

/// Has the anchors below it take their places when it wakes, before anybody measures them.
class UiKitCameraAnchorsUpdater : public engine::Component {
public:
    void ForceUpdateTransform(bool includeInactive);

protected:
    void OnWake() override { ForceUpdateTransform(true); }
};
