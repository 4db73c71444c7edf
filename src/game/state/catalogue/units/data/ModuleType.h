#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::UnitsData::Common {

/// A part of a unit that is upgraded level by level.
NAMED_ENUM(ModuleType, int, None, Cannon, Reloader, Armor, Engine, Tracks)

/// The five modules that every unit has.
inline constexpr std::array MODULE_TYPES{ModuleType::Cannon, ModuleType::Reloader, ModuleType::Armor,
                                         ModuleType::Engine, ModuleType::Tracks};

}  // namespace Novaru::Core::UnitsData::Common
