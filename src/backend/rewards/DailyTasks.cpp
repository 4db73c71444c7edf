#include "backend/rewards/DailyTasks.h"

#include <algorithm>

#include "backend/Call.h"
#include "backend/UnitRecords.h"
#include "backend/news/News.h"
#include "backend/rewards/Draw.h"
#include "backend/rewards/RewardDay.h"
#include "engine/text/Strings.h"

namespace backend {

using engine::Json;

namespace {

constexpr const char* DIFFICULTIES[] = {"Easy", "Normal", "Hard"};

const Json& TaskKinds(const Call& call) { return call.world.rewardRules["tasks"]; }
const Json& CurrentSet(Call& call) { return call.Player().profile["DailyTasks"]; }
bool IsCollected(const Json& task) { return task["isRewardReceived"].BoolOr(false); }
bool IsFinished(const Json& task) { return task["progress"].DoubleOr(0) >= task["amount"].DoubleOr(1); }

[[noreturn]] void RefuseReward() { throw Refusal(Error::DAILYTASK_REWARD_AVAILABLE, "No such reward is due"); }

// ---- what a player can do

std::int64_t CountConsumables(Call& call) {
    std::int64_t count = 0;
    for (const auto& [id, stock] : call.Player().profile["Consumables"].Members()) count += stock["count"].IntegerOr(0);
    return count;
}

bool CanUpgradeAModule(Call& call) {
    for (const auto& [id, unit] : call.Player().profile["Rozar"].Members()) {
        const Json& info = FindById(call.world.options["TanksData"]["tanks"], unit["tankId"]);
        for (const auto& [name, level] : unit["moduleLevels"].Members()) {
            const std::int64_t nextLevel = level.IntegerOr(0) + (AwaitedModule(unit) == name ? 2 : 1);
            if (nextLevel <= std::int64_t(info[engine::ToLowerAscii(name) + "Upgrades"].Size())) return true;
        }
    }
    return false;
}

bool CanRent(Call& call, const char* list, std::optional<std::int64_t> freeItem) {
    return std::ranges::any_of(call.world.options["TanksData"][list].Items(), [&](const Json& item) {
        const bool isOnSale = item["id"].IntegerOr(0) != freeItem && !IsSet(item["hidden"]) && !IsSet(item["special"]);
        return isOnSale && IsOpenTo(call, item);
    });
}

bool CanDo(Call& call, const Json& kind, std::int64_t amount) {
    const Json& action = kind["action"];
    if (action == "useConsumable") return CountConsumables(call) >= amount;
    if (action == "buyModule") return CanUpgradeAModule(call);
    if (action == "buyCamouflage") return CanRent(call, "patterns", {});
    if (action == "buyDecal") return CanRent(call, "decals", STANDARD_WEAPON);
    return call.Player().profile["Gold"].IntegerOr(0) >= kind["gold"].IntegerOr(0) * call.purse.PriceMultiplier();
}

// ---- dealing, counting and paying

/// One that is not among the tasks yet; null if he can do no other of this difficulty.
Json DealTask(Call& call, Draw& draw, const Json& tasks, std::string_view difficulty, std::int64_t expirationTime) {
    std::vector<Json> choices = TaskKinds(call).Items();
    std::erase_if(choices, [&](const Json& kind) {
        const std::int64_t amount = kind[difficulty].IntegerOr(0);
        return amount < 1 || !FindById(tasks, kind["action"], "action").IsNull() || !CanDo(call, kind, amount);
    });
    if (choices.empty()) return {};
    const Json& kind = draw.OneOf(choices);
    return Json::Object({{"slotIndex", tasks.Size()},
                         {"action", kind["action"]},
                         {"difficulty", difficulty},
                         {"amount", kind[difficulty]},
                         {"progress", 0},
                         {"expirationTime", expirationTime},
                         {"isRewardReceived", false},
                         {"reward", call.world.rewardRules["taskRewards"][difficulty]}});
}

void DealSet(Call& call, std::int64_t earlierSets, std::int64_t expirationTime) {
    Draw draw(call, earlierSets);
    Json tasks = Json::Array();
    for (const char* difficulty : DIFFICULTIES)
        if (Json task = DealTask(call, draw, tasks, difficulty, expirationTime); !task.IsNull())
            tasks.Add(std::move(task));
    call.Player().profile.Set("DailyTasks", Json::Object({{"expirationTime", expirationTime},
                                                          {"isRewardReceived", false},
                                                          {"rewardCount", earlierSets},
                                                          {"tasks", tasks}}));
}

/// The task itself, to change it in its place; none if no task of the set has this value.
Json* FindTask(Call& call, std::string_view member, const Json& value) {
    if (FindById(CurrentSet(call)["tasks"], value, member).IsNull()) return nullptr;
    return &EditById(call.Player().profile.Edit("DailyTasks").Edit("tasks"), value, member);
}

void Advance(Call& call, Json& task, std::int64_t steps) {
    if (steps <= 0 || IsFinished(task)) return;
    task.Set("progress", std::min(task["progress"].IntegerOr(0) + steps, task["amount"].IntegerOr(1)));
    // What a VIP has finished pays a VIP's reward, however late he collects it.
    if (IsFinished(task) && call.purse.IsVip()) task.Edit("reward").Set("base", task["reward"]["vip"]);
    TellTasksAndQuests(call);
}

void Pay(Call& call, const Json& task) { call.purse.Award(task["reward"][call.purse.IsVip() ? "vip" : "base"]); }

}  // namespace

void TurnTasks(Call& call, std::int64_t expirationTime) {
    const Json old = CurrentSet(call), before = call.Player().profile;
    const Json::List& tasks = old["tasks"].Items();
    for (const Json& task : tasks)
        if (IsFinished(task) && !IsCollected(task)) Pay(call, task);
    if (!tasks.empty() && !IsCollected(old) && std::ranges::all_of(tasks, IsFinished))
        call.purse.Award(call.world.options["DailyTasks"]["Reward"]);
    NotePaidTasks(call, before);
    DealSet(call, 0, expirationTime);
    TellTasksAndQuests(call);
}

void ReplaceRetiredTasks(Call& call) {
    if (!CurrentSet(call)["tasks"].IsArray()) return;
    const Json tasks = CurrentSet(call)["tasks"];
    Draw draw(call, CurrentSet(call)["rewardCount"].IntegerOr(0));
    for (const Json& old : tasks.Items()) {
        if (IsFinished(old) || !FindById(TaskKinds(call), old["action"], "action").IsNull()) continue;
        Json task = DealTask(call, draw, CurrentSet(call)["tasks"], old["difficulty"].StringOr(DIFFICULTIES[0]),
                             old["expirationTime"].IntegerOr(0));
        if (task.IsNull()) continue;
        task.Set("slotIndex", old["slotIndex"]);
        *FindTask(call, "slotIndex", old["slotIndex"]) = std::move(task);
        TellTasksAndQuests(call);
    }
}

void TellTasksAndQuests(Call& call) {
    if (CurrentSet(call).IsNull()) return;
    call.TellProfile("DailyTasks");
    call.TellProfile("Quests");
}

void CountBattleForTasks(Call& call, const Battle& battle) {
    if (!CurrentSet(call)["tasks"].IsArray()) return;
    for (Json& task : call.Player().profile.Edit("DailyTasks").Edit("tasks").EditItems())
        Advance(call, task, battle.Count(FindById(TaskKinds(call), task["action"], "action")["figure"].StringOr("")));
}

void CountPurchaseForTasks(Call& call, std::string_view action) {
    if (Json* task = FindTask(call, "action", action)) Advance(call, *task, 1);
}

void CollectTask(Call& call, std::int64_t slot) {
    Json* task = FindTask(call, "slotIndex", slot);
    if (!task || !IsFinished(*task) || IsCollected(*task)) RefuseReward();
    Pay(call, *task);
    task->Set("isRewardReceived", true);
    TellTasksAndQuests(call);
}

void CollectSet(Call& call) {
    const Json::List& tasks = CurrentSet(call)["tasks"].Items();
    if (tasks.empty() || IsCollected(CurrentSet(call)) || !std::ranges::all_of(tasks, IsCollected)) RefuseReward();

    const Json& rules = call.world.options["DailyTasks"];
    call.purse.Award(rules["Reward"]);
    Json& set = call.Player().profile.Edit("DailyTasks");
    const std::int64_t count = set["rewardCount"].IntegerOr(0) + 1;
    const std::int64_t cycle = rules["TasksRefreshingCycle"].IntegerOr(0);
    set.Set("isRewardReceived", true);
    set.Set("rewardCount", count);
    if (rules["TasksRefreshingEnabled"].BoolOr(false) && (cycle == 0 || count < cycle))
        DealSet(call, count, set["expirationTime"].IntegerOr(0));
    TellTasksAndQuests(call);
}

}  // namespace backend
