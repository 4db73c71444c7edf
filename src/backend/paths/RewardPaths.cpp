#include "backend/Kits.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/BonusCalendar.h"
#include "backend/rewards/DailyTasks.h"
#include "backend/rewards/RewardDay.h"
#include "backend/rewards/VideoRewards.h"
#include "engine/text/Strings.h"

namespace backend {

namespace {

/// Answers a take with the true state, also when nothing was due: an earlier answer may have been lost, and after a
/// refusal the page could never be closed.
void TellState(Call& call) {
    TellRewards(call);
    for (const char* member : {"Gold", "Silver", "Fuel", "LastVisit", "Consumables", "Rozar"}) call.TellProfile(member);
}

void GetDailyBattleBonus(Call& call) {
    TakeCalendarReward(call);
    if (call.Text("isAdsWatched") == "1") TakeCalendarExtra(call);
    TellState(call);
}

void GetDailyBonus(Call& call) {
    TakeTableReward(call);
    TellState(call);
}

void GetLevelUpAward(Call& call) {
    PayLevelAward(call);
    TellState(call);
}

void GetGoldKitReward(Call& call) {
    TakeGoldKitShare(call);
    TellState(call);
}

void ReceiveTaskReward(Call& call) {
    if (!call.Form().Find("slot")) return CollectSet(call);
    CollectTask(call, engine::ParseSigned(call.Text("slot")).value_or(-1));
}

/// What a video pays depends on the screen on which the player has watched it to its end.
void PayForVideo(Call& call) {
    const std::string screen = call.Text("screen");
    if (screen == "afterBattle") PayBattleAgain(call);
    else if (screen == "delivery") DeliverModuleForVideo(call);
    else if (screen == "dailyBattleBonus") RewardState(call).Set("isVideoWatched", true);
    else RefuseAsInvalid("No such screen offers videos");
}

void NoteCancelledVideo(Call& call) { call.Player(); }

}  // namespace

void AddRewardPaths(Paths& paths) {
    paths["/player/getDailyBattleBonus"] = GetDailyBattleBonus;
    paths["/player/getDailyBonus"] = GetDailyBonus;
    paths["/player/getLevelUpAward"] = GetLevelUpAward;
    paths["/player/getNewbieGoldKitReward"] = GetGoldKitReward;
    paths["/dailyTasks/receive/reward"] = ReceiveTaskReward;
    paths["/ads/watching/finished"] = PayForVideo;
    paths["/ads/watching/canceled"] = NoteCancelledVideo;
}

}  // namespace backend
