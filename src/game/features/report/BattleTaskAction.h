#pragma once
#include "game/features/events/Dispatcher.h"

/// What the player has done that may advance a battle task: the first value of the event BattleTaskUpdated.
NAMED_ENUM(BattleTaskAction, int, Default, Shoot, Hit, Kill, Die, Revenge, Prolong, UseConsumable, EarnFuel,
           EarnReloadSpeedBooster, EarnAttackBooster, EarnHeal, EarnSilver, EarnExperience, EarnMoveSpeedBooster, Move)

/// Counts towards the player's battle tasks of that kind.
inline void AdvanceTask(BattleTaskAction action, int amount = 1) {
    Dispatcher::Send(EventId::BattleTaskUpdated, EventInfo_II(int(action), amount));
}
