#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/VehicleInfo.h"

/// A unit's object in the hangar, named like "1_Soldier_Ranger". It holds the unit's entry of the catalogue.
class HangarVehicle : public engine::Component {
public:
    /// The unit id with which the object's name begins; throws if the name does not begin with a number.
    int IdFromObjectName() const;
    /// The last segment of the object's name, which also names the unit's pictures.
    std::string TechnicalName() const;
    /// The unit's catalogue entry. It is shared because battles read it after the hangar is unloaded.
    const std::shared_ptr<VehicleInfo>& Info() const { return _info; }

private:
    std::shared_ptr<VehicleInfo> _info = std::make_shared<VehicleInfo>();
};
