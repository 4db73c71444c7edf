#include "backend/rewards/QuestChain.h"

#include <algorithm>

#include "backend/Call.h"
#include "backend/battle/Settlement.h"
#include "backend/rewards/DailyTasks.h"
#include "backend/rewards/Draw.h"
#include "backend/rewards/RewardDay.h"
#include "game/common/prices/QuestPrices.h"

namespace backend {

using engine::Json;

namespace {

/// The purpose of the quests' `Draw`. The sets of tasks use their own numbers, from 0.
constexpr std::int64_t QUESTS_DRAW = -1;

const Json& QuestKinds(const Call& call) { return call.world.rewardRules["quests"]; }
bool IsOpen(const Json& entry) { return !entry["isComplete"].BoolOr(false); }

}  // namespace

void DealQuests(Call& call) {
    Draw draw(call, QUESTS_DRAW);
    std::vector<Json> choices = QuestKinds(call).Items();
    Json chain = Json::Array();
    for (const Json& reward : call.world.rewardRules["questRewards"].Items()) {
        if (choices.empty()) break;
        const Json kind = draw.OneOf(choices);
        std::erase_if(choices, [&](const Json& other) { return other["type"] == kind["type"]; });
        const Json quest = Json::Object({{"type", kind["type"]},
                                         {"name", kind["name"]},
                                         {"amount", kind["amounts"][chain.Size()].IntegerOr(0)},
                                         {"reward", reward["base"]},
                                         {"rewardVip", reward["vip"]}});
        chain.Add(Json::Object({{"id", chain.Size() + 1}, {"quest", quest}, {"progress", 0}, {"isComplete", false}}));
    }
    call.Player().profile.Set("Quests", chain);
    TellTasksAndQuests(call);
}

QuestIncome JudgeQuest(Call& call, const Battle& battle, bool isVip) {
    const Json::List& chain = call.Player().profile["Quests"].Items();
    const auto current = std::ranges::find_if(chain, IsOpen);
    if (current == chain.end() || battle.tally["isTutorial"].BoolOr(false) || !WasFought(call.world, battle)) return {};

    const auto index = std::size_t(current - chain.begin());
    const Json quest = (*current)["quest"];
    const std::int64_t goal = std::max<std::int64_t>(quest["amount"].IntegerOr(0), 1);  // a revenge names no amount
    if (battle.Count(FindById(QuestKinds(call), quest["name"], "name")["figure"].StringOr("")) < goal) return {};

    Json& quests = call.Player().profile.Edit("Quests");
    Json& entry = quests.Edit(index);
    entry.Set("progress", goal);
    entry.Set("isComplete", true);
    TellTasksAndQuests(call);
    return {quest["reward"]["value"].IntegerOr(0), quest["rewardVip"]["value"].IntegerOr(0),
            std::ranges::none_of(quests.Items(), IsOpen) ? QuestPrices::OfChain(isVip) : 0};
}

}  // namespace backend
