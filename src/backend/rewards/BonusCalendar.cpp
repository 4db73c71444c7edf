#include "backend/rewards/BonusCalendar.h"

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/Goods.h"
#include "backend/news/News.h"
#include "backend/rewards/RewardDay.h"
#include "engine/text/Strings.h"

namespace backend {

using engine::Json;

namespace {

/// The keys under which a cell names one share of its reward.
struct Share {
    const char *money, *amount, *lifetime;
};
constexpr Share USUAL{"money", "amount", "lifetime"}, VIP{"vipMoney", "vipAmount", "vipLifetime"},
    EXTRA{"adsMoney", "adsAmount", "adsLifetime"};

const Json& Days(const Call& call) { return call.world.options["DailyBattleBonus"]["days"]; }
const Json& State(Call& call) { return call.Player().profile["DailyBattleBonus"]; }
bool IsRewardWaiting(Call& call) { return State(call)["isAvailable"].BoolOr(false); }
const Json& TodaysCell(Call& call) { return FindById(Days(call), State(call)["day"], "day"); }

/// None if the cell has no such share.
std::optional<Goods> GoodsOf(const Json& cell, const Share& share) {
    const auto is = [&](const char* type) { return engine::EqualsIgnoringCase(cell["type"].StringOr(""), type); };
    if (is("money")) {
        const Json& money = &share == &USUAL && !cell.Has("money") ? cell["price"] : cell[share.money];
        const std::int64_t value = money["value"].IntegerOr(0);
        if (value <= 0) return {};
        const bool isGold = engine::EqualsIgnoringCase(money["currency"].StringOr(""), "Gold");
        return isGold ? Goods{.gold = value} : Goods{.silver = value};
    }
    if (is("consumable")) {
        const std::int64_t amount = cell["consumable"][share.amount].IntegerOr(0);
        if (amount <= 0) return {};
        return Goods{.consumables = {{cell["consumable"]["id"].IntegerOr(0), amount}}};
    }
    const Json& item = cell[is("cam") ? "camouflage" : "decal"];
    Goods goods{.rentHours = item[share.lifetime].DoubleOr(0) / SECONDS_PER_HOUR};
    if (goods.rentHours <= 0) return {};
    (is("cam") ? goods.pattern : goods.weapon) = item["id"].IntegerOr(0);
    return goods;
}

void BeginDay(Call& call, std::int64_t day, std::int64_t missed) {
    const Json& cell = FindById(Days(call), day, "day");
    const bool isWaiting = !AreRewardsQuiet(call) && !cell.IsNull();
    Json& profile = call.Player().profile;
    profile.Set("DailyBattleBonus", Json::Object({{"day", day},
                                                  {"missed", missed},
                                                  {"isAvailable", isWaiting},
                                                  {"isAdsAvailable", isWaiting && GoodsOf(cell, EXTRA).has_value()}}));
    profile.Set("DailyBonusIsObtained", !isWaiting);
    if (profile["DailyBonusIndex"].IntegerOr(0) >= std::int64_t(call.world.options["DailyBonus"].Size()))
        profile.Set("DailyBonusIndex", 0);
    RewardState(call).Remove("isVideoWatched");
    TellCalendar(call);
}

void MarkAsTaken(Call& call) {
    NoteCalendarReward(call);
    Json& profile = call.Player().profile;
    profile.Edit("DailyBattleBonus").Set("isAvailable", false);
    profile.Set("DailyBonusIsObtained", true);
}

}  // namespace

bool HasCalendar(Call& call) { return State(call).IsObject(); }

void OpenCalendar(Call& call) {
    if (Days(call).Size() > 0) BeginDay(call, 1, 0);
}

void TurnCalendar(Call& call, std::int64_t daysPassed) {
    if (!HasCalendar(call)) return;
    const std::int64_t taken = IsRewardWaiting(call) ? 0 : 1;
    const std::int64_t day = State(call)["day"].IntegerOr(0) + taken;
    const std::int64_t missed = State(call)["missed"].IntegerOr(0) + daysPassed - taken;
    if (day < 1 || day + missed > std::int64_t(Days(call).Size())) BeginDay(call, 1, 0);
    else BeginDay(call, day, missed);
}

void TellCalendar(Call& call) {
    if (HasCalendar(call)) call.TellProfile("DailyBattleBonus");
    call.ChangeProfile("DailyBonusIsObtained", !IsRewardWaiting(call));
}

void TakeCalendarReward(Call& call) {
    if (!IsRewardWaiting(call)) return;
    std::optional<Goods> goods = call.purse.IsVip() ? GoodsOf(TodaysCell(call), VIP) : std::nullopt;
    if (!goods) goods = GoodsOf(TodaysCell(call), USUAL);
    if (goods) Give(call, *goods);
    MarkAsTaken(call);
}

void TakeCalendarExtra(Call& call) {
    if (!State(call)["isAdsAvailable"].BoolOr(false) || !RewardState(call)["isVideoWatched"].BoolOr(false)) return;
    if (const auto goods = GoodsOf(TodaysCell(call), EXTRA)) Give(call, *goods);
    RewardState(call).Remove("isVideoWatched");
    call.Player().profile.Edit("DailyBattleBonus").Set("isAdsAvailable", false);
}

void TakeTableReward(Call& call) {
    if (!IsRewardWaiting(call)) return;
    const std::int64_t index = call.Player().profile["DailyBonusIndex"].IntegerOr(0);
    call.purse.Award(FindById(call.world.options["DailyBonus"], index + 1, "day")["price"]);
    call.ChangeProfile("DailyBonusIndex", index + 1);
    MarkAsTaken(call);
}

}  // namespace backend
