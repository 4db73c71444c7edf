#pragma once

#include "game/state/catalogue/consumables/VehicleEffect.h"

class VehicleController;

/// How effects change the parameters of a unit.
namespace EffectParameters {

/// The value by which items scale their effects. For the armor that is its maximum.
float GetParameterForCalc(const VehicleController& unit, VehicleEffect::ParameterType type);

/// The owner changes the parameter and publishes it; a copy changes only one that is never published. Returns what was
/// added to the parameter, if it was changed here.
std::optional<double> ApplyToVehicle(VehicleController& unit, VehicleEffect effect);
/// Takes back what ApplyToVehicle has added.
void UndoOnVehicle(VehicleController& unit, VehicleEffect effect, std::optional<double> added);

}  // namespace EffectParameters
