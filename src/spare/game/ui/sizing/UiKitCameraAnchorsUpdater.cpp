#include "engine/interface/Anchor.h"

/// Updates the screen anchors among its descendants when it wakes, before other components measure them.
class UiKitCameraAnchorsUpdater : public engine::Component {
public:
    void ForceUpdateTransform(bool includeInactive) {
        auto inactive = includeInactive ? engine::Inactive::Too : engine::Inactive::No;
        for (ui::Anchor* anchor : Owner().GetAllBelow<ui::Anchor>(inactive)) anchor->Update();
    }

protected:
    void OnWake() override { ForceUpdateTransform(true); }
};

COMPONENT(UiKitCameraAnchorsUpdater);
