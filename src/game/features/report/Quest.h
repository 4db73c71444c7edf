#pragma once
#include "engine/Engine.h"

/// A goal for one battle, which one of the battle's statistics measures.
struct Quest {
    NAMED_ENUM_MEMBER(Type, int, Collect, Revenge, Mileage, MaxKillsInARowPerBattle)

    std::string LocalizedDescription() const;
    bool CheckQuestComplete() const;
    /// The statistic's value in the current battle; -1 for a revenge, or if there is no such statistic.
    int CheckQuestProgress() const;

    Type type = Type::Collect;
    /// The name of the statistic, which also forms the key of the description.
    std::string BattleStatsDictionaryKey;
    int CompleteCount = 0;
    int progress = 0;
    bool isComplete = false;
};
