#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/data/ModuleType.h"

class UserVehicle;

/// Called when the module that a unit was waiting for has been delivered.
class IModuleReceiver {
public:
    /// None outside the hangar.
    static inline engine::Ref<IModuleReceiver> Current;

    virtual void ModuleReceived(UserVehicle& vehicle, Novaru::Core::UnitsData::Common::ModuleType moduleType) = 0;

protected:
    ~IModuleReceiver() = default;
};
