#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/data/ModuleType.h"

class UserVehicle;

/// The page on which a unit's modules are bought and waited for.
class ModuleShop : public engine::Component {
public:
    static inline engine::Ref<ModuleShop> Instance;

    virtual void ModuleReceived(UserVehicle& vehicle, Novaru::Core::UnitsData::Common::ModuleType moduleType) = 0;
    /// Shows an arrow at its button if the player can afford a module.
    virtual void CheckIfModuleUpgradePossible() = 0;
};
