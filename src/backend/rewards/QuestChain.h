#pragma once
#include <cstdint>

/// The profile's "Quests": the day's chain of goals, each for one battle, from the "quests" of `tasks.json`.
namespace backend {

class Call;
struct Battle;

/// What a completed quest adds to the result of its battle.
struct QuestIncome {
    std::int64_t silver = 0, vipSilver = 0, gold = 0;
};

void DealQuests(Call& call);
/// Judges the current quest by a battle's tally. The caller pays the income, which is larger for a VIP.
QuestIncome JudgeQuest(Call& call, const Battle& battle, bool isVip);

}  // namespace backend
