#include "backend/UnitRecords.h"

#include <algorithm>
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
void DropExpired(Json& unit, const RentedKind& kind, double now) {
    const auto isDead = [now](const Json& item) { return item["deathTime"].DoubleOr(0) < now; };
    const auto ownsInstalled = [&] { return !FindById(unit[kind.owned], unit[kind.installed]).IsNull(); };
    if (std::ranges::none_of(unit[kind.owned].Items(), isDead)) return;
    const bool wasOwned = ownsInstalled();  // the standard weapon can be installed without being listed
    std::erase_if(unit.Edit(kind.owned).EditItems(), isDead);
    if (wasOwned && !ownsInstalled()) unit.Set(kind.installed, unit[kind.owned][0uz]["id"].IntegerOr(0));
}

}  // namespace

Json& OwnedUnit(Call& call, std::int64_t unitId) {
    Json& profile = call.Player().profile;
    const std::string key = std::to_string(unitId);
    if (profile["Rozar"][key].IsNull()) throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "The player has no such unit");
    return profile.Edit("Rozar").Edit(key);
}

Json& AddUnit(Call& call, std::int64_t unitId) {
    call.Player().profile.Edit("Rozar").Set(std::to_string(unitId), NewRecord(unitId));
    call.TellProfile("Rozar");
    call.Player().profile.Edit("DoubleExpTanks").Add(unitId);
    call.TellProfile("DoubleExpTanks");
    if (call.purse.FitTank()) call.TellProfile("MaxFuel");
    return OwnedUnit(call, unitId);
}

void GrantRent(Call& call, Json& unit, const RentedKind& kind, std::int64_t itemId, double hours) {
    if (!unit[kind.owned].IsArray()) unit.Set(kind.owned, Json::Array());
    Json& owned = unit.Edit(kind.owned);
    const std::int64_t now = call.world.calendar.GameTimeStamp();
    if (FindById(owned, itemId).IsNull()) owned.Add(Json::Object({{"id", itemId}, {"deathTime", now}}));
    Json& rent = EditById(owned, itemId);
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

void ReceiveModule(Json& unit) {
    const std::string name = AwaitedModule(unit).value();
    Json levels = unit["moduleLevels"].IsObject() ? unit["moduleLevels"] : Json::Object();
    levels.Set(name, levels[name].IntegerOr(0) + 1);
    unit.Set("moduleLevels", levels);
    unit.Set("awaitedModule", "None");
}

void SettleUnits(Json& profile, std::int64_t gameTimeStamp) {
    if (!profile["Rozar"].IsObject()) return;
    const auto now = double(gameTimeStamp);
    for (auto& [id, unit] : profile.Edit("Rozar").EditMembers()) {
        if (AwaitedModule(unit) && HasArrived(unit["moduleReadyTime"].DoubleOr(0), now)) ReceiveModule(unit);
        DropExpired(unit, PATTERNS, now);
        DropExpired(unit, WEAPONS, now);
    }
}

}  // namespace backend
