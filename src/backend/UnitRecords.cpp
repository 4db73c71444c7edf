#include "backend/UnitRecords.h"

#include <cmath>

#include "backend/Days.h"

namespace backend {

using engine::Json;

namespace {

constexpr std::int64_t HUNDRED_YEARS = 100 * 365 * SECONDS_PER_DAY;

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

/// The first item that is left replaces an installed one that has expired.
void DropExpired(Json unit, const RentedKind& kind, double now) {
    if (!unit[kind.owned].IsArray()) return;
    const Json owned = unit[kind.owned];
    const auto isDead = [now](const Json& item) { return item["deathTime"].DoubleOr(0) < now; };
    const auto ownsInstalled = [&] { return !FindById(owned, unit[kind.installed]).IsNull(); };
    const bool wasOwned = ownsInstalled();  // the standard weapon can be installed without being listed
    std::erase_if(owned.AsArray(), isDead);
    if (wasOwned && !ownsInstalled()) unit.Set(kind.installed, owned[0uz]["id"].IntegerOr(0));
}

}  // namespace

Json OwnedUnit(Call& call, std::int64_t unitId) {
    const Json& record = call.Player().profile["Rozar"][std::to_string(unitId)];
    if (record.IsNull()) throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "The player has no such unit");
    return record;
}

Json AddUnit(Call& call, std::int64_t unitId) {
    const Json record = NewRecord(unitId);
    Json units = call.Player().profile["Rozar"];
    units.Set(std::to_string(unitId), record);
    call.ChangeProfile("Rozar", units);
    Json doubled = call.Player().profile["DoubleExpTanks"];
    doubled.Add(unitId);
    call.ChangeProfile("DoubleExpTanks", doubled);
    if (call.purse.FitTank()) call.TellProfile("MaxFuel");
    return record;
}

void GrantRent(Call& call, Json unit, const RentedKind& kind, std::int64_t itemId, double hours) {
    if (!unit[kind.owned].IsArray()) unit.Set(kind.owned, Json::Array());
    Json owned = unit[kind.owned];
    const std::int64_t now = call.world.calendar.GameTimeStamp();
    if (FindById(owned, itemId).IsNull()) owned.Add(Json::Object({{"id", itemId}, {"deathTime", now}}));
    Json rent = FindById(owned, itemId);
    rent.Set("lifetime", hours);
    rent.Set("deathTime", hours >= UNLIMITED_HOURS
                              ? now + HUNDRED_YEARS
                              : std::llround(rent["deathTime"].AsDouble() + hours * SECONDS_PER_HOUR));
}

bool IsOpenTo(Call& call, const Json& item) {
    const bool isForVip = IsSet(item["vip"]) || IsSet(item["isVip"]);
    return call.purse.Level() >= item["availabilityLevel"].IntegerOr(0) && (!isForVip || call.purse.IsVip());
}

std::optional<std::string> AwaitedModule(const Json& unit) {
    const std::string name = unit["awaitedModule"].StringOr("None");
    return name == "None" ? std::nullopt : std::optional(name);
}

void ReceiveModule(Json unit) {
    const std::string name = AwaitedModule(unit).value();
    Json levels = unit["moduleLevels"].IsObject() ? unit["moduleLevels"] : Json::Object();
    levels.Set(name, levels[name].IntegerOr(0) + 1);
    unit.Set("moduleLevels", levels);
    unit.Set("awaitedModule", "None");
}

void SettleUnits(const Json& profile, std::int64_t gameTimeStamp) {
    const auto now = double(gameTimeStamp);
    for (const auto& [id, unit] : profile["Rozar"].Members()) {
        if (AwaitedModule(unit) && HasArrived(unit["moduleReadyTime"].DoubleOr(0), now)) ReceiveModule(unit);
        DropExpired(unit, PATTERNS, now);
        DropExpired(unit, WEAPONS, now);
    }
}

}  // namespace backend
