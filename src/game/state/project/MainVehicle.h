#pragma once

#include "game/state/catalogue/crews/CrewUpgrades.h"
#include "game/state/catalogue/units/data/UnitParameter.h"
#include "game/state/profile/VehicleUpgrades.h"

/// The unit with which the player goes into a battle: a copy of all that the battle needs once the hangar is gone.
struct MainVehicle {
    /// Filled by `GameManager::SetMainVehicle`.
    static engine::PerRun<MainVehicle> Chosen;

    std::string vehiclePrefabName;
    int vehicleGroup = 0;
    VehicleUpgrades vehicleUpgrades{0};
    Novaru::Core::UnitsData::Common::ParameterTable mainVehicleParameters;
    int mainVehicleCamouflageId = 0;
    int mainVehicleDecalId = 0;
    std::optional<Novaru::Core::Crews::CrewUpgrades> crewUpgrades{};
};

inline engine::PerRun<MainVehicle> MainVehicle::Chosen;
