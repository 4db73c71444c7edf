#pragma once
#include <map>

#include "engine/core/Enum.h"

namespace Novaru::Core::UnitsData::Common {

/// A statistic of a unit, such as its armor or speed.
NAMED_ENUM(UnitParameter, int, None, Armor, Damage, Speed, RoF, RocketDamage, IRCMRoF, Magazine, ReloadTime,
           TurretRotationSpeed, BulletSpeed, FireRange)

/// Values or gains of a unit's parameters.
using ParameterTable = std::map<UnitParameter, float>;

}  // namespace Novaru::Core::UnitsData::Common
