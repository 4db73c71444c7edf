#include "backend/battle/RecordTaker.h"
#include "backend/battle/Settlement.h"
#include "backend/community/PlatoonRules.h"
#include "backend/paths/Paths.h"
#include "backend/rewards/RewardDay.h"

namespace backend {

using namespace engine;

namespace {

/// A client refuels by its own clock, and may see a can a little before the server does.
constexpr double FUEL_ON_CREDIT = 0.5;
constexpr std::int64_t RANDOM_MAP = 1000;

const Json& CheckedMap(Call& call, const Json& mapId) {
    const Json& map = FindById(call.world.options["Maps"], mapId, "mapId");
    if (!map["isEnabled"].BoolOr(false)) RefuseAsInvalid("No such map");
    if (LevelForMaps(call) < map["mapLevel"].AsInteger()) RefuseAsInvalid("The level is too low for this map");
    return map;
}

/// The client names the fuel that it has shown: the map's, or that of the random map, from which it was drawn.
double FuelFor(const Call& call, const Json& map, const Json& shownFuel) {
    const Json& randomMap = FindById(call.world.options["Maps"], RANDOM_MAP, "mapId");
    const bool wasDrawn = shownFuel.IsNumber() && randomMap["isEnabled"].BoolOr(false) &&
                          shownFuel.AsDouble() == randomMap["fuelRequired"].DoubleOr(0);
    return wasDrawn ? shownFuel.AsDouble() : map["fuelRequired"].AsDouble();
}

const Json& CheckedUnit(Call& call, const Json& unitId) {
    const Json& unit = FindById(call.world.options["TanksData"]["tanks"], unitId);
    if (unit.IsNull() || !call.Player().profile["Rozar"].Has(unitId.ToText()))
        throw Refusal(Error::PLAYER_TANK_NOT_FOUND, "The player has no such unit");
    return unit;
}

std::int64_t GroupOf(World& world, const Json& unitId) {
    return FindById(world.options["TanksData"]["tanks"], unitId)["tankGroup"].IntegerOr(0);
}

/// How many groups above his own a player can meet, by the chances with which players come into other groups' rooms.
std::int64_t GroupsAbove(const World& world) {
    std::int64_t up = 0, down = 0;
    for (const Json& rule : world.options["MatchmakerSettings"]["rules"].Items()) {
        const auto reach = [&](const char* near, const char* far) {
            return rule[far].DoubleOr(0) > 0 ? 2 : std::int64_t(rule[near].DoubleOr(0) > 0);
        };
        up = std::max(up, reach("nextRoomChance", "afterNextRoomChance"));
        down = std::max(down, reach("lastRoomChance", "beforeLastRoomChance"));
    }
    return up + down;
}

/// A squad fights where its best unit belongs.
std::int64_t HighestGroupInRoom(Call& call, const Json& unit) {
    World& world = call.world;
    std::int64_t highest = unit["tankGroup"].IntegerOr(0);
    if (const auto platoon = world.platoons.Of(call.Player().playerId)) {
        std::vector<std::int64_t> members = platoon->players;
        members.push_back(platoon->owner);
        for (const std::int64_t member : members)
            highest = std::max(highest, GroupOf(world, world.accounts.FindById(member).value().profile["CurrentTank"]));
    }
    return highest + GroupsAbove(world);
}

void StartBattle(Call& call) {
    const Json start = call.Object("json");
    const std::string room = call.world.roomStays.LastRoomOf(call.Player().playerId);
    SettleAbandonedBattles(call, room);
    const Json& map = CheckedMap(call, start["mapId"]);
    const Json& unit = CheckedUnit(call, start["tank"]["tankId"]);

    const double fuel = FuelFor(call, map, start["fuel"]);
    if (call.purse.Fuel() + FUEL_ON_CREDIT < fuel) throw Refusal(Error::SHOP_NOT_ENOUGH_MONEY, "Not enough fuel");
    call.purse.AddFuel(-fuel);

    Json tally = Json::Object({{"startedAt", call.world.calendar.UnixTime()},
                               {"unitId", unit["id"]},
                               {"unitGroup", unit["tankGroup"]},
                               {"mode", start["mode"].IntegerOr(0)},
                               {"room", room},
                               {"isVip", call.purse.IsVip()},
                               {"isNewbie", start["player"]["isNewbie"].BoolOr(false)},
                               {"isTutorial", IsInBattleTutorial(call)},
                               {"usedConsumables", Json::Object()}});
    if (call.world.isForFriends) tally.Set(HIGHEST_GROUP, HighestGroupInRoom(call, unit));
    call.answer.Set("battleId", call.world.battles.Create(call.Player().playerId, tally).id);
    call.answer.Set("options", call.world.battleRules["options"]);
    call.answer.Set("bots", call.world.battleRules["bots"]);
}

/// The records of the batch up to its end record. One that cannot be read is null.
std::vector<Json> RecordsOf(const Call& call) {
    std::vector<Json> records = call.All("events[]");
    const auto end = std::ranges::find_if(records, [](const Json& record) { return record["path"] == "/battle/end"; });
    if (end != records.end()) records.erase(end + 1, records.end());
    return records;
}

/// The client has missed the first answer, and with it the changes of its profile.
void RepeatResult(Call& call, const Battle& battle) {
    call.answer.Merge(battle.result);
    for (const char* member :
         {"Experience", "Silver", "Gold", "Fuel", "LastVisit", "Consumables", "DoubleExpTanks", "Rozar", "Ads"})
        call.TellProfile(member);
    TellRewards(call);
}

void TakeEvents(Call& call) {
    auto battle = call.world.battles.Find(call.Number("battleId"), call.Player().playerId);
    if (!battle) throw Refusal(Error::BATTLE_NOT_FOUND, "No such battle");
    const std::vector<Json> records = RecordsOf(call);
    const bool hasEnd = !records.empty() && records.back()["path"] == "/battle/end";

    if (battle->isSettled) {
        if (!hasEnd || battle->result.IsNull()) throw Refusal(Error::BATTLE_CLOSED, "The battle is over");
        return RepeatResult(call, *battle);
    }

    RecordTaker taker(call, *battle);
    for (const Json& record : records) taker.Take(record);
    if (hasEnd) {
        battle->result = Settle(call, *battle, records.back());
        call.answer.Merge(battle->result);
        if (WasFought(call.world, *battle)) call.world.tournament.NoteEndedBattle(battle->playerId);
    }
    call.world.battles.Store(*battle);
}

}  // namespace

void AddBattlePaths(Paths& paths) {
    paths["/battle/start"] = StartBattle;
    paths["/battle/events"] = TakeEvents;
}

}  // namespace backend
