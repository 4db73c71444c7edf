#include "game/ui/sizing/UiKitCameraAnchorsUpdater.h"

#include "engine/interface/Anchor.h"

COMPONENT(UiKitCameraAnchorsUpdater);

void UiKitCameraAnchorsUpdater::ForceUpdateTransform(bool includeInactive) {
    auto inactive = includeInactive ? engine::Inactive::Too : engine::Inactive::No;
    for (ui::Anchor* anchor : Owner().GetAllBelow<ui::Anchor>(inactive)) anchor->Update();
}
