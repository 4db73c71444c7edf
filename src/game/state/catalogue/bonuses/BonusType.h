#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Enums {

/// What a pick-up, a reward notice or an effect in a battle gives or comes from.
NAMED_ENUM(BonusType, std::int32_t, None = 0, Silver = 2, Gold = 3, Experience = 4, Fuel = 5, Reload = 6, Boost = 7,
           Attack = 8, Landmine = 9, Health = 10, KillAssist = 11, Kill = 12, Multikill = 13, Megakill = 14,
           Ultrakill = 15, Expendable = 16, GoldRush = 50, MissileShell = 100, ShellEffect = 101, Consumable = 200);

}  // namespace Novaru::Core::Enums
