/*
 * Hires crews for a player's units, puts them into a unit and trains them to higher levels. A
 * handler first turns the request into an Order, which joins the catalogue's entry, the player's
 * record and the time, and makes its checks on that. Where something has to be paid, the charge
 * comes before the change to the profile, so a refused payment leaves no new crew or level behind.
 * TellCrews comes last, when the changes are made.
 */
#include <cmath>

#include "backend/CrewRecords.h"
#include "backend/UnitRecords.h"
#include "backend/paths/Paths.h"
#include "game/common/prices/CrewPrices.h"
#include "game/common/prices/Discounts.h"

namespace backend {

using engine::Json;

namespace {

constexpr float CREW_MINUTE = 60;

/// The unit and the crew that a request names, with their records.
struct Order {
    // The time is read once per request, so the checks of service and the new training times go by
    // the same moment.
    std::int64_t unitId, now;
    Json crew;    // the catalogue's entry
    Json record;  // the player's, as it was when the request came; null if the crew was never hired
};

const Json& Crews(Call& call) { return call.world.options["TanksData"]["crews"]; }

std::vector<float> SpeedupList(Call& call, const char* name) {
    return Numbers(Crews(call)["speedupUpgradesPrices"][name]);
}

Order ReadOrder(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    // The result is dropped: the call is here only for its check that the unit is the player's.
    OwnedUnit(call, unitId);
    const Json& crew = FindById(Crews(call)["info"], call.Number("crewId"));
    if (!IsSet(call.world.options["Crews"]["isEnabled"]) || crew.IsNull()) RefuseAsInvalid("There is no such crew");
    if (!CrewFits(crew, unitId)) RefuseAsInvalid("The crew does not fit this unit");
    return {unitId, call.world.calendar.GameTimeStamp(), crew, FindCrewRecord(call.Player().profile, crew, unitId)};
}

Order ReadOrderForOwnedCrew(Call& call) {
    Order order = ReadOrder(call);
    if (!IsInService(order.record, order.now)) RefuseAsInvalid("The crew is not in the player's service");
    return order;
}

// The record in the Order is a copy from the start of the request, so changes have to go through
// this reference into the profile.
Json& RecordOf(Call& call, const Order& order) {
    return EditCrewRecord(call.Player().profile, order.crew, order.unitId);
}

// Hiring and training change the crew's record, while installing changes the unit, so both parts
// are told.
void TellCrews(Call& call) {
    call.TellProfile("Crews");
    call.TellProfile("Rozar");
}

// ---- prices

/// The price in the last record of a list whose field holds the key; null if there is none.
Json PriceIn(const Json& list, const char* field, int key) {
    Json price;
    // The loop does not stop at the first match, so a later record wins: with the keys 2, 3, 3 the
    // key 3 gives the price of the third.
    for (const Json& record : list.Items())
        if (record[field] == key) price = record["price"];
    return price;
}

int ValueOf(const Json& price) {
    // A missing value reads as -1 and is refused, so that a gap in the catalogue does not become a
    // free purchase. A price of 0 that is written there does pass.
    const int value = engine::ToInt(price["value"].DoubleOr(-1));
    if (value < 0) RefuseAsInvalid("The catalogue has no price for this");
    return value;
}

Json PriceOfCrew(int value, const Json& currency) { return Json::Object({{"value", value}, {"currency", currency}}); }

void ChargeForHiring(Call& call, const Order& order) {
    const int group = CrewPrices::GroupOfUnit(call.world.options["TanksData"], order.unitId);
    // A price for the unit's group goes before the crew's general price, which is used only if the
    // list has no record for the group.
    Json price = PriceIn(order.crew["pricesToGroups"], "group", CrewPrices::KeyOfGroup(group));
    if (price.IsNull()) price = order.crew["price"];
    const int discount = call.world.sales.DiscountOn(call, "CrewOffers", order.crew["id"].AsInteger());
    const int value = discount > 0 ? Discounts::Apply(ValueOf(price), discount) : ValueOf(price);
    call.purse.ChargeOrder(PriceOfCrew(value, price["currency"]));
}

// ---- paths

void RequireOnSale(Call& call, const Json& crew) {
    for (const char* flag : {"hidden", "isHidden", "special", "comingSoon"})
        if (IsSet(crew[flag])) RefuseAsInvalid("This crew is not on sale");
    if (!IsOpenTo(call, crew)) RefuseAsInvalid("The player lacks the level or the VIP status for this crew");
}

void BuyCrew(Call& call) {
    const Order order = ReadOrder(call);
    RequireOnSale(call, order.crew);
    // Having a record is not enough for a refusal: a crew that is no longer in service can be
    // hired again.
    if (IsInService(order.record, order.now)) RefuseAsInvalid("The crew is in service already");
    ChargeForHiring(call, order);
    HireCrew(call.Player().profile, order.crew, order.unitId, order.now);
    TellCrews(call);
}

void InstallCrew(Call& call) {
    const Order order = ReadOrderForOwnedCrew(call);
    // The whole entry is replaced, so the crew that was in the unit before gives up its place.
    OwnedUnit(call, order.unitId).Set("crew", Json::Object({{"crewId", order.crew["id"]}}));
    TellCrews(call);
}

bool IsAnyCrewTraining(Call& call, const Order& order) {
    // A unit has one training at a time, so all crews of the catalogue that fit it are looked at,
    // not just the ordered one.
    return std::ranges::any_of(Crews(call)["info"].Items(), [&](const Json& crew) {
        const Json& record = FindCrewRecord(call.Player().profile, crew, order.unitId);
        return CrewFits(crew, order.unitId) && IsInService(record, order.now) && IsTraining(record);
    });
}

void BuyLevel(Call& call) {
    const Order order = ReadOrderForOwnedCrew(call);
    const int level = int(order.record["level"].IntegerOr(1)) + 1;
    // The number of gains is the highest level. With 5 gains, a crew at level 4 may train for 5,
    // and at level 5 the next would be 6 and is refused. A record without a level counts as level
    // 1.
    if (level > std::ssize(order.crew["gains"].Items())) RefuseAsInvalid("The crew has its highest level");
    if (IsAnyCrewTraining(call, order)) RefuseAsInvalid("A crew of this unit is training already");

    const Json price = PriceIn(order.crew["upgradesPrices"], "level", level);
    const int value = CrewPrices::OfLevel(ValueOf(price), float(order.crew["upgradePriceRatio"].DoubleOr(0)));
    call.purse.ChargeOrder(PriceOfCrew(value, price["currency"]));
    const float minutes = CrewPrices::TrainingMinutes(SpeedupList(call, "inventionTime"), level);
    Json& record = RecordOf(call, order);
    record.Set("awaitedLevel", level);
    // This is a point in time, not a length: 2.5 minutes ordered at 1000 give 1150. Rounding comes
    // after the multiplication, so parts of a minute are kept.
    record.Set("levelUpTime", order.now + std::int64_t(std::llround(minutes * CREW_MINUTE)));
    TellCrews(call);
}

/// A training that time has finished still has its awaited level, and is confirmed for nothing.
void SpeedUpLevel(Call& call) {
    const Order order = ReadOrderForOwnedCrew(call);
    // Three cases: a running training is paid for by the time left and finished, one that is over
    // but still has its awaited level costs nothing, and without an awaited level there is nothing
    // to confirm.
    if (IsTraining(order.record)) {
        call.purse.ChargeForHaste(order.record["levelUpTime"].DoubleOr(0) - double(order.now), [&](float minutesLeft) {
            return CrewPrices::OfQuickDelivery(SpeedupList(call, "inventionTime"), SpeedupList(call, "prices"),
                                               minutesLeft);
        });
        FinishTraining(RecordOf(call, order));
    } else if (order.record["awaitedLevel"].IntegerOr(0) == 0) {
        RefuseAsInvalid("The crew is not training");
    }
    // This closes the training, so that a second confirmation finds 0 and is refused.
    RecordOf(call, order).Set("awaitedLevel", 0);
    TellCrews(call);
}

}  // namespace

void AddCrewPaths(Paths& paths) {
    paths["/shop/crew/buy"] = BuyCrew;
    paths["/shop/crew/install"] = InstallCrew;
    paths["/shop/crew/levelUp/buy"] = BuyLevel;
    paths["/shop/crew/levelUp/speedup"] = SpeedUpLevel;
}

}  // namespace backend
