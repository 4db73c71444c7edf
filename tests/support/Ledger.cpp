/*
 * Checks that accounts change only by what the rules allow. Open lays triggers in the database
 * that copy profile changes, settled battles, payments and answered requests into a table of their
 * own. Audit reads that table in order and gathers the rows of each player until a profile change
 * closes the group. An Auditor then works out from both profiles and the options what gold,
 * silver, experience and consumables should have come and gone, and describes any difference.
 * Where the exact sum cannot be known, it allows a range or accepts what it finds.
 */
#include "support/Ledger.h"

#include <fmt/format.h>

#include <cmath>
#include <map>
#include <set>

#include "backend/Call.h"
#include "backend/CrewRecords.h"
#include "backend/UnitRecords.h"
#include "engine/text/Strings.h"
#include "game/common/prices/CrewPrices.h"
#include "game/common/prices/PriceMultiplier.h"
#include "game/common/prices/ShopPrices.h"

using backend::FindById;
using engine::Json;

namespace {

/// What one transaction has done to an account.
struct Change {
    // The whole profile on either side of the change.
    Json before, after;
    std::vector<std::pair<Json, Json>> battles;  // the tally and the result of those that it has settled
    std::vector<std::string> products;           // what it has delivered for the store
};

/// Works out what the change should have cost and brought.
class Auditor {
public:
    // Keeps references to the change and the options, so both must outlive the auditor.
    Auditor(backend::World& world, const Change& change)
        : _options(world.options), _change(change), _before(change.before), _after(change.after) {}

    /// Empty if all is in order.
    std::string Judge() {
        // The order matters. Gifts set the flags that excuse unpaid gear, units and pieces, and
        // purchases read them. The price of a crew is also guessed from the money that earlier
        // steps have left unexplained.
        CountEarnings();
        CountGifts();
        CountPurchases();
        const std::int64_t gold = Difference("Gold"), silver = Difference("Silver");
        // Haste and fuel may have cost anything up to the allowance. With 100 expected and 60
        // allowed, a gain of 40 to 100 passes. Silver has no such allowance and must match
        // exactly.
        const bool isGoldRight = (gold <= _gold && gold >= _gold - _mostExtraGold) || IsOverdrawn("Gold", _gold);
        if (Difference("Experience") != _experience) Fault(fmt::format("experience should be {:+}", _experience));
        if (isGoldRight && silver == _silver && _faults.empty()) return {};
        return fmt::format("gold {:+} (should be {:+}), silver {:+} (should be {:+}){}; changed: {}", gold, _gold,
                           silver, _silver, _faults, ChangedMembers());
    }

private:
    std::int64_t Difference(const char* member) const {
        return _after[member].IntegerOr(0) - _before[member].IntegerOr(0);
    }
    bool Turns(const char* flag, bool to) const {
        // A missing flag counts as not yet turned, on either side. So one that first appears with
        // the wanted value has turned, and one that is absent afterwards has not.
        return _before[flag].BoolOr(!to) != to && _after[flag].BoolOr(!to) == to;
    }
    /// A battle may cost more than the player has; the rest is forgiven.
    bool IsOverdrawn(const char* member, std::int64_t expected) const {
        // With 5 before and -8 expected, the player would stand at -3, so a balance of exactly 0
        // is accepted. This holds only when a battle was settled in the change.
        return !_change.battles.empty() && _after[member] == 0 && _before[member].AsInteger() + expected < 0;
    }
    void Add(const Json& price, std::int64_t times = 1) {
        // Whatever is not gold counts as silver, and a price without a value counts as nothing.
        // Purchases pass a negative number of times.
        const bool isGold = engine::EqualsIgnoringCase(price["currency"].StringOr(""), "Gold");
        (isGold ? _gold : _silver) += price["value"].IntegerOr(0) * times;
    }
    void Fault(const std::string& what) { _faults += "; " + what; }
    std::string ChangedMembers() const {
        std::string names;
        // Goes through the later profile only, so a member that was dropped is not listed. Each
        // value is cut to 300 characters.
        for (const auto& [name, value] : _after.Members())
            if (value != _before[name])
                names += fmt::format(" {}: {:.300} -> {:.300}", name, _before[name].ToText(), value.ToText());
        return names;
    }

    // ---- what comes in

    void CountEarnings() {
        const bool isVip = _after["IsPlayerVip"].BoolOr(false);
        for (const auto& [tally, result] : _change.battles) {
            // With no result to compare with, the experience found is taken as right.
            if (result.IsNull())
                _experience += Difference("Experience");  // it was left, and nobody was told its result
            else _experience += result["stats"][isVip ? "experienceVIP" : "experienceBase"].AsInteger();
            _gold += tally["gold"].IntegerOr(0) - tally["spentGold"].IntegerOr(0);
            _silver += result.IsNull() ? SilverOfLeftBattle(tally, isVip)
                                       : result["stats"][isVip ? "silverVIP" : "silverBase"].AsInteger() +
                                             result["result"]["award"]["value"].AsInteger();
            // Pieces used in battle are held as a negative count until CountConsumables sets them
            // against the stock.
            for (const auto& [id, count] : tally["usedConsumables"].Members()) _pieces[id] -= count.AsInteger();
        }
        const Json& rules = _options["GameData"];
        // The level is raised between the test and the body, so the body sees the levels newly
        // reached: from 3 to 5 it pays for 4 and 5. Gold is rounded up for each level by itself:
        // at a coefficient of .5, level 5 brings 3.
        for (std::int64_t level = _before["LastLevelUpAward"].AsInteger();
             level++ < _after["LastLevelUpAward"].AsInteger();) {
            _gold += std::int64_t(std::ceil(rules["levelUpAwardCoeffGold"].AsDouble() * double(level)));
            _silver += level * rules["levelUpAwardCoeffSilver"].AsInteger();
        }
        if (_after["GoldKit"]["sharesLeft"].IntegerOr(0) < _before["GoldKit"]["sharesLeft"].IntegerOr(0))
            _gold += _before["GoldKitAwardVal"].AsInteger();
        CountTasks(isVip);
        CountPrizes();
        CountVideos();
        if (Turns("IsSocialActivated", true)) Add(rules["socialActivationReward"]);
        // Looks for the word anywhere in the record, so the bonus is counted once, when the first
        // such entry appears.
        if (_after["SocialActivity"].ToText().contains("joined") &&
            !_before["SocialActivity"].ToText().contains("joined"))
            Add(rules["bonusForSocialActivity"]["price"]);
        for (const auto& [game, offer] : _after["NovaruOffers"].Members())
            if (offer["status"] == "Installed" && _before["NovaruOffers"][game]["status"] != "Installed")
                Add(_options["NovaruOffer"]["games"][game]["price"]);
        // Declining the rating sets the same flag.
        if (Turns("IsGameRated", true) && Difference("Silver") != 0) Add(rules["rateGame"]["price"]);
    }

    /// Nobody has been told its result.
    std::int64_t SilverOfLeftBattle(const Json& tally, bool isVip) const {
        const double rate = isVip ? _options["ProfileInfo"]["vipSilverRate"].AsDouble() : 1;
        // The rate is applied to the battle's silver only, and the fraction is dropped. Quests
        // that this change completed are added after it at their own VIP or plain reward.
        auto silver = std::int64_t(tally["silver"].DoubleOr(0) * rate);
        for (const Json& entry : _before["Quests"].Items())
            if (!entry["isComplete"].AsBool() && FindById(_after["Quests"], entry["id"])["isComplete"].BoolOr(false))
                silver += entry["quest"][isVip ? "rewardVip" : "reward"]["value"].AsInteger();
        return silver;
    }

    /// A video pays a battle's income again, or a share of the day's reward.
    void CountVideos() {
        const Json& income = _after["RewardState"]["lastIncome"];
        // The income is counted only when the mark is new; if it was there before, an earlier
        // change has been paid for it.
        if (income["isPaidAgain"].BoolOr(false) && !_before["RewardState"]["lastIncome"].Has("isPaidAgain")) {
            _silver += income["Silver"].AsInteger();
            _experience += income["Experience"].AsInteger();
        }
        // The offer must go from open to closed within the same day. If the day has moved on, the
        // closed offer is not taken as a video watched.
        const Json &before = _before["DailyBattleBonus"], &after = _after["DailyBattleBonus"];
        if (before["isAdsAvailable"].BoolOr(false) && !after["isAdsAvailable"].BoolOr(true) &&
            before["day"] == after["day"])
            TakeGift(FindById(_options["DailyBattleBonus"]["days"], before["day"], "day"), "adsMoney", "adsAmount");
    }

    void CountPrizes() {
        for (const auto& [area, prizes] : _after["weeklyAwards"].Members())
            for (std::size_t i = _before["weeklyAwards"][area].Size(); i < prizes.Size(); ++i) Add(prizes[i]["price"]);
    }

    void CountTasks(bool isVip) {
        const Json &before = _before["DailyTasks"], &after = _after["DailyTasks"];
        // A new expiry time means a new day, and a new reward count means that the tasks were
        // replaced on the same day. In both cases the old slots can no longer be compared with the
        // new ones.
        const bool isNewDay = before["expirationTime"] != after["expirationTime"];
        const bool isNewSet = isNewDay || before["rewardCount"] != after["rewardCount"];
        for (const Json& task : before["tasks"].Items()) {
            const Json& now = isNewSet ? Json() : FindById(after["tasks"], task["slotIndex"], "slotIndex");
            const bool isDone = task["progress"].AsInteger() >= task["amount"].AsInteger();
            // On a new day, finished tasks whose reward was not collected are expected to be paid.
            // On the same day a task counts when its received flag is newly set.
            const bool isPaid = isNewDay ? isDone : now["isRewardReceived"].BoolOr(false);
            if (isPaid && !task["isRewardReceived"].BoolOr(false)) Add(task["reward"][isVip ? "vip" : "base"]);
        }
        const auto isDone = [](const Json& task) { return task["progress"].AsInteger() >= task["amount"].AsInteger(); };
        // A new day pays for the old set if it was finished and not yet rewarded. The size is
        // tested because all_of is true of an empty list. On the same day the rising reward count
        // shows the payment.
        const bool isSetPaid = isNewDay ? before["tasks"].Size() > 0 && !before["isRewardReceived"].BoolOr(false) &&
                                              std::ranges::all_of(before["tasks"].Items(), isDone)
                                        : after["rewardCount"].IntegerOr(0) > before["rewardCount"].IntegerOr(0);
        if (isSetPaid) Add(_options["DailyTasks"]["Reward"]);
    }

    // ---- what is given

    void CountGifts() {
        // A prize that was waiting and is now gone or replaced has been handed out. One that is
        // newly won waits for a later change.
        if (const Json& prize = _before["WheelOfFortune"]["prize"];
            !prize.IsNull() && _after["WheelOfFortune"]["prize"] != prize)
            TakeGift(prize, "money", "amount");
        if (_after["WheelOfFortune"]["attempts"].IntegerOr(0) < _before["WheelOfFortune"]["attempts"].IntegerOr(0) &&
            _after["WheelOfFortune"]["prize"].IsNull())
            Fault("an attempt at the wheel brought no prize");
        const Json& calendar = _before["DailyBattleBonus"];
        // The gift is that of the day before the change, as the calendar may have moved on since.
        // A missing flag afterwards counts as still available.
        if (calendar["isAvailable"].BoolOr(false) && !_after["DailyBattleBonus"]["isAvailable"].BoolOr(true)) {
            const bool isVip = _after["IsPlayerVip"].BoolOr(false);
            TakeGift(FindById(_options["DailyBattleBonus"]["days"], calendar["day"], "day"),
                     isVip ? "vipMoney" : "money", isVip ? "vipAmount" : "amount");
        }
        // What the news gave is not worked out; the flag lets CountConsumables accept a surplus.
        if (_after["NewsState"]["read"] != _before["NewsState"]["read"]) _hasFreePieces = true;
        for (const std::string& product : _change.products) TakeProduct(product);
    }

    // The two names choose which variant of the gift applies, such as the plain, the VIP or the
    // video one. Whatever is neither money nor a consumable is treated as gear.
    void TakeGift(const Json& gift, const char* money, const char* amount) {
        if (gift["type"] == "money") return Add(gift[money]);
        if (gift["type"] == "consumable")
            _pieces[gift["consumable"]["id"].ToText()] += gift["consumable"][amount].AsInteger();
        else TakeFreeGear();
    }
    /// What he has no use for is paid out in silver.
    void TakeFreeGear() {
        _hasFreeGear = true;
        // Unchanged units mean that the gear was not added to them. The sum paid instead is not
        // known here, so the difference found is accepted.
        if (_after["Rozar"] == _before["Rozar"]) _silver += Difference("Silver");
    }
    void TakeProduct(const std::string& id) {
        const Json& product = FindById(_options["DonateCatalog"], id);
        if (product["type"] == "Vip") return;
        if (product["type"] == "Gold" || product["type"] == "Silver") {
            // An offer only adds to the lot.
            const char* member = product["type"] == "Gold" ? "Gold" : "Silver";
            // The price's value is the size of the lot. For a lot of 500, a gain of 600 passes and
            // is credited in full, while 400 is reported.
            if (Difference(member) < product["price"]["value"].AsInteger()) Fault("a lot was not delivered");
            return void((product["type"] == "Gold" ? _gold : _silver) += Difference(member));
        }
        // The contents of a kit are not looked up: the money found is accepted, and new units and
        // gear are not charged for.
        _hasFreeGear = _hasFreeUnit = true;  // a kit
        _gold += Difference("Gold");
        _silver += Difference("Silver");
    }

    // ---- what is bought

    void CountPurchases() {
        for (const auto& [id, unit] : _before["Rozar"].Members())
            if (!_after["Rozar"].Has(id)) Fault("the soldier " + id + " is gone");
        for (const auto& [id, unit] : _after["Rozar"].Members()) {
            const Json& before = _before["Rozar"][id];
            // A unit with no earlier record is new, and is charged for unless a kit may have
            // brought it.
            if (before.IsNull() && !_hasFreeUnit) Add(ShopPrices::OfUnit(Catalogue(), unit["tankId"].AsInteger()), -1);
            CountModules(before, unit);
            CountRents(before, unit, backend::PATTERNS, "patterns");
            CountRents(before, unit, backend::WEAPONS, "decals");
        }
        CountCrews();
        CountConsumables();
        // The first choice of a name is free; only a change after that costs.
        if (_after["NickName"] != _before["NickName"] && _before["NickEntered"].BoolOr(false))
            Add(_options["GameData"]["changeNickPrice"], -1);
        // A full tank may have been filled for gold. Nothing tells whether it was, so this only
        // widens the range that Judge accepts.
        if (_after["Fuel"].AsDouble() >= _after["MaxFuel"].AsDouble()) _mostExtraGold += 3 * Multiplier();
    }
    const Json& Catalogue() const { return _options["TanksData"]; }
    std::int64_t Multiplier() const {
        std::int64_t multiplier = 1;
        for (const Json& group : _options["GameData"]["PricesMultipliers"]["groups"].Items())
            if (group["minExperience"].AsInteger() <= _before["Experience"].AsInteger())
                multiplier = group["multiplier"].AsInteger();
        return multiplier;
    }

    void CountModules(const Json& before, const Json& unit) {
        const std::string old = before["awaitedModule"].StringOr("None"), awaited = unit["awaitedModule"].AsString();
        // The same module may be ordered again as soon as it has arrived.
        const bool isOrdered =
            awaited != "None" && (awaited != old || before["moduleReadyTime"] != unit["moduleReadyTime"]);
        // An order can only follow once the old module has arrived, so a new order proves the
        // delivery too. If the same module is awaited with another ready time, it must have risen
        // by one level and the next one is paid for.
        const bool isDelivered = old != "None" && (isOrdered || awaited != old);
        if (isDelivered) _mostExtraGold += 60;  // for haste
        for (const auto& [name, level] : unit["moduleLevels"].Members())
            if (level.AsInteger() - before["moduleLevels"][name].IntegerOr(0) != (isDelivered && name == old ? 1 : 0))
                Fault("a level of " + name);
        if (!isOrdered) return;
        const Json& info = Catalogue()["modules"][0uz][engine::ToLowerAscii(awaited) + "Info"];
        // This is the level after any delivery, and it is also the index of the next level's
        // price: at level 2 the third price applies. The product loses its fraction, so 101 at a
        // ratio of .5 costs 50.
        const std::int64_t level = unit["moduleLevels"][awaited].AsInteger();
        _silver -= std::int64_t(info["prices"][std::size_t(level)].AsDouble() * info["priceRatio"].AsDouble());
    }

    void CountRents(const Json& before, const Json& unit, const backend::RentedKind& kind, const char* list) {
        for (const Json& item : unit[kind.owned].Items()) {
            // Only a later end shows a new or prolonged rent. An item that was not there before
            // counts from zero.
            if (item["deathTime"].AsDouble() <= FindById(before[kind.owned], item["id"])["deathTime"].DoubleOr(0))
                continue;
            if (_hasFreeGear) continue;
            // The price depends on the group of the unit that wears the item.
            const std::int64_t group = FindById(Catalogue()["tanks"], unit["tankId"])["tankGroup"].AsInteger();
            Add(ShopPrices::OfBodykit(FindById(Catalogue()[list], item["id"]), group), -1);
        }
    }

    Json PriceForUnit(const Json& crew, std::int64_t unitId) const {
        // The price list numbers its groups from 0, one below GroupOfUnit: group 3 is found as 2.
        return PriceIn(crew["pricesToGroups"], "group", CrewPrices::GroupOfUnit(Catalogue(), unitId) - 1);
    }
    /// The price goes by the unit that the order named. The record of a crew that serves them all does not tell which.
    Json PriceOfHiring(const Json& crew, const Json& record) const {
        if (record.Has("tankId")) return PriceForUnit(crew, record["tankId"].AsInteger());
        for (const auto& [id, unit] : _after["Rozar"].Members()) {
            const Json price = PriceForUnit(crew, unit["tankId"].AsInteger());
            const bool isGold = engine::EqualsIgnoringCase(price["currency"].StringOr(""), "Gold");
            // The money still unexplained shows the price. With 100 gold expected so far and 70
            // found, 30 was paid, and the first owned unit whose price is 30 settles it.
            // Consumables are counted later, so their cost is still part of this sum.
            const std::int64_t paid = isGold ? _gold - Difference("Gold") : _silver - Difference("Silver");
            if (price["value"] == paid) return price;
        }
        // If no price fits, the current unit is assumed.
        return PriceForUnit(crew, _after["CurrentTank"].AsInteger());
    }

    void CountCrews() {
        const std::int64_t unit = _after["CurrentTank"].AsInteger();
        for (const Json& record : _after["Crews"].Items()) {
            const Json& crew = FindById(Catalogue()["crews"]["info"], record["crewId"]);
            // A record that names no unit is looked up for the current one.
            const Json before = backend::FindCrewRecord(_before, crew, record["tankId"].IntegerOr(unit));
            if ((before.IsNull() || record["deathTime"].AsDouble() > before["deathTime"].AsDouble()) && !_hasFreeGear)
                Add(PriceOfHiring(crew, record), -1);
            // Training that has ended may have been hurried for up to 40 gold.
            if (before["levelUpTime"].DoubleOr(0) > 0 && record["levelUpTime"].DoubleOr(0) == 0) _mostExtraGold += 40;
            // Only training that began in this change is charged for, at the price of the level it
            // leads to.
            if (record["levelUpTime"].DoubleOr(0) <= 0 || before["levelUpTime"].DoubleOr(0) > 0) continue;
            const Json price = PriceIn(crew["upgradesPrices"], "level", record["awaitedLevel"].AsInteger());
            Add(Json::Object(
                    {{"currency", price["currency"]},
                     {"value", std::int64_t(price["value"].AsDouble() * crew["upgradePriceRatio"].AsDouble())}}),
                -1);
        }
    }
    static Json PriceIn(const Json& list, const char* key, std::int64_t value) {
        return FindById(list, value, key)["price"];
    }

    void CountConsumables() {
        for (const auto& [id, stock] : _after["Consumables"].Members()) {
            const std::int64_t before = _before["Consumables"][id]["count"].IntegerOr(0);
            // Stock cannot fall below zero, whatever was used. With 5 before, 2 used and 13 now,
            // 10 were bought, which at 5 to a pack makes 2 packs.
            const std::int64_t bought = stock["count"].AsInteger() - std::max<std::int64_t>(before + _pieces[id], 0);
            // Free pieces excuse a surplus but not a shortage.
            if (bought == 0 || (bought > 0 && _hasFreePieces)) continue;
            const Json& consumable = FindById(Catalogue()["consumables"], stock["id"]);
            const std::int64_t packs = bought / consumable["countToBuy"].AsInteger();
            // A shortage or a broken pack cannot come from a purchase.
            if (bought < 0 || packs * consumable["countToBuy"].AsInteger() != bought)
                Fault(fmt::format("{} of {}", bought, id));
            else Add(consumable["price"], -packs * Multiplier());
        }
    }

    const Json& _options;
    const Change& _change;
    const Json &_before, &_after;
    std::int64_t _gold = 0, _silver = 0, _experience = 0;
    std::int64_t _mostExtraGold = 0;  // what may have been paid for haste or fuel, at most
    // Pieces given less pieces used, by the consumable's id as text.
    std::map<std::string, std::int64_t> _pieces;
    bool _hasFreeGear = false, _hasFreeUnit = false, _hasFreePieces = false;
    // Each entry starts with its own separator, so the text can follow the sums directly in the
    // report.
    std::string _faults;
};

}  // namespace

// The Auditor charges catalogue prices and knows nothing of discounts, so the lists of offers are
// emptied.
Json Ledger::Rules() {
    return Json::Parse(R"({"options": {"DiscountOfferItems": {"TankOffers": [], "PatternOffers": [], "DecalOffers": [],
                                                              "CrewOffers": [], "DecorationOffers": []}}})");
}

void Ledger::Open(backend::World& world) {
    // The triggers run inside the transaction that sets them off, so a write that is rolled back
    // leaves no entry. Profiles are noted only when their text differs, and battles only when they
    // become settled. Each statement may be run again on the same database.
    constexpr backend::Sql STATEMENTS[] = {
        R"(CREATE TABLE IF NOT EXISTS ledger (
           id INTEGER PRIMARY KEY, kind TEXT, player INTEGER, first TEXT, second TEXT))",
        R"(CREATE TRIGGER IF NOT EXISTS ledgerOfAccounts AFTER UPDATE OF profile ON accounts
           WHEN old.profile <> new.profile BEGIN
           INSERT INTO ledger (kind, player, first, second) VALUES ('account', new.id, old.profile, new.profile); END)",
        R"(CREATE TRIGGER IF NOT EXISTS ledgerOfBattles AFTER UPDATE ON battles
           WHEN new.isSettled AND NOT old.isSettled BEGIN
           INSERT INTO ledger (kind, player, first, second) VALUES ('battle', new.player, new.tally, new.result); END)",
        R"(CREATE TRIGGER IF NOT EXISTS ledgerOfPayments AFTER INSERT ON payments BEGIN
           INSERT INTO ledger (kind, player, first, second) VALUES ('payment', new.player, new.product, ''); END)",
        R"(CREATE TRIGGER IF NOT EXISTS ledgerOfRequests AFTER INSERT ON answers BEGIN
           INSERT INTO ledger (kind, player, first, second) VALUES ('request', new.player, new.request, ''); END)"};
    for (const backend::Sql statement : STATEMENTS) world.database.Run(statement);
}

std::vector<std::string> Ledger::Audit(backend::World& world) {
    std::vector<std::string> faults;
    std::map<std::int64_t, Change> changes;  // of each player
    std::set<std::string> requests;
    // The order of ids is the order of the writes. A battle or payment must therefore stand before
    // the profile change that pays for it, or it is counted towards the player's next one.
    for (const backend::Row& row : world.database.Run("SELECT kind, player, first, second FROM ledger ORDER BY id")) {
        Change& change = changes[row.Number(1)];
        if (row.Text(0) == "battle") change.battles.emplace_back(Json::Parse(row.Text(2)), Json::Parse(row.Text(3)));
        // The set covers all players, so a request's text must be unique among them, within one
        // audit.
        if (row.Text(0) == "request" && !requests.insert(row.Text(2)).second)
            faults.emplace_back("a request was carried out twice");
        if (row.Text(0) == "payment") change.products.push_back(row.Text(2));
        if (row.Text(0) != "account") continue;
        change.before = Json::Parse(row.Text(2));
        change.after = Json::Parse(row.Text(3));
        if (std::string fault = Auditor(world, change).Judge(); !fault.empty()) faults.push_back(std::move(fault));
        // The next profile change of this player starts with no battles or products.
        change = {};
    }
    // Emptied so that the next audit judges only what happens after this one.
    world.database.Run("DELETE FROM ledger");
    return faults;
}
