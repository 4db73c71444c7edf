#pragma once
#include "engine/Engine.h"

class VehicleController;

/// Chooses whom a dead player watches next, so that every unit gets its turn.
class SpectatorRotation {
public:
    /// The first pick after a reset is random; each later one is the first unit that was shown least.
    /// There must be a candidate.
    VehicleController& GiveMeNextVehicle(const std::vector<VehicleController*>& candidates);
    void Reset() { _vehUseCount.clear(); }

private:
    struct VehicleUseCount {
        engine::Ref<VehicleController> controller;
        int usedCount;
    };

    std::vector<VehicleUseCount> _vehUseCount;
    int _currentMin = 1;
};
