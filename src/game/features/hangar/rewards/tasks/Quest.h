#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"

namespace Novaru::SubCore::Quests {

NAMED_ENUM(QuestDifficulty, int, Easy, Normal, Hard, Clan)

/// What a task pays a usual player and a VIP.
struct QuestReward {
    std::optional<Core::Prices::Common::Price> Base, Vip;
};

/// One daily task, as the profile has it. The goal of one battle is `::Quest`.
struct Quest {
    /// Missing or malformed fields keep their defaults. The metres of "move" become kilometres.
    explicit Quest(const engine::Json& task);

    bool CanBeCollected() const { return Progress >= float(Amount) && !IsRewardReceived; }

    int SlotId = 0;
    std::string Action;
    std::int64_t ExpirationTime = 0;
    bool IsRewardReceived = false;
    int Amount = 0;  // at least 1
    float Progress = 0;
    QuestDifficulty Difficulty = QuestDifficulty::Easy;
    QuestReward Reward;
};

}  // namespace Novaru::SubCore::Quests
