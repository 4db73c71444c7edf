#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Enums {

/// The place in the game that asks for an advertisement.
NAMED_ENUM(GamePlacementID, int, None, Any, WheelOfFortune, AfterBattle, ModuleDelivery, DailyBonusPage,
           CommonInterstitial)

}  // namespace Novaru::Core::Enums
