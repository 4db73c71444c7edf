#include "backend/paths/Paths.h"
#include "game/common/prices/ShopPrices.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t STANDARD_WEAPON = 1;
constexpr double UNLIMITED_HOURS = 9999;
constexpr std::int64_t HUNDRED_YEARS = 100LL * 365 * 86'400;

/// The catalogue writes a flag as true or as 1.
bool IsSet(const Json& flag) { return flag.BoolOr(false) || flag.IntegerOr(0) > 0; }

/// The player's record of a unit, shared with the profile. Refuses the call if the unit is not owned.
Json OwnedUnit(Call& call, std::int64_t unitId) {
    const Json& record = call.Player().profile["Rozar"][std::to_string(unitId)];
    if (record.IsNull()) throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "The player has no such unit");
    return record;
}

Json NewRecord(std::int64_t unitId) {
    const Json levels = Json::Object({{"Reloader", 0}, {"Armor", 0}, {"Cannon", 0}, {"Engine", 0}, {"Tracks", 0}});
    return Json::Object({{"tankId", unitId},
                         {"awaitedModule", "None"},
                         {"moduleReadyTime", 0},
                         {"camouflageId", 0},
                         {"decalId", 0},
                         {"battlesCount", 0},
                         {"ownedCamouflages", Json::Array()},
                         {"ownedDecals", Json::Array()},
                         {"moduleLevels", levels}});
}

void RequireOnSale(Call& call, std::int64_t unitId, const Json& unit) {
    const auto refuse = [](const char* reason) { throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, reason); };
    if (call.Player().profile["Rozar"].Has(std::to_string(unitId))) refuse("The player owns this unit");
    if (IsSet(unit["hidden"]) || IsSet(unit["special"]) || IsSet(unit["comingSoon"]))
        refuse("This unit is not on sale");
    if (IsSet(unit["vip"])) {
        if (!call.purse.IsVip()) refuse("Only for VIP players");
    } else if (call.purse.Level() < unit["availabilityLevel"].IntegerOr(0)) {
        refuse("The player's level is too low");
    }
}

void BuyUnit(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    const Json& catalogue = call.world.options["TanksData"];
    const Json& unit = FindById(catalogue["tanks"], unitId);
    if (unit.IsNull()) throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "There is no such unit");
    RequireOnSale(call, unitId, unit);
    const Json price = ShopPrices::OfUnit(catalogue, unitId);
    if (price.IsNull()) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "This unit has no price");
    call.purse.Charge(price);

    Json units = call.Player().profile["Rozar"];
    units.Set(std::to_string(unitId), NewRecord(unitId));
    call.ChangeProfile("Rozar", units);
    Json doubled = call.Player().profile["DoubleExpTanks"];
    doubled.Add(unitId);
    call.ChangeProfile("DoubleExpTanks", doubled);
}

void InstallUnit(Call& call) {
    const std::int64_t unitId = call.Number("tankId");
    OwnedUnit(call, unitId);
    call.ChangeProfile("CurrentTank", unitId);
    call.TellProfile("Rozar");  // the client follows the current unit only when it is told of the units
}

/// The standard weapon is free and lasts for good. It is listed once, and displaces no installed weapon.
void BuyWeapon(Call& call) {
    Json unit = OwnedUnit(call, call.Number("tankId"));
    if (call.Number("decalId") != STANDARD_WEAPON)
        throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, "This weapon is not on sale");

    Json owned = unit["ownedDecals"];
    if (FindById(owned, STANDARD_WEAPON).IsNull())
        owned.Add(Json::Object({{"id", STANDARD_WEAPON},
                                {"lifetime", UNLIMITED_HOURS},
                                {"deathTime", call.world.calendar.GameTimeStamp() + HUNDRED_YEARS}}));
    unit.Set("ownedDecals", owned);
    if (FindById(owned, unit["decalId"]).IsNull()) unit.Set("decalId", STANDARD_WEAPON);
    call.TellProfile("Rozar");
}

}  // namespace

void AddUnitPaths(Paths& paths) {
    paths["/shop/buyTank"] = BuyUnit;
    paths["/shop/installTank"] = InstallUnit;
    paths["/shop/buyDecal"] = BuyWeapon;
}

}  // namespace backend
