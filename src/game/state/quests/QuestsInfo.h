#pragma once
#include "game/common/prices/QuestPrices.h"
#include "game/state/quests/Quest.h"

/// The chain of battle quests, which the server keeps in the profile.
class QuestsInfo {
public:
    using Price = Quest::Price;

    static inline const Price RewardForAllQuests{QuestPrices::OfChain(false),
                                                 Novaru::Core::Prices::Common::PriceCurrency::Gold};
    static inline const Price VipRewardForAllQuests{QuestPrices::OfChain(true),
                                                    Novaru::Core::Prices::Common::PriceCurrency::Gold};
    /// Raised when a panel that lists the chain must be drawn again.
    static inline engine::PerRun<engine::Event<>> OnUpdated;

    /// Rebuilds the chain from the profile's "Quests", without the entries that cannot be read.
    static void FromDictionary(const engine::Json& quests);
    static void UpdateQuests(bool isForced);

    static const std::vector<Quest>& Quests() { return *_quests; }
    /// The number of completed quests, which is also the index of the one in progress.
    static int CurrentQuestIndex() { return *_currentQuest; }
    static bool IsAllQuestsCompleted() { return *_currentQuest >= std::ssize(*_quests); }
    /// After the end of the chain, logs and returns null.
    static const Quest* CurrentQuest();

    static Price GetAllQuestsReward(bool isVip) { return isVip ? VipRewardForAllQuests : RewardForAllQuests; }
    static Price CurRewardForThreeQuests();

private:
    static inline engine::PerRun<std::vector<Quest>> _quests;
    static inline engine::PerRun<int> _currentQuest;
};
