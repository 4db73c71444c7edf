#include "backend/rewards/VideoRewards.h"

#include <algorithm>
#include <cmath>

#include "backend/UnitRecords.h"
#include "backend/rewards/RewardDay.h"

namespace backend {

using engine::Json;

namespace {

/// The last battle's "Experience" and "Silver", and whether a video has paid them again.
constexpr const char* INCOME = "lastIncome";
constexpr const char* DELIVERED_AT = "videoDeliveryAt";
constexpr std::int64_t MINUTE = 60;

std::int64_t SecondsOf(const Call& call, const char* limit) {
    return call.world.rewardRules["videos"][limit].IntegerOr(0) * MINUTE;
}

/// If the server's date was set back, the last delivery lies in the future. That must not block the next one for long.
bool IsDeliveryRecent(const Call& call, const Json& state) {
    return std::abs(call.world.calendar.GameTimeStamp() - state[DELIVERED_AT].IntegerOr(0)) <
           SecondsOf(call, "minutesBetweenDeliveries");
}

/// How long before its arrival the installed unit's module may be delivered for a video: not before the pause is over.
std::int64_t SecondsToOfferDelivery(const Call& call, const Json& profile) {
    const std::int64_t usual = SecondsOf(call, "deliveryMinutes");
    const Json& state = profile["RewardState"];
    if (!IsDeliveryRecent(call, state)) return usual;
    const Json& unit = profile["Rozar"][std::to_string(profile["CurrentTank"].IntegerOr(0))];
    const std::int64_t pauseEnd = state[DELIVERED_AT].IntegerOr(0) + SecondsOf(call, "minutesBetweenDeliveries");
    return std::clamp<std::int64_t>(std::int64_t(unit["moduleReadyTime"].DoubleOr(0)) - pauseEnd, 0, usual);
}

void CheckDelivery(Call& call, const Json& unit) {
    const std::int64_t now = call.world.calendar.GameTimeStamp();
    if (unit["moduleReadyTime"].DoubleOr(0) > double(now + SecondsOf(call, "deliveryMinutes")))
        throw Refusal(Error::ADVERTISIGN_NEED_TANK, "The module is not due soon enough");
    Json& state = RewardState(call);
    if (IsDeliveryRecent(call, state))
        throw Refusal(Error::ADVERTISIGN_MIN_TIME_SCAN, "The last such delivery is too recent");
    state.Set(DELIVERED_AT, now);
}

}  // namespace

Json VideoOffers(const Call& call, const Json& profile) {
    const Json& income = profile["RewardState"][INCOME];
    const bool hasPaid = income["Experience"].IntegerOr(0) > 0 || income["Silver"].IntegerOr(0) > 0;
    const std::int64_t timeToShow = SecondsToOfferDelivery(call, profile);
    const Json delivery = Json::Object({{"show", timeToShow > 0}, {"timeToShow", timeToShow}});
    return Json::Object(
        {{"deliveryScreen", delivery}, {"afterBattleScreen", Json::Object({{"show", income.IsNull() || hasPaid}})}});
}

void TellVideoOffers(Call& call) { call.ChangeProfile("Ads", VideoOffers(call, call.Player().profile)); }

void NoteIncomeForVideo(Call& call, std::int64_t experience, std::int64_t silver) {
    RewardState(call).Set(INCOME, Json::Object({{"Experience", experience}, {"Silver", silver}}));
    TellVideoOffers(call);
}

void PayBattleAgain(Call& call) {
    const Json income = RewardState(call)[INCOME];
    if (income.IsNull() || income.Has("isPaidAgain"))
        throw Refusal(Error::ADVERTISIGN_AWARD_RECEIVED_OR_INTERNET, "No battle is left to pay for");
    for (const char* member : {"Experience", "Silver"}) call.purse.Add(member, income[member].IntegerOr(0));
    RewardState(call).Edit(INCOME).Set("isPaidAgain", true);
    PayLevelAwardsIfQuiet(call);
}

/// As for a paid delivery, one that time has completed meanwhile is confirmed.
void DeliverModuleForVideo(Call& call) {
    Json& unit = OwnedUnit(call, call.Player().profile["CurrentTank"].IntegerOr(0));
    if (AwaitedModule(unit)) {
        CheckDelivery(call, unit);
        ReceiveModule(unit);
    } else if (unit["moduleReadyTime"].DoubleOr(0) == 0) {
        throw Refusal(Error::ADVERTISIGN_NEED_TANK, "No module is on its way");
    }
    unit.Set("moduleReadyTime", 0);
    call.TellProfile("Rozar");
    TellVideoOffers(call);
}

}  // namespace backend
