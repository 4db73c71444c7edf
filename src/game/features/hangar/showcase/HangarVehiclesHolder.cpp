#include "game/features/hangar/showcase/HangarVehiclesHolder.h"

#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/state/catalogue/units/HangarVehicle.h"

COMPONENT(HangarVehiclesHolder);

void HangarVehiclesHolder::OnWake() {
    Instance = this;
    for (HangarVehicle* vehicle : Owner().GetAllBelow<HangarVehicle>(engine::Inactive::Too)) {
        _hangarVehicles.emplace_back(vehicle);
        _hangarVehiclesDict[vehicle->IdFromObjectName()] = vehicle;
    }
}

HangarVehicle* HangarVehiclesHolder::GetByIdOrDefault(int unitId) const {
    const auto found = _hangarVehiclesDict.find(unitId);
    return found == _hangarVehiclesDict.end() ? nullptr : found->second.Get();
}

void HangarVehiclesHolder::StopAllLoading() {
    engine::LogInfo("[HangarVehiclesHolder] StopAllLoading called");
    for (const auto& vehicle : _hangarVehicles)
        if (auto* switcher = vehicle->Owner().Get<HangarVehiclesSwitcher>()) switcher->StopLoading();
    engine::LogInfo("[HangarVehiclesHolder] All vehicle loading stopped");
}
