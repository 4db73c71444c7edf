#include "backend/battle/Settlement.h"

#include <algorithm>
#include <cmath>

#include "backend/UnitRecords.h"
#include "backend/rewards/QuestChain.h"
#include "backend/rewards/RewardDay.h"
#include "backend/rewards/VideoRewards.h"
#include "game/state/project/GameMode.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t EXPERIENCE_STEP = 5;
constexpr std::int64_t NO_PLACE = 100, LAST_PLACE_CODE = 101;

/// The figures of the tally that the answer repeats under the same names.
constexpr const char* SHOWN_FIGURES[] = {
    "gold",        "fuel",     "speedBoosters", "reloadBoosters", "attackBoosters", "heals",
    "mines",       "missiles", "shoots",        "hits",           "takenHits",      "givenDamage",
    "takenDamage", "frags",    "deaths",        "assistKills",    "maxKillsInARow"};

/// Who has none of these has only stood or walked about.
constexpr const char* DEEDS[] = {"shoots", "givenDamage", "frags", "assistKills", "consumablesUsed"};

/// What a battle that was fought to its end brings on top.
struct Prize {
    double experience = 0;
    std::int64_t award = 0;   // silver that the results show by itself
    std::int64_t silver = 0;  // counts with what was picked up, since the results show no award for a defeat
};

std::int64_t InSteps(double experience) { return std::int64_t(experience) / EXPERIENCE_STEP * EXPERIENCE_STEP; }

/// Rounded up, so that a VIP account never gets less than the shop promises.
std::int64_t VipExperience(std::int64_t experience, double rate) {
    return InSteps(std::round(double(experience) * rate) + double(EXPERIENCE_STEP - 1));
}

bool IsProperEnd(const World& world, const Battle& battle, const Json& end) {
    const double least = world.options["GameData"]["battleDuration"].AsDouble() -
                         world.battleRules["limits"]["earlyEndSeconds"].AsDouble();
    return end["isProperBattleEnd"] == 1 && SecondsInBattle(world, battle) >= least;
}

/// Whether the player has done anything against the others, even in vain.
bool HasFought(const Battle& battle) {
    return std::ranges::any_of(DEEDS, [&](const char* deed) { return battle.Count(deed) > 0; });
}

/// The entry for a rank that counts from 1; ranks beyond the list get its last entry.
const Json& EntryFor(const Json& list, std::int64_t rank) {
    return list[std::size_t(std::clamp<std::int64_t>(rank, 1, std::int64_t(list.Size())) - 1)];
}

Prize PrizeFor(const Json& rules, const Battle& battle, const Json& end, std::int64_t place) {
    const bool hasTeamWon = end["myTeamScore"].DoubleOr(0) > end["enemyTeamScore"].DoubleOr(0);
    const bool isTeamBattle = battle.Count("mode") == int(Novaru::Core::Enums::GameMode::Team);
    const Json& prize = isTeamBattle ? rules[hasTeamWon ? "teamWin" : "teamLoss"] : EntryFor(rules["places"], place);
    const Json& factors = EntryFor(rules["factorsByUnitGroup"], battle.Count("unitGroup"));
    const double share = HasFought(battle) ? 1 : rules["idlersShare"].AsDouble();
    const double experience = prize["experience"].AsDouble() * factors["experience"].AsDouble() * share;
    const auto silver = std::int64_t(prize["silver"].AsDouble() * factors["silver"].AsDouble() * share);
    if (isTeamBattle && !hasTeamWon) return {.experience = experience, .silver = silver};
    return {.experience = experience, .award = silver};
}

/// VIP time that ends during a battle still counts for it.
bool IsVipBattle(const Call& call, const Battle& battle) {
    return battle.tally["isVip"].BoolOr(false) || call.purse.IsVip();
}

/// The income of a normal and of a VIP account, and the battle's statistics. The award is paid to both alike and shown
/// by itself, so what VIP adds to it is part of the VIP account's silver. A quest's reward is part of the sums, too.
Json StatsOf(Call& call, const Battle& battle, const Prize& prize, const QuestIncome& quest) {
    const Json& options = call.world.options;
    const double assists =
        double(battle.Count("assistExperience")) * options["GameData"]["percentageExpForAssist"].DoubleOr(0);
    std::int64_t experience = InSteps(double(battle.Count("experience")) + assists + prize.experience);
    const bool isDoubled = experience > 0 && call.purse.UseDoubleExperience(battle.Count("unitId"));
    if (isDoubled) experience *= 2;

    const std::int64_t silver = battle.Count("silver") + prize.silver;
    const Json& rates = options["ProfileInfo"];
    const auto vipSilver =
        std::int64_t(double(silver + prize.award) * rates["vipSilverRate"].DoubleOr(1)) - prize.award;
    Json stats = Json::Object({{"experienceBase", experience},
                               {"experienceVIP", VipExperience(experience, rates["vipExpRate"].DoubleOr(1))},
                               {"silverBase", silver + quest.silver},
                               {"silverVIP", vipSilver + quest.vipSilver},
                               {"questSilverBase", quest.silver},
                               {"questSilverVIP", quest.vipSilver},
                               {"questGold", quest.gold},
                               {"isBattleAsVip", IsVipBattle(call, battle)},
                               {"isDoubleExp", isDoubled},
                               {"isNewbie", battle.tally["isNewbie"]},
                               {"mileage", battle.Count("odometer")}});
    for (const char* figure : SHOWN_FIGURES) stats.Set(figure, battle.Count(figure));
    return stats;
}

void Pay(Call& call, const Battle& battle, const Json& stats, const Prize& prize) {
    Purse& purse = call.purse;
    const bool isVip = stats["isBattleAsVip"].AsBool();
    const std::int64_t experience = stats[isVip ? "experienceVIP" : "experienceBase"].AsInteger();
    const std::int64_t silver = stats[isVip ? "silverVIP" : "silverBase"].AsInteger() + prize.award;
    purse.Add("Experience", experience);
    purse.Add("Silver", silver);
    NoteIncomeForVideo(call, experience, silver);
    purse.Add("Gold", battle.Count("gold") - battle.Count("spentGold"));
    purse.AddFuel(double(battle.Count("fuel")));
    for (const auto& [id, count] : battle.tally["usedConsumables"].Members())
        purse.AddConsumable(std::stoll(id), -count.AsInteger());
}

/// Nobody can pay for so much time that a battle lasts for an hour.
bool IsUnderWay(const World& world, const Battle& battle) {
    constexpr double LONGEST_BATTLE = 3600;
    return SecondsSinceStart(world, battle) < LONGEST_BATTLE &&
           world.roomStays.IsIn(battle.tally["room"].StringOr(""), battle.playerId);
}

void CountBattle(Call& call, std::int64_t unitId) {
    if (call.Player().profile["Rozar"].Has(std::to_string(unitId))) {
        Json& unit = OwnedUnit(call, unitId);
        unit.Set("battlesCount", unit["battlesCount"].IntegerOr(0) + 1);
    }
    call.TellProfile("Rozar");
}

}  // namespace

bool IsKnownToRooms(const World& world, const Battle& battle) {
    return world.isForFriends && !world.roomStays.IsForgotten(battle.tally["room"].StringOr(""));
}

double SecondsSinceStart(const World& world, const Battle& battle) {
    const std::int64_t seconds = world.calendar.UnixTime() - battle.Count("startedAt");
    return seconds >= 0 ? double(seconds) : world.options["GameData"]["battleDuration"].AsDouble();
}

double SecondsInBattle(const World& world, const Battle& battle) {
    const double seconds = SecondsSinceStart(world, battle);
    const std::int64_t start = battle.Count("startedAt"), now = world.calendar.UnixTime();
    if (!IsKnownToRooms(world, battle) || start > now) return seconds;
    const std::string room = battle.tally["room"].StringOr("");
    return std::min(seconds, world.roomStays.SecondsIn(room, battle.playerId, start, now));
}

bool WasFought(const World& world, const Battle& battle) {
    return !IsKnownToRooms(world, battle) || SecondsInBattle(world, battle) > 0;
}

Json Settle(Call& call, Battle& battle, const Json& endRecord) {
    const std::int64_t namedPlace = endRecord["place"].IntegerOr(NO_PLACE);
    const std::int64_t place = namedPlace >= 1 && namedPlace <= LAST_PLACE_CODE ? namedPlace : NO_PLACE;
    const bool isProper = IsProperEnd(call.world, battle, endRecord);
    const Prize prize = isProper ? PrizeFor(call.world.battleRules, battle, endRecord, place) : Prize{};

    const QuestIncome quest = JudgeQuest(call, battle, IsVipBattle(call, battle));
    battle.Add("gold", quest.gold);
    const Json stats = StatsOf(call, battle, prize, quest);
    Pay(call, battle, stats, prize);
    CountBattle(call, battle.Count("unitId"));
    CountBattleForRewards(call, battle);
    battle.isSettled = true;

    const Json result = Json::Object({{"place", place},
                                      {"isProperBattleEnd", isProper},
                                      {"isEnoughPlayers", endRecord["isEnoughPlayers"].BoolOr(false)},
                                      {"award", Json::Object({{"currency", "silver"}, {"value", prize.award}})}});
    return Json::Object({{"result", result}, {"stats", stats}});
}

void SettleAbandonedBattles(Call& call, std::string_view newBattlesRoom) {
    for (Battle& battle : call.world.battles.OpenOf(call.Player().playerId)) {
        if (battle.tally["room"].StringOr("") != newBattlesRoom && IsUnderWay(call.world, battle)) continue;
        Settle(call, battle, {});
        call.world.battles.Store(battle);
    }
}

}  // namespace backend
