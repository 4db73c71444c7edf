/*
 * Reads quests from the profile's data and measures them against the current battle's statistics.
 * The statistic's name links the two: it finds the value to compare with the target and also forms
 * the text's key. A revenge has no such value and is decided by a flag instead.
 */
#include "game/state/quests/Quest.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"

std::optional<Quest> Quest::CreateFromDictionary(const engine::Json& entry) try {
    Quest quest;
    if (!CollectionExtensions::Extract(entry["quest"], "type", quest.type, false)) return {};
    // The cast accepts numbers that name no type, so they are turned away before the rest is read.
    if (!engine::FromNumber<Type>(int(quest.type))) return {};
    const JsonPrefs prefs(entry);
    quest.id = prefs.ValueInt("id");
    quest.BattleStatsDictionaryKey = prefs.ValueString("quest/name");
    quest.CompleteCount = prefs.ValueInt("quest/amount");
    quest.Reward = prefs.ValuePrice("quest/reward");
    quest.VipReward = prefs.ValuePrice("quest/rewardVip");
    quest.progress = prefs.ValueInt("progress");
    quest.isComplete = prefs.ValueBool("isComplete");
    return quest;
} catch (const std::exception& failure) {
    engine::LogWarning("A quest is skipped: {}", failure.what());
    return {};
}

const std::optional<Quest::Price>& Quest::CurReward() const {
    return GetQuestReward(ProfileInfo::Instance->IsPlayerVIP());
}

std::string Quest::LocalizedDescription() const {
    constexpr std::string_view NO_TARGET = " (0)";
    std::string text = Localizer::Instance->GetText(LocalizationKey(), CompleteCount);
    while (CompleteCount <= 0 && text.contains(NO_TARGET)) text.erase(text.find(NO_TARGET), NO_TARGET.size());
    return text;
}

bool Quest::CheckQuestComplete() const {
    if (type == Type::Revenge) return *BattleStatistics::isRevengeDone;
    // A missing statistic counts as -1. Raising the target to at least 0 keeps such a quest open
    // even if its target is negative, while a target of 0 is met by a value of 0.
    return CheckQuestProgress() >= std::max(CompleteCount, 0);
}

int Quest::CheckQuestProgress() const {
    if (type == Type::Revenge) return -1;
    if (const auto* value = BattleStatistics::BattleStats->Find(BattleStatsDictionaryKey))
        return engine::ToInt(double(*value));
    Novaru::Core::Analysis::Log::Error(fmt::format(
        "CheckQuestComplete(). BattleStatisticsManager.BattleStats not contains {0}", BattleStatsDictionaryKey));
    return -1;
}
