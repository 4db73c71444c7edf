#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/VehicleInfo.h"

/// A unit's object in the hangar, named like "1_Soldier_Ranger". It holds the unit's entry of the catalogue.
class HangarVehicle : public engine::Component {
public:
    /// Throws for a name that does not begin with a number.
    int IdFromObjectName() const;
    /// The name's last group, which also names the unit's pictures.
    std::string TechnicalName() const;
    /// Shared, since battles read it when the hangar has gone.
    const std::shared_ptr<VehicleInfo>& Info() const { return _info; }

private:
    std::shared_ptr<VehicleInfo> _info = std::make_shared<VehicleInfo>();
};
