#include "game/features/hangar/showcase/HangarSoldier.h"

#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/features/soldier/IWeaponDisplay.h"
#include "game/features/soldier/WeaponKit.h"

COMPONENT(HangarSoldier);

engine::SceneObject* HangarSoldier::Root() {
    return HangarVehiclesHolder::Instance ? &HangarVehiclesHolder::Instance->Owner() : nullptr;
}

std::vector<HangarSoldier*> HangarSoldier::All() {
    return Root() ? Root()->GetAllBelow<HangarSoldier>(engine::Inactive::Too) : std::vector<HangarSoldier*>();
}

bool HangarSoldier::HoldsWeapon() const {
    const WeaponKit* weapon = IWeaponDisplay::Current ? IWeaponDisplay::Current->CurrentWeapon() : nullptr;
    return weapon && weapon->Owner().IsActiveInScene() && weapon->Owner().GetAbove<HangarSoldier>() == this;
}
