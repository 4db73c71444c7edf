#pragma once
#include "game/state/profile/VehicleUpgrades.h"

/// The upgrade record of a bot, who wears the pattern and the weapon that it is given without owning them.
class BotVehicleUpgrades : public VehicleUpgrades {
public:
    using VehicleUpgrades::VehicleUpgrades;

    int CamouflageId() const override { return _camouflageId; }
    int DecalId() const override { return _decalId; }
};
