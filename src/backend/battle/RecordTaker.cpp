#include "backend/battle/RecordTaker.h"

#include <algorithm>
#include <map>

#include "backend/battle/Settlement.h"
#include "engine/core/Log.h"

namespace backend {

using namespace engine;

namespace {

constexpr double LARGEST_FIGURE = 1e9;
constexpr std::int64_t MOST_DOUBLINGS = 24;
constexpr double USUAL_BATTLE_SECONDS = 300;
// Clients round their amounts to these steps.
constexpr double REPORTED_EXPERIENCE_STEP = 5, SILVER_STEP = 20, LEAST_SILVER = 50;

/// The figure of the result that counts the pick-ups of each kind which bring no income.
const std::map<std::string, const char*> COUNTED_ITEMS = {
    {"Fuel", "fuel"},    {"Boost", "speedBoosters"}, {"Reload", "reloadBoosters"}, {"Attack", "attackBoosters"},
    {"Health", "heals"}, {"Landmine", "mines"},      {"MissileShell", "missiles"}};

/// A client counts what these do apart from the damage that its player's weapon deals.
constexpr const char* DAMAGE_BY_ITEMS[] = {"givenDamageGrenade", "givenDamageLandmine", "givenDamageTurret",
                                           "givenDamageTurretDrone", "givenDamageExplosiveDrone"};

bool IsWithin(const Json& amount, double most) {
    return amount.IsInteger() && amount.AsInteger() >= 0 && amount.AsDouble() <= most;
}

}  // namespace

RecordTaker::RecordTaker(Call& call, Battle& battle)
    : _call(call),
      _battle(battle),
      _options(call.world.options),
      _rules(call.world.battleRules),
      _room(battle.tally["room"].StringOr("")) {
    if (battle.tally.Has(HIGHEST_GROUP)) _highestGroup = battle.Count(HIGHEST_GROUP);
    _hasMetPlayers = !IsKnownToRooms(call.world, battle) || call.world.roomStays.HasMetOthers(_room, battle.playerId);
    if (_room.empty()) _room = fmt::format("battle-{}", battle.id);  // such as a room of the player's own, offline
}

void RecordTaker::Take(const Json& record) {
    const std::int64_t id = record["eventId"].IntegerOr(-1);
    const bool hasId = id >= 0 && double(id) < LARGEST_FIGURE;
    if (hasId && id < _battle.Count("nextEventId")) return;
    if (hasId) {
        _battle.tally.Set("nextEventId", id + 1);
        TakeStatistics(record["stats"]);
    }
    const std::string path = record["path"].StringOr("");
    if (hasId && TakeByPath(path, record)) return;
    const std::int64_t dropped = _battle.Count("dropped");
    _battle.tally.Set("dropped", dropped + 1);
    if (dropped > 0) return;  // a forger would fill the log
    LogWarning("Battle {}: dropped the record {} of {:?}, and each further one in silence", _battle.id, id,
               path.substr(0, 40));
}

bool RecordTaker::TakeByPath(const std::string& path, const Json& record) {
    if (path == "/battle/kill") return TakeKill(record);
    if (path == "/battle/assistKill") return TakeAssist(record);
    if (path == "/battle/death") return TakeDeath(record);
    if (path == "/battle/takeItem") return TakeItem(record);
    if (path == "/battle/useConsumable") return TakeConsumable(record);
    if (path == "/battle/buyBonus") return TakePurchase("boughtBonuses", _rules["firstBonusPrice"].AsInteger());
    if (path == "/battle/buyProlongation") return TakeProlongation();
    if (path == "/battle/buyHastenRespawn") return TakeHastenedRespawn();
    return path == "/battle/begin" || path == "/battle/reload" || path == "/battle/forceRespawn" ||
           path == "/battle/end";
}

// ---- what is earned

bool RecordTaker::TakeKill(const Json& record) {
    if (!HasTimeFor("Kill")) return false;
    const double most = MostExperience(Killer::Player, "expInstantPlayer", "expInstantBot");
    if (!Earn("experience", record["experience"], most)) return false;
    _battle.Add("frags");
    _battle.Add("combatExperience", record["experience"].AsInteger());
    CheckRevenge(record["victimId"].IntegerOr(0));
    _battle.Add("killsInARow");
    _battle.tally.Set("maxKillsInARow", std::max(_battle.Count("maxKillsInARow"), _battle.Count("killsInARow")));
    return true;
}

void RecordTaker::CheckRevenge(std::int64_t victimId) {
    if (victimId == 0 || victimId != _battle.Count("lastOffender")) return;
    _battle.tally.Set("lastOffender", 0);
    _battle.Add("revenges");
}

bool RecordTaker::TakeAssist(const Json& record) {
    if (!HasTimeFor("Assist")) return false;
    const double most = MostExperience(Killer::Player, "expInstantPlayer", "expInstantBot");
    if (!Earn("assistExperience", record["experience"], most)) return false;
    _battle.Add("assistKills");
    // The HUD counts each assist's share by itself, in single precision.
    const auto share = float(_options["GameData"]["percentageExpForAssist"].DoubleOr(0));
    _battle.Add("combatExperience", std::int64_t(share * float(record["experience"].AsInteger())));
    return true;
}

bool RecordTaker::TakeDeath(const Json& record) {
    _battle.tally.Set("lastOffender", record["killerId"].IntegerOr(0));
    _battle.Add("deaths");
    _battle.tally.Set("killsInARow", 0);
    return true;
}

bool RecordTaker::TakeItem(const Json& record) {
    const std::string item = record["item"].StringOr("");
    const Json& amount = record["amount"];
    if (!HasTimeFor(item)) return false;
    if (item == "Experience")
        return Earn("experience", amount, MostExperience(Killer::Anybody, "expDropPlayer", "expDropBot"));
    if (item == "Silver") return Earn("silver", amount, MostSilver());
    if (item == "Gold") return Earn("gold", amount, _rules["limits"]["goldPerPickUp"].AsDouble());
    if (item == "GoldRush") return TakePot(amount);
    const auto figure = COUNTED_ITEMS.find(item);
    if (figure != COUNTED_ITEMS.end()) _battle.Add(figure->second);
    return figure != COUNTED_ITEMS.end();
}

/// Only who was granted the pot can claim it. What it holds is known once its payers have reported, and until then the
/// claim waits.
bool RecordTaker::TakePot(const Json& amount) {
    if (!IsWithin(amount, _rules["limits"]["goldPerPot"].AsDouble())) return false;
    if (IsKnownToRooms(_call.world, _battle) &&
        !_call.world.roomStays.TakePot(_room, _battle.playerId, amount.AsInteger()))
        return false;
    _call.world.pots.Add(_room, {_battle.id, _battle.playerId, amount.AsInteger()});
    PayCoveredPots();
    return true;
}

void RecordTaker::PayCoveredPots() {
    World& world = _call.world;
    for (const Pots::Claim& claim : world.pots.TakeCovered(_room)) {
        if (claim.battleId == _battle.id) {
            _battle.Add("gold", claim.gold);
        } else if (auto open = world.battles.Find(claim.battleId, claim.playerId); open && !open->isSettled) {
            open->Add("gold", claim.gold);
            world.battles.Store(*open);
        } else if (claim.playerId == _battle.playerId) {
            _call.purse.Add("Gold", claim.gold);
        } else if (const auto player = world.accounts.FindById(claim.playerId)) {
            Call payout(world, *player);
            payout.purse.Add("Gold", claim.gold);
            payout.StorePlayer();
        }
    }
}

bool RecordTaker::Earn(const char* figure, const Json& amount, double most) {
    if (!IsWithin(amount, most)) return false;
    _battle.Add(figure, amount.AsInteger());
    return true;
}

/// A record's running totals only fill the results window; they earn nothing.
void RecordTaker::TakeStatistics(const Json& statistics) {
    const auto total = [&](const char* figure) {
        return std::int64_t(std::clamp(statistics[figure].DoubleOr(0), 0.0, LARGEST_FIGURE));
    };
    for (const char* figure : {"odometer", "shoots", "hits", "takenHits", "givenDamage", "takenDamage"})
        if (statistics[figure].IsNumber()) _battle.tally.Set(figure, total(figure));
    if (!statistics["givenDamage"].IsNumber()) return;
    for (const char* byItems : DAMAGE_BY_ITEMS) _battle.Add("givenDamage", total(byItems));
}

// ---- what is spent

bool RecordTaker::TakeConsumable(const Json& record) {
    const Json& consumable = FindById(_options["TanksData"]["consumables"], record["consumableId"]);
    if (consumable.IsNull()) return false;
    Json& used = _battle.tally.Edit("usedConsumables");
    const std::string key = consumable["id"].ToText();
    if (used[key].IntegerOr(0) >= consumable["maxInBattle"].AsInteger()) return false;
    used.Set(key, used[key].IntegerOr(0) + 1);
    _battle.Add("consumablesUsed");
    return true;
}

/// Each purchase of a kind costs twice the one before, whatever price the record names.
bool RecordTaker::TakePurchase(const char* figure, std::int64_t firstPrice) {
    _battle.Add("spentGold", firstPrice << std::min(_battle.Count(figure), MOST_DOUBLINGS));
    _battle.Add(figure);
    return true;
}

/// Only what the player can pay prolongs the battle, and half of it goes into the room's pot.
bool RecordTaker::TakeProlongation() {
    const std::int64_t spentBefore = _battle.Count("spentGold");
    const std::int64_t owned = _call.Player().profile["Gold"].IntegerOr(0) + _battle.Count("gold") - spentBefore;
    TakePurchase("prolongations", _rules["firstProlongationPrice"].AsInteger());
    const std::int64_t price = _battle.Count("spentGold") - spentBefore;
    if (price > owned) return true;
    _battle.Add("secondsPaidFor", _options["GameData"]["prolongTimeAddition"].AsInteger());
    _call.world.pots.PayIn(_room, price / 2);
    PayCoveredPots();
    return true;
}

bool RecordTaker::TakeHastenedRespawn() {
    const Json& rules = _options["GameData"];
    const bool isBeginner =
        rules["isFreeSandboxRespawn"].BoolOr(false) && _call.purse.Level() <= rules["playerSandboxLevel"].IntegerOr(0);
    if (!isBeginner && !_call.purse.IsVip()) _battle.Add("spentGold", rules["hastenPrice"].AsInteger());
    return true;
}

// ---- the limits

/// Counts the item if the battle has lasted long enough for one more. The limit grows with the time, from the row's
/// "atOnce" to its "inBattle" after five minutes.
bool RecordTaker::HasTimeFor(const std::string& item) {
    const Json& row = _rules["gains"][item];
    const double seconds = CountedSeconds();
    if (row.IsNull() || seconds < row["fromSecond"].AsDouble() || !WasFought(_call.world, _battle)) return false;

    const double atOnce = row["atOnce"].AsDouble(), inBattle = row["inBattle"].AsDouble();
    const double share = seconds / USUAL_BATTLE_SECONDS;
    Json& taken = _battle.tally.Edit("taken");
    const std::int64_t count = taken[item].IntegerOr(0) + 1;
    if (double(count) > atOnce + (inBattle - atOnce) * share) return false;
    taken.Set(item, count);
    return true;
}

/// Records can come later, but what they tell has happened in the battle's own time or in what was paid for.
double RecordTaker::CountedSeconds() const {
    const double most = _options["GameData"]["battleDuration"].AsDouble() + double(_battle.Count("secondsPaidFor"));
    return std::min(SecondsInBattle(_call.world, _battle), most);
}

double RecordTaker::MostExperience(Killer killer, const char* playerDivider, const char* botDivider) const {
    return LargestShareOfArmor(killer, playerDivider, botDivider) + REPORTED_EXPERIENCE_STEP;
}

double RecordTaker::MostSilver() const {
    const double luck = _options["BonusesData"]["silverRandCoeffMax"].DoubleOr(1);
    const double share = LargestShareOfArmor(Killer::Anybody, "silverPlayer", "silverBot");
    return std::max(share * luck + SILVER_STEP, LEAST_SILVER);
}

/// Clients compute an amount as the victim's armor over a divider. This is the largest that any unit in the room
/// brings.
double RecordTaker::LargestShareOfArmor(Killer killer, const char* playerDivider, const char* botDivider) const {
    double largest = 0;
    for (const Json& unit : _options["TanksData"]["tanks"].Items()) {
        const std::int64_t group = unit["tankGroup"].IntegerOr(0);
        if (_highestGroup && group > *_highestGroup) continue;
        const Json::List& upgrades = unit["armorUpgrades"].Items();
        const double gain = upgrades.empty() ? 0 : upgrades.back()["primaryGain"].DoubleOr(0);
        const double armor = unit["baseArmor"].DoubleOr(0) + gain;
        largest = std::max(largest, armor / LeastDivider(killer, group, playerDivider, botDivider));
    }
    return largest * _rules["limits"]["armorFactorOfGear"].AsDouble();
}

/// The divider depends on how far the victim's group is above the killer's. Clients take 1 for a missing one.
double RecordTaker::LeastDivider(Killer killer, std::int64_t victimGroup, const char* playerDivider,
                                 const char* botDivider) const {
    const std::int64_t lowestKiller = killer == Killer::Player ? _battle.Count("unitGroup") : 1;
    const std::int64_t highestKiller = killer == Killer::Player ? lowestKiller : _highestGroup.value_or(0);
    std::optional<double> least;
    for (const Json& row : _options["BonusesData"]["amountDividers"].Items()) {
        const std::int64_t killerGroup = victimGroup - row["tankGroupDelta"].IntegerOr(0);
        if (_highestGroup && (killerGroup < lowestKiller || killerGroup > highestKiller)) continue;
        double divider = row[botDivider].DoubleOr(1);
        if (_hasMetPlayers) divider = std::min(divider, row[playerDivider].DoubleOr(1));
        least = std::min(least.value_or(divider), divider);
    }
    return std::max(least.value_or(1), 1.0);
}

}  // namespace backend
