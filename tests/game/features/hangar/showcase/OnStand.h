#pragma once
#include "../shops/InShop.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/hangar/showcase/HangarSoldier.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"

/// A veteran's hangar, seen from its showcase.
struct OnStand : InShop {
    static engine::SceneObject& Root() { return *HangarSoldier::Root(); }
    static engine::SceneObject& Model(int unitId) {
        return HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId)->Owner();
    }
    static HangarVehiclesSwitcher& Switcher(int unitId) { return *Model(unitId).Get<HangarVehiclesSwitcher>(); }
    static float Yaw(const engine::SceneObject& object) {
        return engine::DeltaAngle(0, engine::ToEuler(object.WorldRotation()).y);
    }
    /// What `--read` says of the stand, in this frame.
    static std::string Status() { return engine::Join(Root().Get<IStatusSource>()->StatusLines(), "|"); }
};
