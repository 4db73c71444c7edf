/*
 * Keeps the tasks from the last profile that had any data and derives from them what the page and
 * the badge show. The state of the set comes from the profile, its limits from the rules passed to
 * each call. Which tasks the player has seen is kept apart from both, in the preferences, as one
 * action per slot.
 */
#include "game/features/hangar/rewards/tasks/QuestsModel.h"

#include "engine/storage/Preferences.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Localizer.h"
#include "game/state/config/sections/rewards/DailyTasksGroup.h"
#include "game/state/project/ProjectData.h"

namespace Novaru::SubCore::Quests {

using CollectionExtensions::ExtractOrDefault;

namespace {
constexpr std::string_view QUESTS_FINISH_LOCALIZATION_KEY = "lblQuestsFinish";

std::string PreferenceKey(int slot) { return fmt::format("qst{0}", slot); }
}  // namespace

void QuestsModel::UpdateQuestsModel(const engine::Json& questsDict) {
    _isProfileEmpty = questsDict.Size() == 0;
    // The flag is set before the return, so GetFinishMessageData knows of the empty profile
    // although the old tasks stay.
    if (_isProfileEmpty) return;
    _expirationTime = ExtractOrDefault<std::int64_t>(questsDict, "expirationTime");
    _isRewardReceived = ExtractOrDefault<bool>(questsDict, "isRewardReceived");
    _receivedRewardCount = ExtractOrDefault<int>(questsDict, "rewardCount");
    _quests.clear();
    for (const engine::Json& task : questsDict["tasks"].Items()) _quests.emplace_back(task);
}

// With refreshing on, the set counts as paid once the number of received rewards equals a cycle
// other than 0: 3 of 3 is paid, 2 of 3 is not. With it off, the profile's own flag decides. An
// empty list passes the check of the tasks, but before the first profile the expiration time is 0,
// so the comparison with the clock fails.
bool QuestsModel::CanReceiveAllQuestsReward(const Rules& rules) const {
    const int cycle = rules.TasksRefreshingCycle;
    const bool isRewarded =
        rules.IsTasksRefreshingEnabled ? cycle != 0 && cycle == _receivedRewardCount : _isRewardReceived;
    return !isRewarded && std::ranges::all_of(_quests, &Quest::IsRewardReceived) &&
           ProjectLayer::ProjectData::CorrectedCurrentTimeStamp().seconds < double(_expirationTime);
}

std::string QuestsModel::GetReceivedRewardCountText(const Rules& rules) const {
    return fmt::format("{0}/{1}", _receivedRewardCount, rules.TasksRefreshingCycle);
}

std::optional<std::string> QuestsModel::GetFinishMessageData(const Rules& rules, bool hasUnfinishedQuests) const {
    if (hasUnfinishedQuests || (rules.IsTasksRefreshingEnabled && rules.TasksRefreshingCycle == 0)) return {};
    // Widened before the addition, so that the largest int does not overflow.
    const std::int64_t nextSet = std::int64_t(_receivedRewardCount) + 1;
    // With a cycle of 3 and no rewards received, the text is "1/3"; with 2 received, the next set
    // is 3 and the finish text appears.
    if (!rules.IsTasksRefreshingEnabled || nextSet >= rules.TasksRefreshingCycle || _isProfileEmpty)
        return Localizer::Instance->GetText(QUESTS_FINISH_LOCALIZATION_KEY);
    return fmt::format("{0}/{1}", nextSet, rules.TasksRefreshingCycle);
}

// Only the action is compared, so a new task with the same action as the last one seen in its slot
// does not count as new.
bool QuestsModel::IsNewQuest(int slot, std::string_view action) {
    const auto& preferences = engine::Preferences::Current();
    return !preferences.HasKey(PreferenceKey(slot)) || preferences.GetString(PreferenceKey(slot)) != action;
}

void QuestsModel::SaveQuestsInPrefs() const {
    for (const Quest& quest : _quests)
        engine::Preferences::Current().SetString(PreferenceKey(quest.SlotId), quest.Action);
}

int QuestsModel::GetIndicatedQuestsCount() const {
    // A task that is both new and collectable counts once.
    return int(std::ranges::count_if(
        _quests, [](const Quest& quest) { return quest.CanBeCollected() || IsNewQuest(quest.SlotId, quest.Action); }));
}

}  // namespace Novaru::SubCore::Quests
