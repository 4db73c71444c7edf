/*
 * Describes a battle goal in the player's language and measures it against the current battle's
 * statistics, or against the revenge flag for a revenge.
 */
#include "game/features/report/Quest.h"

#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/report/BattleStatisticsManager.h"

std::string Quest::LocalizedDescription() const {
    constexpr std::string_view NO_TARGET = " (0)";
    // The key is "qst" followed by the statistic's name. A goal without a positive count would
    // show " (0)", so that part is cut out below.
    std::string text = Localizer::Instance->GetText("qst" + BattleStatsDictionaryKey, CompleteCount);
    while (CompleteCount <= 0 && text.contains(NO_TARGET)) text.erase(text.find(NO_TARGET), NO_TARGET.size());
    return text;
}

bool Quest::CheckQuestComplete() const {
    if (type == Type::Revenge) return *BattleStatisticsManager::isRevengeDone;
    // A negative count is treated as 0. A missing statistic reports -1 and so stays incomplete
    // even when the count is 0.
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
