#include "backend/Goods.h"

#include <algorithm>

#include "backend/CrewRecords.h"
#include "backend/UnitRecords.h"
#include "engine/text/Strings.h"
#include "game/common/prices/ShopPrices.h"

namespace backend {

using engine::Json;

namespace {

/// What is paid in place of a pattern or a weapon that would be of no use.
constexpr double SILVER_PER_RENT_HOUR = 15, MOST_PAID_HOURS = 720;

const Json& Catalogue(const Call& call) { return call.world.options["TanksData"]; }

void GiveSoldier(Call& call, std::int64_t unitId) {
    if (!call.Player().profile["Rozar"].Has(std::to_string(unitId))) {
        Json& unit = AddUnit(call, unitId);
        GrantRent(call, unit, WEAPONS, STANDARD_WEAPON, UNLIMITED_HOURS);
        return unit.Set(WEAPONS.installed, STANDARD_WEAPON);
    }
    const Json price = ShopPrices::OfUnit(Catalogue(call), unitId);
    const bool isGold = engine::EqualsIgnoringCase(price["currency"].StringOr(""), "Gold");
    if (!price.IsNull()) call.purse.Add(isGold ? "Gold" : "Silver", price["value"].IntegerOr(0));
}

/// The soldier who gets the gear.
struct Recipient {
    std::int64_t unitId;
    bool wearsIt;
};

void GiveBodykit(Call& call, const Recipient& recipient, const RentedKind& kind, const Json& item,
                 std::optional<double> hours) {
    if (item.IsNull()) return;
    Json& unit = OwnedUnit(call, recipient.unitId);
    const bool isOwnedForGood = FindById(unit[kind.owned], item["id"])["lifetime"].DoubleOr(0) >= UNLIMITED_HOURS;
    const bool isLockedGift = hours && !recipient.wearsIt && !IsOpenTo(call, item);
    const double rent = hours.value_or(item["lifetime"].DoubleOr(0));
    if (isOwnedForGood || isLockedGift)
        call.purse.Add("Silver", std::int64_t(std::clamp(rent, 0.0, MOST_PAID_HOURS) * SILVER_PER_RENT_HOUR));
    else GrantRent(call, unit, kind, item["id"].AsInteger(), rent);
    if (recipient.wearsIt) unit.Set(kind.installed, item["id"]);
    call.TellProfile("Rozar");
}

void GiveCrew(Call& call, std::int64_t unitId, const Json& crew) {
    if (crew.IsNull()) return;
    Json& profile = call.Player().profile;
    const std::int64_t now = call.world.calendar.GameTimeStamp();
    const bool canServe = CrewFits(crew, unitId) && !IsInService(FindCrewRecord(profile, crew, unitId), now);
    if (canServe) HireCrew(profile, crew, unitId, now);
    else call.purse.Award(crew["price"]);
    call.TellProfile("Crews");
}

void GiveSoldierAndGear(Call& call, const Goods& goods) {
    const Json& catalogue = Catalogue(call);
    const bool hasSoldier = goods.soldier && !FindById(catalogue["tanks"], *goods.soldier).IsNull();
    if (hasSoldier) GiveSoldier(call, *goods.soldier);

    const Recipient recipient{hasSoldier ? *goods.soldier : call.Player().profile["CurrentTank"].AsInteger(),
                              hasSoldier};
    if (goods.pattern)
        GiveBodykit(call, recipient, PATTERNS, FindById(catalogue["patterns"], *goods.pattern), goods.rentHours);
    if (goods.weapon)
        GiveBodykit(call, recipient, WEAPONS, FindById(catalogue["decals"], *goods.weapon), goods.rentHours);
    if (goods.crew) GiveCrew(call, recipient.unitId, FindById(catalogue["crews"]["info"], *goods.crew));
}

}  // namespace

void Give(Call& call, const Goods& goods) {
    if (goods.gold > 0) call.purse.Add("Gold", goods.gold);
    if (goods.silver > 0) call.purse.Add("Silver", goods.silver);
    if (goods.vipSeconds > 0) call.purse.AddVipTime(goods.vipSeconds);
    for (const auto& [id, count] : goods.consumables)
        if (!FindById(Catalogue(call)["consumables"], id).IsNull()) call.purse.AddConsumable(id, count);
    GiveSoldierAndGear(call, goods);
}

}  // namespace backend
