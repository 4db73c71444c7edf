#include "backend/rewards/RewardDay.h"

#include <algorithm>
#include <cmath>

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/battle/Settlement.h"
#include "backend/rewards/BonusCalendar.h"
#include "backend/rewards/DailyTasks.h"
#include "backend/rewards/QuestChain.h"

namespace backend {

using engine::Json;

namespace {

bool HasCompleted(Call& call, const char* lesson) {
    return call.Player().profile["CompletedTutorials"][lesson].BoolOr(false);
}

std::int64_t BattlesBeforeCalendar(const Call& call) {
    return call.world.rewardRules["battlesBeforeCalendar"].IntegerOr(0);
}

bool HasEarnedCalendar(Call& call) {
    return HasCompleted(call, "buyCamouflage") &&
           RewardState(call)["battles"].IntegerOr(0) >= BattlesBeforeCalendar(call);
}

}  // namespace

bool AreRewardsQuiet(const Call& call) { return call.world.rewardRules["isQuiet"].BoolOr(false); }

Json& RewardState(Call& call) {
    Json& profile = call.Player().profile;
    if (!profile["RewardState"].IsObject()) profile.Set("RewardState", Json::Object());
    return profile.Edit("RewardState");
}

void TurnRewardDay(Call& call) {
    const std::int64_t today = Today(call.world.calendar);
    const std::int64_t day = RewardState(call)["day"].IntegerOr(today - 1);
    if (IsNewDay(call.world.calendar, day)) {
        RewardState(call).Set("day", today);
        TurnCalendar(call, std::max<std::int64_t>(today - day, 1));
        TurnTasks(call, (today + 1) * SECONDS_PER_DAY);
        DealQuests(call);
        call.TellProfile("NextDayServerTime");
    } else {
        ReplaceRetiredTasks(call);
    }
    if (!HasCalendar(call) && HasEarnedCalendar(call)) OpenCalendar(call);
}

void TellRewards(Call& call) {
    TellCalendar(call);
    TellTasksAndQuests(call);
    call.TellProfile("LastLevelUpAward");
}

bool IsInBattleTutorial(Call& call) { return !HasCompleted(call, "battleTutorial"); }

void CountBattleForRewards(Call& call, const Battle& battle) {
    PayLevelAwardsIfQuiet(call);
    if (battle.tally["isTutorial"].BoolOr(false) || !WasFought(call.world, battle)) return;

    CountBattleForTasks(call, battle);
    Json& state = RewardState(call);
    state.Set("battles", std::min(state["battles"].IntegerOr(0) + 1, BattlesBeforeCalendar(call)));
}

bool PayLevelAward(Call& call) {
    const std::int64_t level = call.Player().profile["LastLevelUpAward"].IntegerOr(1) + 1;
    if (level > call.purse.Level()) return false;

    // In single precision, as the page works it out.
    const Json& rules = call.world.options["GameData"];
    const float gold = std::ceil(float(rules["levelUpAwardCoeffGold"].DoubleOr(1)) * float(level));
    call.purse.Add("Gold", std::int64_t(gold));
    call.purse.Add("Silver", level * rules["levelUpAwardCoeffSilver"].IntegerOr(500));
    call.purse.AddFuel(call.purse.TankSize());
    call.ChangeProfile("LastLevelUpAward", level);
    return true;
}

void PayLevelAwardsIfQuiet(Call& call) {
    if (AreRewardsQuiet(call))
        while (PayLevelAward(call)) continue;
}

}  // namespace backend
