// How far a new player gets without the store: battles that were really fought are repeated against the game server
// by an account that plays ten a day and spends what it earns.
#include "Aim.h"
#include "backend/BareClient.h"
#include "backend/LocalServer.h"
#include "backend/UnitRecords.h"
#include "game/state/profile/LevelCurve.h"
#include "support/Game.h"

using backend::FindById;
using engine::Json;

namespace {

// Four groups with three battles each make the 12 fights on which all careers draw.
constexpr int GROUPS = 4, BATTLES_IN_A_GROUP = 3;
constexpr int BATTLES_A_DAY = 10, LAST_LEVEL = 30;
constexpr std::int64_t SECONDS_IN_THE_HANGAR = 20;
// The order matters: of modules with equal levels BuyModule takes the first one named here.
constexpr const char* MODULES[] = {"Armor", "Cannon", "Reloader", "Engine", "Tracks"};

// ---- the battles

/// What the client has reported of a battle.
struct Fought {
    // In the order of their event ids, so that a record's index is its id.
    std::vector<std::string> records;
    std::int64_t seconds = 0;
};

/// The first soldier of each group, and the level at which he is for sale.
struct Fighter {
    int unitId, level;
};
// Ordered by group, so the index is the group's number less one. ProfileOf and GoldPrices both
// rely on the levels.
constexpr Fighter FIGHTERS[GROUPS] = {{1, 1}, {4, 6}, {7, 13}, {10, 22}};

/// A player with the tutorials behind him and this soldier.
Json ProfileOf(const Game& game, const Fighter& fighter) {
    const std::string id = std::to_string(fighter.unitId);
    // Soldier 1 of the standard profile serves as the pattern, and his id is replaced by the
    // fighter's.
    Json unit = game.resources.ReadJson("server/profile.json")["Rozar"]["1"];
    unit.Set("tankId", fighter.unitId);
    Json profile = game.resources.ReadJson("server/trained.json")["server"]["newProfile"];
    // One point above the threshold, so that the level is surely reached.
    profile.Set("Experience", LevelCurve::ExperienceForLevel(fighter.level) + 1);
    // Marks the awards up to this level as received, so none is due when the game starts.
    profile.Set("LastLevelUpAward", fighter.level);
    profile.Set("CurrentTank", fighter.unitId);
    // He owns this soldier alone, so the key here and CurrentTank have to name the same id.
    profile.Set("Rozar", Json::Object({{id, unit}}));
    return profile;
}

/// The client goes into a deathmatch, and a bot's brain steers its soldier.
Fought Fight(const Fighter& fighter, int seed) {
    Game game;
    // Each fight has its own seed, so the three battles of a group are not repetitions of one
    // another.
    game.random.Seed(seed);
    game.server.Configure(Json::Object({{"newProfile", ProfileOf(game, fighter)},
                                        {"rewards", Json::Object({{"isQuiet", true}})},
                                        {"news", Json::Object({{"isQuiet", true}})},
                                        {"sale", Json::Object({{"flash", false}})}}));
    // Otherwise the first battle begins without the choice of a map.
    game.settings.LayOver(Json::Parse(R"({"preferences": {"DidFirstBattlePlayed": true}})"));
    game.Take(
        "--auto-play --until menu --click btnToBattle --click btnDeathmatch --click scnb_Marrowgate_1 "
        "--click btnToBattle --until battle");
    // Taken once the battle is reached, so the way through the menu is not part of its length. The
    // 5 s waited after the score are.
    const double start = engine::Time().scaled;
    game.Take("--until score --wait 5");

    Fought fought{.seconds = std::int64_t(engine::Time().scaled - start)};
    // Takes a record only if its id is the next one expected. When a report is sent again, ids 0,
    // 1, 1, 2 still give three records.
    for (const backend::ReceivedRequest& request : game.server.Received("/battle/events"))
        for (const auto& [name, record] : request.Form().Fields())
            if (name == "events[]" && Json::Parse(record)["eventId"] == std::int64_t(fought.records.size()))
                fought.records.push_back(record);
    // A gap in the ids stops the collecting, so the closing record would be missing. The check
    // turns that into an error before a career is built on half a battle.
    if (fought.records.empty() || !fought.records.back().contains("/battle/end"))
        throw std::runtime_error("the battle's records are incomplete");
    return fought;
}

/// By the group of the soldier, from 0 on. They are fought once, before any career begins.
const std::vector<std::vector<Fought>>& AllBattles() {
    // A local static is filled at the first call, and later calls return the same battles.
    static const std::vector<std::vector<Fought>> battles = [] {
        std::vector<std::vector<Fought>> all(GROUPS);
        // The groups take turns: battles 0, 4 and 8 go to group 0 and have the seeds 1, 5 and 9.
        for (int battle = 0; battle < GROUPS * BATTLES_IN_A_GROUP; ++battle)
            all[battle % GROUPS].push_back(Fight(FIGHTERS[battle % GROUPS], battle + 1));
        return all;
    }();
    return battles;
}

// ---- the player

class Career : public Stage {
public:
    Career() {
        Json settings = resources.ReadJson("server/trained.json")["server"];
        // A lone player would win every prize of the weekly tournament.
        settings.Set("options", Json::Parse(R"({"TournamentAwards":{"world":[],"clans":[]}})"));
        // The order is fixed: the server is configured before the log-in creates the account, and
        // BeginDay needs the id from that log-in to look up the profile.
        _server.Configure(settings);
        _id = _caller.LogIn()["playerId"].AsInteger();
        _server.Visit([this](backend::World& world) { options = world.options; });
        BeginDay();
    }

    const Json& Units() const { return options["TanksData"]["tanks"]; }
    std::int64_t Gold() const { return profile["Gold"].AsInteger(); }
    // Adds what went into soldiers back to what he holds, so a purchase does not look like a loss:
    // 300 in hand and 500 spent are 800.
    std::int64_t GoldEarned() const { return Gold() + _spentGold; }
    int Level() const { return std::max(1, LevelCurve::LevelForExperience(int(profile["Experience"].AsInteger()))); }

    /// He plays at the same time of every day.
    void BeginDay() {
        // The first day begins now. Later ones begin exactly a day after the start of the one
        // before, however long he played in between.
        _dayStart = _dayStart == engine::Date{} ? engine::Now() : _dayStart + std::chrono::days(1);
        engine::SetNow(_dayStart);
        _caller.LogIn();
        _caller.Save("{}", 1, 0);
        Ask("/player/getDailyBattleBonus");
        // The profile is fetched again after each turn of the wheel, because the loop ends by the
        // server's count of attempts. A missing count is taken as 0.
        for (Look(); profile["WheelOfFortune"]["attempts"].IntegerOr(0) > 0; Look()) {
            Ask("/gamble/wheel/roll");
            Ask("/gamble/wheel/reward");
        }
    }

    void PlayBattle() {
        const Json unit = FindById(Units(), ChooseUnit());
        // Groups count from 1 in the catalogue and from 0 in the list.
        const std::vector<Fought>& choices = AllBattles().at(std::size_t(unit["tankGroup"].AsInteger() - 1));
        // Goes through the battles of the group in turn: with three of them the indices run 0, 1,
        // 2, 0.
        const Fought& fought = choices[std::size_t(battles++) % choices.size()];
        // Noted before the request to start, so it is the fuel with which he enters the battle.
        leastFuel = std::min(leastFuel, profile["Fuel"].AsDouble());
        const Json start =
            Ask("/battle/start",
                {{"json", fmt::format(R"({{"mapId":701,"tank":{{"tankId":{}}},"mode":1}})", unit["id"].AsInteger())}});
        if (start["status"] != 1) throw std::runtime_error("a battle was refused: " + start.ToText());
        // The clock moves on by the real length of the fight before its records are sent, so for
        // the server the battle has lasted that long.
        Pass(fought.seconds);
        engine::WebForm report{{"battleId", start["battleId"].ToText()}};
        for (const std::string& record : fought.records) report.AddField("events[]", record);
        Ask("/battle/events", report);
        // Rewards come before the spending, so that he can use them at once. The last Look leaves
        // a fresh profile for the diary and for the next battle.
        TakeRewards();
        Spend();
        Pass(SECONDS_IN_THE_HANGAR);
        Look();
    }

    // Only the clock is set; nothing waits, so hundreds of battles pass quickly.
    void Pass(std::int64_t seconds) { engine::SetNow(engine::Now() + std::chrono::seconds(seconds)); }

    // The profile is as old as the last Look. Requests do not change it, so code that needs their
    // effect has to look again.
    Json options, profile;
    int battles = 0;
    double leastFuel = INFINITY;
    std::vector<std::string> soldiers;  // those that he has bought

private:
    Json Ask(const std::string& path, const engine::WebForm& form = {}) { return _caller.Post(path, form); }
    void Look() { profile = _server.ProfileOf(_id); }

    /// One of the highest group, and of these one whose experience is still doubled today.
    std::int64_t ChooseUnit() const {
        // Doubling the group lets it outweigh the bonus: group 3 without it is worth 6, group 2
        // with it 5.
        const auto worth = [this](const Json& unit) {
            const bool isDoubled = std::ranges::count(profile["DoubleExpTanks"].Items(), unit["id"]) > 0;
            return unit["tankGroup"].AsInteger() * 2 + (isDoubled ? 1 : 0);
        };
        Json best;
        // Only a greater worth replaces the best one, so among equals the first in the catalogue
        // stays.
        for (const Json& unit : Units().Items())
            if (Owns(unit) && (best.IsNull() || worth(unit) > worth(best))) best = unit;
        return best["id"].AsInteger();
    }
    bool Owns(const Json& unit) const { return profile["Rozar"].Has(unit["id"].ToText()); }

    void TakeRewards() {
        // Asks until the award has caught up with the level, so a battle that brings two levels is
        // paid for both.
        for (Look(); profile["LastLevelUpAward"].AsInteger() < Level(); Look()) Ask("/player/getLevelUpAward");
        for (const Json& task : profile["DailyTasks"]["tasks"].Items())
            if (task["progress"].AsInteger() >= task["amount"].AsInteger() && !task["isRewardReceived"].AsBool())
                Ask("/dailyTasks/receive/reward", {{"slot", task["slotIndex"].ToText()}});
        Ask("/dailyTasks/receive/reward");
        Look();
    }

    /// He saves each currency for the next soldier who is open to him, and improves the best one when there is none.
    void Spend() {
        DoShoppingTasks();
        // While a soldier for silver is open to him, nothing goes into modules, even if he cannot
        // pay for him yet. Gold is spent on soldiers separately.
        if (!BuyNextSoldier("Silver")) BuyModule(ChooseUnit());
        BuyNextSoldier("Gold");
        Look();
    }

    /// The first pattern and the second weapon cost less than such a task brings.
    void DoShoppingTasks() {
        const std::string unit = std::to_string(ChooseUnit());
        for (const Json& task : profile["DailyTasks"]["tasks"].Items()) {
            // A task that has been begun or done is passed over, so he does not buy for it again
            // after the next battle.
            if (task["progress"].AsInteger() > 0) continue;
            if (task["action"] == "buyCamouflage")
                Ask("/shop/buyCamouflage", {{"tankId", unit}, {"camouflageId", "1"}});
            if (task["action"] == "buyDecal") Ask("/shop/buyDecal", {{"tankId", unit}, {"decalId", "2"}});
            if (task["action"] == "buyModule") BuyModule(ChooseUnit());
        }
    }

    /// False if nobody is for sale.
    bool BuyNextSoldier(std::string_view currency) {
        for (const Json& unit : Units().Items()) {
            if (Owns(unit) || unit["vip"] == 1 || unit["price"]["currency"] != Json(currency)) continue;
            // The catalogue's order decides: the first soldier who fits and is still locked ends
            // the search, and those after him are not looked at.
            if (unit["availabilityLevel"].AsInteger() > Level()) return false;
            const engine::WebForm form{{"tankId", unit["id"].ToText()}};
            if (Ask("/shop/buyTank", form)["status"] == 1) {
                soldiers.push_back(unit["tankName"].AsString());
                // The price paid in gold is found as the difference around a new Look. For a
                // purchase in silver it is 0.
                const std::int64_t goldBefore = Gold();
                Look();
                _spentGold += goldBefore - Gold();
            }
            // True even when the purchase was refused, for instance for want of money. Spend takes
            // this as the sign to go on saving.
            return true;
        }
        return false;
    }

    void BuyModule(std::int64_t unitId) {
        const Json levels = profile["Rozar"][std::to_string(unitId)]["moduleLevels"];
        // The first of the lowest wins: with Armor at 2 and Cannon and Reloader at 1 it is Cannon.
        // This keeps the modules level with each other.
        const auto lowest = std::ranges::min_element(MODULES, {}, [&](auto name) { return levels[name].AsInteger(); });
        Ask("/shop/buyModule", {{"tankId", std::to_string(unitId)}, {"module", *lowest}});
    }

    // Declared before the caller, which is built with this server's settings.
    backend::LocalServer _server{DataFolder()};
    BareClient _caller{*this, _server.ClientSettings()};
    std::int64_t _id = 0, _spentGold = 0;
    // The default value means that no day has begun yet.
    engine::Date _dayStart;
};

// ---- what there is to measure

/// The names of all that the catalogue opens at a level.
std::vector<std::string> OpenedAt(int level, const Json& options) {
    std::vector<std::string> names;
    const auto add = [&](const Json& list, const char* levelKey, const char* nameKey) {
        // Things for VIPs are left out under either spelling of the key. A map has a number for
        // its name and appears as "map 701".
        for (const Json& item : list.Items())
            if (item[levelKey] == level && !backend::IsSet(item["vip"]) && !backend::IsSet(item["isVip"]))
                names.push_back(item[nameKey].IsString() ? item[nameKey].AsString() : "map " + item[nameKey].ToText());
    };
    const Json& catalogue = options["TanksData"];
    add(catalogue["tanks"], "availabilityLevel", "tankName");
    add(catalogue["patterns"], "availabilityLevel", "description");
    add(catalogue["decals"], "availabilityLevel", "description");
    add(catalogue["consumables"], "availabilityLevel", "name");
    add(catalogue["crews"]["info"], "availabilityLevel", "name");
    add(options["Maps"], "mapLevel", "mapId");
    return names;
}

/// Every price in gold, by the level from which on it can be paid. Gear has a price for each group of soldiers.
std::multimap<int, std::int64_t> GoldPrices(const Json& options) {
    std::multimap<int, std::int64_t> prices;
    const auto add = [&](const Json& price, std::int64_t level) {
        if (price["currency"] == "Gold") prices.emplace(int(level), price["value"].AsInteger());
    };
    const Json& catalogue = options["TanksData"];
    for (const char* list : {"tanks", "consumables", "kits"})
        for (const Json& item : catalogue[list].Items()) add(item["price"], item["availabilityLevel"].AsInteger());
    for (const Json& list : {catalogue["patterns"], catalogue["decals"], catalogue["crews"]["info"]})
        for (const Json& item : list.Items())
            for (int group = 0; group < GROUPS; ++group) {
                const Json& price = item["pricesToGroups"][std::size_t(group)];
                // The price is either the entry itself or nested in it. It counts from the later
                // of two levels, the item's and that of the group's first soldier: an item of
                // level 3 has its price for the third group from 13 on.
                add(price.Has("price") ? price["price"] : price,
                    std::max<std::int64_t>(item["availabilityLevel"].AsInteger(), FIGHTERS[group].level));
            }
    return prices;
}

/// Follows the career and prints a line for each thing that is new to the player.
class Diary {
public:
    explicit Diary(const Career& career) : _career(career) {
        fmt::print("\n{:>7}{:>5}{:>7}{:>7}{:>10}  what is new\n", "battle", "day", "level", "gold", "silver");
    }

    // Must be called once after each battle: the index in _goldAfter is the number of battles
    // played.
    void NoteBattle() {
        _goldAfter.push_back(_career.GoldEarned());
        // Goes up one level at a time, so when a battle brings two, both get their battle and
        // their news.
        while (level < _career.Level()) {
            _battleOfLevel[++level] = _career.battles;
            if (const auto opened = OpenedAt(level, _career.options); !opened.empty())
                Note(fmt::format("{}", fmt::join(opened, ", ")));
        }
        for (; _soldiers < _career.soldiers.size(); ++_soldiers) Note("he buys the " + _career.soldiers[_soldiers]);
    }

    /// How many battles, from the one that opens it, earn the price in gold that takes longest.
    double LongestSaving() const {
        double longest = 0;
        for (const auto& [openAt, price] : GoldPrices(_career.options)) {
            // A price above the level reached is counted from the battle that brought the last
            // level, since no later one is known.
            const int from = _battleOfLevel.at(std::min(openAt, level)), last = int(_goldAfter.size()) - 1,
                      half = last / 2;
            // The search needs sums that do not fall, which is why they hold earned gold and not
            // the balance. With 100 earned at battle 20 and a price of 50, the first sum of 150 at
            // battle 45 gives 25 battles.
            const auto paid = std::ranges::lower_bound(_goldAfter, _goldAfter[from] + price);
            // For a price not yet earned, the pace of the later half is carried on. From 400 gold
            // at battle 100 to 600 at battle 200 it is 2 a battle, so 60 missing gold add 30
            // battles.
            const double usual = double(_goldAfter[last] - _goldAfter[half]) / double(last - half);
            const double missing = double(_goldAfter[from] + price - _goldAfter[last]);
            longest = std::max(longest, paid != _goldAfter.end() ? double(paid - _goldAfter.begin()) - from
                                                                 : last - from + missing / usual);
        }
        return longest;
    }

    int level = 1, secondSoldier = 0, longestWait = 0;

private:
    void Note(std::string_view news) {
        // Battles 1 to 10 are day 1, and battle 11 begins day 2.
        fmt::print("{:>7}{:>5}{:>7}{:>7}{:>10}  {}\n", _career.battles, (_career.battles - 1) / BATTLES_A_DAY + 1,
                   level, _career.Gold(), _career.profile["Silver"].AsInteger(), news);
        // _soldiers is raised after the note, so it is still 0 while the first purchase is written
        // down.
        if (_soldiers == 0 && _career.soldiers.size() == 1) secondSoldier = _career.battles;
        // Several news after the same battle add no wait, because the first of them has already
        // moved _battleOfNews.
        if (level <= 15) longestWait = std::max(longestWait, _career.battles - _battleOfNews);
        _battleOfNews = _career.battles;
    }

    const Career& _career;
    std::size_t _soldiers = 0;
    int _battleOfNews = 0;
    // Level 1 is there from battle 0, so prices open from the start find their entry.
    std::map<int, int> _battleOfLevel{{1, 0}};
    std::vector<std::int64_t> _goldAfter{0};  // what play has paid by each battle
};

void ToLevel30(benchmark::State& state) {
    constexpr int MOST_BATTLES = 1000;
    // Has the battles fought before the career exists; otherwise the first PlayBattle would start
    // them in the middle of it.
    AllBattles();
    Career career;
    Diary diary(career);
    for (auto _ : state)
        while (diary.level < LAST_LEVEL && career.battles < MOST_BATTLES) {
            // The constructor has already begun the first day, so battle 0 is left out and the
            // second day begins after ten battles.
            if (career.battles > 0 && career.battles % BATTLES_A_DAY == 0) career.BeginDay();
            career.PlayBattle();
            diary.NoteBattle();
        }
    state.SetLabel(Figure("battles to the second soldier", diary.secondSoldier, 1, 4) +
                   Figure("battles without news, at most, up to level 15", diary.longestWait, 1, 5) +
                   Figure("battles to level 30", career.battles, 150, 400) +
                   Figure("battles that earn the dearest price in gold", diary.LongestSaving(), 1, 150));
}

void FirstTwoHours(benchmark::State& state) {
    AllBattles();
    Career career;
    // Two hours on the simulated clock, which PlayBattle moves by the fight and the stay in the
    // hangar. He plays on without the limit of ten a day.
    const auto end = engine::Now() + std::chrono::hours(2);
    for (auto _ : state)
        while (engine::Now() < end) career.PlayBattle();
    // The lowest stock before any battle must be at least one can, so that fuel does not stop him
    // within the two hours.
    state.SetLabel(Figure("cans of fuel before a battle, at least", career.leastFuel, 1, INFINITY));
}

bool AddAll() {
    // One iteration, as the career is built outside the loop and a second pass would find it
    // finished.
    benchmark::RegisterBenchmark("career/ToLevel30", ToLevel30)->Iterations(1);
    benchmark::RegisterBenchmark("career/FirstTwoHours", FirstTwoHours)->Iterations(1);
    return true;
}

const bool ARE_ADDED = AddAll();

}  // namespace
