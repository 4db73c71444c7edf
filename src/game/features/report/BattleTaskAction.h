#pragma once
#include "engine/core/Enum.h"

/// What the player has done that may advance a battle task: the first value of the event BattleTaskUpdated.
NAMED_ENUM(BattleTaskAction, int, Default, Shoot, Hit, Kill, Die, Revenge, Prolong, UseConsumable, EarnFuel,
           EarnReloadSpeedBooster, EarnAttackBooster, EarnHeal, EarnSilver, EarnExperience, EarnMoveSpeedBooster, Move)
