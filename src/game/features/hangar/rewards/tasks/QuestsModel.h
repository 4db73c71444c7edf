#pragma once
#include "game/features/hangar/rewards/tasks/Quest.h"

namespace Novaru::Core::Engine {
class DailyTasksGroup;
}

namespace Novaru::SubCore::Quests {

/// The current set of daily tasks, and which of them the player has seen.
class QuestsModel {
public:
    using Rules = Core::Engine::DailyTasksGroup;

    /// Reads the profile's "DailyTasks"; an empty one leaves the tasks as they are.
    void UpdateQuestsModel(const engine::Json& questsDict);
    const std::vector<Quest>& Quests() const { return _quests; }

    bool CanReceiveAllQuestsReward(const Rules& rules) const;
    std::string GetReceivedRewardCountText(const Rules& rules) const;
    /// The text that stands in place of the cards; none while it is not shown.
    std::optional<std::string> GetFinishMessageData(const Rules& rules, bool hasUnfinishedQuests) const;

    static bool IsNewQuest(int slot, std::string_view action);
    /// Marks all tasks as seen.
    void SaveQuestsInPrefs() const;
    /// The number of tasks that are new or can be collected.
    int GetIndicatedQuestsCount() const;

private:
    std::vector<Quest> _quests;
    std::int64_t _expirationTime = 0;
    bool _isRewardReceived = false;
    int _receivedRewardCount = 0;
    bool _isProfileEmpty = true;
};

}  // namespace Novaru::SubCore::Quests
