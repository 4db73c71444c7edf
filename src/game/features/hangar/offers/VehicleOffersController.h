#pragma once
#include "engine/Engine.h"

/// The units that are on sale, or given away.
class VehicleOffersController {
public:
    static inline engine::Ref<VehicleOffersController> Instance;

    virtual void OnRecieveFreeVehicleClick() = 0;

protected:
    ~VehicleOffersController() = default;
};
