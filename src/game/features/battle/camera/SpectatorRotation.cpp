#include "game/features/battle/camera/SpectatorRotation.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/features/battle/units/VehicleController.h"

VehicleController& SpectatorRotation::GiveMeNextVehicle(const std::vector<VehicleController*>& candidates) {
    const bool isFirstPick = _vehUseCount.empty();
    if (isFirstPick) _currentMin = 1;

    const auto unitOf = [](const VehicleUseCount& entry) { return entry.controller.Get(); };
    std::erase_if(_vehUseCount, [&](const VehicleUseCount& entry) {
        return std::ranges::find(candidates, unitOf(entry)) == candidates.end();
    });
    for (VehicleController* unit : candidates)
        if (std::ranges::find(_vehUseCount, unit, unitOf) == _vehUseCount.end())
            _vehUseCount.push_back({unit, _currentMin});
    if (isFirstPick) return *CollectionExtensions::GetRandomItem(candidates);

    VehicleUseCount& leastShown = *std::ranges::min_element(_vehUseCount, {}, &VehicleUseCount::usedCount);
    _currentMin = leastShown.usedCount++;
    return *leastShown.controller;
}
