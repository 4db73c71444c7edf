#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"

/// A goal for one battle, which one of the battle's statistics measures.
struct Quest {
    using Price = Novaru::Core::Prices::Common::Price;
    NAMED_ENUM_MEMBER(Type, int, Collect, Revenge, Mileage, MaxKillsInARowPerBattle)

    /// Reads an entry of the profile's "Quests"; none if its type or a currency is unknown.
    static std::optional<Quest> CreateFromDictionary(const engine::Json& entry);

    std::string LocalizationKey() const { return "qst" + BattleStatsDictionaryKey; }
    std::string LocalizedDescription() const;
    std::string LocalizedReward() const { return Reward.value_or(Price()).LocalizedValue(); }
    std::string LocalizedVipReward() const { return VipReward.value_or(Price()).LocalizedValue(); }
    std::string ToString() const { return fmt::format("{0} {1}", BattleStatsDictionaryKey, CompleteCount); }

    const std::optional<Price>& GetQuestReward(bool isVip) const { return isVip ? VipReward : Reward; }
    /// The reward for the player's own status.
    const std::optional<Price>& CurReward() const;

    bool CheckQuestComplete() const;
    /// The statistic's value in the current battle; -1 for a revenge, or if there is no such statistic.
    int CheckQuestProgress() const;

    Type type = Type::Collect;
    /// The name of the statistic, which also forms the key of the description.
    std::string BattleStatsDictionaryKey;
    int CompleteCount = 0;
    int progress = 0;
    bool isComplete = false;
    int id = 0;
    std::optional<Price> Reward = {}, VipReward = {};
};
