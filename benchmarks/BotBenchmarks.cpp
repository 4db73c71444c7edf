// How well the bots play, in seeded battles, and what they cost. Each row's label has its figures beside their aims.
#include "Aim.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/bots/brain/BotAimingBehaviour.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/units/damage/UnitInvulnerability.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/MapId.h"
#include "support/BotBattle.h"

using namespace engine;
using Kind = BotBattle::Kind;
using Mode = Battle::Mode;
using Opponents = Battle::Opponents;

namespace {
// Game seconds that SecondOfBattle lets pass before it measures, so that the beginning of the
// battle stays out of the figure.
constexpr double FILLING_SECONDS = 15;

/// Prints and counts the bots' faults and the logged errors.
double Faults(const BotBattle& battle) {
    // Logged errors and the faults that the battle has collected go into one list, so a single
    // figure with the aim 0 covers both.
    std::vector<std::string> faults = battle.AllErrors();
    std::ranges::copy(battle.faults, std::back_inserter(faults));
    for (const std::string& fault : faults) fmt::print(stderr, "{}\n", fault);
    return double(faults.size());
}

// Processor time of this thread. Only the difference of two calls is of use; waiting and the work
// of other threads do not count.
double ProcessorSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// ---- whole battles

void Deathmatch(benchmark::State& state, MapId map) {
    constexpr double MINUTES = 5;
    BotBattle battle(Mode::Deathmatch, Opponents::Bots, map);
    battle.SteerMeAs(Kind::Agressor);
    // Both lists are held by reference and asked for before the battle is played, because they
    // grow while it runs.
    const auto& kills = battle.Listen(EventId::TankKilled);
    const auto& taken = battle.Listen(EventId::ItemTaken);
    for (auto _ : state) battle.Play(MINUTES * 60);
    // With 60 kills in the 5 minutes the second figure is 12, which lies between 8 and 25.
    state.SetLabel(Figure("faults and logged errors", Faults(battle), 0, 0) +
                   Figure("kills a minute", double(kills.size()) / MINUTES, 8, 25) +
                   Figure("per cent of the ground covered", battle.CoveredShare() * 100, 80, 100) +
                   Figure("pick-ups taken", double(taken.size()), 1, INFINITY));
}

/// Whether one kind of bot wins every deathmatch. The rooms are those of players who know their soldier.
void Standings(benchmark::State& state, MapId map) {
    constexpr int ROOMS = 12;
    // Leaves the matchmaker nothing but the last entry of the rules, so every room is filled by
    // that one.
    const auto knowSoldier = [](Game& game) {
        const Json rules = game.resources.ReadJson("server/options/MatchmakerSettings.json")["rules"];
        game.Get<Matchmaking::MatchMaker>().SetMatchmakerRules(Json::Array({rules.Items().back()}));
    };
    std::map<Kind, std::pair<int, int>> killsAndBots;
    double lead = 0;
    int wonByOthers = 0;
    for (auto _ : state)
        for (int room = 1; room <= ROOMS; ++room) {
            BotBattle battle(Mode::Deathmatch, Opponents::Bots, map, room, knowSoldier);
            battle.SteerMeAs(Kind::Fighter);
            Battle::DataOf(battle.Me()).newbie = false;
            battle.Play(300);
            // Each entry is a score and whether an Agressor made it. The player's own is marked
            // false, as he is steered as a Fighter.
            std::vector<std::pair<int, bool>> scores{{battle.Me().Statistics().score, false}};
            for (Bots::BotAI* brain : BotBattle::Brains()) {
                const PlayerStat& row = brain->SlaveController().Statistics();
                scores.emplace_back(row.score, brain->thisBotDifficult == Kind::Agressor);
                // The map makes a pair of zeros at the first access, and the sums then run on
                // through all rooms.
                auto& [kills, bots] = killsAndBots[brain->thisBotDifficult];
                kills += row.kills;
                ++bots;
            }
            // Pairs are compared by score and then by the mark, from the greatest down. With equal
            // scores true comes before false, so a tie at the top counts as an Agressor's win.
            std::ranges::sort(scores, std::greater());
            // Adds this room's share of the mean: 30 points against 24 are 1.25, of which a
            // twelfth is added. A second with no points counts as 1, to avoid a division by zero.
            lead += double(scores[0].first) / std::max(scores[1].first, 1) / ROOMS;
            wonByOthers += !scores[0].second;
        }
    // Kills for each bot of a kind, so that a kind which is drawn more often gains nothing by it.
    const auto killsOf = [&](Kind kind) {
        return double(killsAndBots[kind].first) / std::max(killsAndBots[kind].second, 1);
    };
    // The last aim begins at 25 per cent, which is 3 of the 12 rooms.
    state.SetLabel(Figure("times the second's score that the first has", lead, 1, 1.4) +
                   Figure("times a Fighter's kills that an Agressor has",
                          killsOf(Kind::Agressor) / killsOf(Kind::Fighter), 1, 1.8) +
                   Figure("per cent of the battles that no Agressor wins", wonByOthers * 100. / ROOMS, 25, 90));
}

/// The rounds come from many rooms, so that no draw of the teams' kinds decides them. The player counts as one of the
/// bots: he is an average one, and no newbie, whom bullets hurt half as much.
void TeamRounds(benchmark::State& state, MapId map) {
    constexpr int ROOMS = 24, ROUNDS_IN_A_ROOM = 3, ROUNDS = ROOMS * ROUNDS_IN_A_ROOM;
    constexpr double LONGEST_WAIT = 300;
    std::vector<double> lengths;
    std::array<int, 2> wins{};
    double faults = 0;
    for (auto _ : state)
        for (int room = 1; room <= ROOMS; ++room) {
            BotBattle battle(Mode::Team, Opponents::Bots, map, room);
            battle.SteerMeAs(Kind::Fighter);
            Battle::DataOf(battle.Me()).newbie = false;
            const auto& ends = battle.Listen(EventId::TeamWin);
            const auto& starts = battle.Listen(EventId::MyTankRespawned);
            for (int round = 0; round < ROUNDS_IN_A_ROOM; ++round) {
                const double start = Time().scaled;
                // The count of ends is captured when the predicate is made, so it turns true with
                // the next TeamWin. If none comes, the round stops after 300 s and is listed with
                // that length.
                battle.Play(LONGEST_WAIT, [&, before = ends.size()] { return ends.size() > before; });
                lengths.push_back(Time().scaled - start);
                // A round that ran into the limit has no winner. The comparison of the length
                // comes first also because a shorter round proves that there is a last entry to
                // read.
                for (const int team : {0, 1})
                    wins[team] += lengths.back() < LONGEST_WAIT && ends.back() == EventInfo_I(team).ToString();
                // Waits until the player has respawned, for 10 s at most. The next start is taken
                // after that, so the pause between rounds is in no length.
                battle.Play(10, [&, before = starts.size()] { return starts.size() > before; });
            }
            faults += Faults(battle);
        }
    // The positions below need sorted lengths. Of 72 rounds, 36 is the median's index, and 72 * 98
    // / 100 is 70 in whole numbers, so a single round may be longer than the last one judged.
    std::ranges::sort(lengths);
    state.SetLabel(Figure("faults and logged errors", faults, 0, 0) +
                   Figure("seconds of the median round", lengths[lengths.size() / 2], 0, 90) +
                   Figure("seconds in which 98 % of the rounds end", lengths[ROUNDS * 98 / 100], 0, 180) +
                   Figure("per cent of the rounds won by side 0", wins[0] * 100. / ROUNDS, 30, 70) +
                   Figure("per cent of the rounds won by side 1", wins[1] * 100. / ROUNDS, 30, 70));
}

/// The test's player has fought no battle yet and has the first soldier, so he is a newbie.
void Newbie(benchmark::State& state, MapId map) {
    constexpr int ROOMS = 12;  // in some of them all others are experts
    const auto admitToBeginners = [](Game& game) { game.Get<GameData>().rules.playerSandboxLevel = 1000; };
    int kills = 0, deaths = 0;
    double livedSeconds = 0;
    for (auto _ : state)
        for (int room = 1; room <= ROOMS; ++room) {
            BotBattle battle(Mode::Deathmatch, Opponents::Bots, map, room, admitToBeginners);
            // Without a newbie the figures would mean something else, so the benchmark ends with
            // an error and sets no label.
            if (!battle.Me().Data().newbie) return state.SkipWithError("the player is no newbie");
            battle.SteerMeAs(Kind::Target);
            // The predicate serves as a hook for each frame: it adds up the time that he is alive
            // and returns false, so the battle goes on for its full 300 s.
            battle.Play(300, [&] {
                livedSeconds += battle.Me().IsAlive() ? battle.frameSeconds : 0;
                return false;
            });
            kills += battle.Me().Statistics().kills;
            deaths += battle.Me().Statistics().deaths;
        }
    // Without any death the divisor is 1 and the whole time counts as one life. The lower limit of
    // 1.01 asks for more kills than deaths, as 100 for 100 would give just 1.
    state.SetLabel(Figure("seconds that a life lasts", livedSeconds / std::max(deaths, 1), 30, INFINITY) +
                   Figure("kills for each death", double(kills) / std::max(deaths, 1), 1.01, INFINITY));
}

/// Whether he dies soon while he stands at his spawn point and only looks around.
bool DiesAtOnce(BotBattle& battle) {
    constexpr double SECONDS = 5;
    // 72 degrees a second make one full turn in the 5 seconds.
    constexpr float DEGREES_A_SECOND = 72;
    VehicleController& me = battle.Me();
    Battle::DataOf(me).newbie = false;
    battle.Play(SECONDS, [&] {
        const glm::quat turn = FromEuler({0, DEGREES_A_SECOND * float(Time().scaled), 0});
        // The point to look at circles him at 9 m. Its angle comes from the game's clock, so he
        // may begin in any direction.
        BotBattle::Face(me.Position() + turn * glm::vec3(0, 0, 9));
        return me.IsDead();
    });
    return me.IsDead();
}

/// How fair a deathmatch begins: for who opens the room, for who joins others that fight, and after each death.
void Start(benchmark::State& state, MapId map) {
    constexpr int ROOMS = 20, LATER_LIVES = 4;
    constexpr double LONGEST_LIFE = 120;
    // Lives lost within the first 5 s, counted apart for the three ways in which a life can begin.
    int opening = 0, joining = 0, returning = 0;
    for (auto _ : state)
        for (int room = 1; room <= ROOMS; ++room) {
            BotBattle battle(Mode::Deathmatch, Opponents::Bots, map, room);
            VehicleController& me = battle.Me();
            opening += DiesAtOnce(battle);
            for (int life = 0; life < LATER_LIVES; ++life) {
                // First waits for his death, which has already happened if the last check killed
                // him, and then for his return. Both waits have a limit, so a battle in which
                // nobody hits him still ends.
                battle.Play(LONGEST_LIFE, [&] { return me.IsDead(); });
                battle.Play(LONGEST_LIFE, [&] { return me.IsAlive(); });
                // Lives 0 and 2 stand for joining a running battle, and 1 and 3 for a return after
                // a death, where he keeps the protection that the game gives.
                const bool joins = life % 2 == 0;  // nothing protects him then
                if (joins) me.Part<UnitInvulnerability>().TurnOffInvulnerabilty();
                (joins ? joining : returning) += DiesAtOnce(battle);
            }
        }
    // Half of the 80 later lives fall to each of the two kinds, so 40 is the divisor of both
    // figures. An aim of 10 per cent thus allows 4 lost lives.
    constexpr int LATER = ROOMS * LATER_LIVES / 2;
    state.SetLabel(Figure("per cent of the lives lost within 5 s of opening a room", opening * 100. / ROOMS, 0, 5) +
                   Figure("after joining one", joining * 100. / LATER, 0, 10) +
                   Figure("after a death", returning * 100. / LATER, 0, 10));
}

// ---- one soldier against the others of his group

/// Three bots of each soldier of a group fight each other.
void Soldiers(benchmark::State& state, int group) {
    constexpr int OF_EACH = 3;
    constexpr double MINUTES = 15;
    std::map<std::string, std::pair<int, int>> killsAndDeaths;
    for (auto _ : state)
        for (const MapId map : BotBattle::Maps()) {
            BotBattle battle(Mode::Deathmatch, Opponents::None, map, std::uint64_t(group));
            // The player stands out of reach and sight.
            battle.Load("roof at=0,299.5,0 layer=Terrain: BoxCollider size=200,1,200");
            // The roof's middle is at 299.5 and it is 1 thick, so its upper side is at 300, where
            // he stands.
            battle.Me().Owner().SetWorldPosition({0, 300, 0});
            const std::vector<std::shared_ptr<VehicleInfo>> soldiers = ShopItemPool<VehicleInfo>::Known();
            for (const auto& soldier : soldiers) {
                if (soldier->vehicleGroup != group) continue;
                // The flags belong to the shared catalogue entries. They are set anew for each
                // soldier of the group, so that the three bots added next can draw nobody else.
                for (const auto& each : soldiers) each->isHidden = each != soldier;  // a bot draws from those in sight
                for (int bot = 0; bot < OF_EACH; ++bot) battle.AddBot(Kind::Fighter);
            }
            battle.Play(MINUTES * 60);
            for (Bots::BotAI* brain : BotBattle::Brains()) {
                const VehicleController& bot = brain->SlaveController();
                // Summed by name over all maps, so one strong or weak map is evened out.
                auto& [kills, deaths] = killsAndDeaths[bot.Info()->vehicleName];
                kills += bot.Statistics().kills;
                deaths += bot.Statistics().deaths;
            }
        }
    std::string label;
    // 100 means as many kills as deaths. A soldier with 105 kills and 100 deaths is within the
    // aim, one with 120 is not. Without deaths the divisor is 1.
    for (const auto& [name, sums] : killsAndDeaths)
        label += Figure(fmt::format("kills for 100 deaths of {}", name), 100. * sums.first / std::max(sums.second, 1),
                        90, 110);
    state.SetLabel(label);
}

// ---- one against one

/// Two waypoints 20 m apart, with nothing around the first or between them.
std::pair<glm::vec3, glm::vec3> OpenGround() {
    const std::vector<glm::vec3> points = Bots::WaypointsManager::Instance->ValidPositions();
    const auto draw = [&] { return points[Random::Current().Range(0, int(points.size()))]; };
    // The box is raised by 1.2 m and reaches 0.6 m up and down, so it tests from 0.6 to 1.8 m
    // above the waypoint and leaves out the level ground itself.
    const auto isFree = [](const glm::vec3& center, const glm::vec3& halfSize, const glm::quat& rotation) {
        return Physics::Current()
            .OverlapBox(center + glm::vec3(0, 1.2f, 0), halfSize, rotation, BattleLayers::TerrainLayerMask())
            .empty();
    };
    for (int attempt = 0; attempt < 1'000'000; ++attempt) {
        const glm::vec3 mine = draw(), his = draw();
        // Half a metre of tolerance, so distances from 19.5 to 20.5 m pass.
        if (std::abs(glm::distance(mine, his) - 20) > .5f) continue;
        const glm::quat facing = LookRotation(his - mine);
        // The sizes are halves, with the length along the line to the other point: 7 by 4 m around
        // the first waypoint, and a lane 4 m wide and 20 m long around the middle, which spans the
        // whole gap.
        if (isFree(mine, {3.5f, .6f, 2}, facing) && isFree((mine + his) / 2.f, {2, .6f, 10}, facing))
            return {mine, his};
    }
    // The number of draws is limited, so a map without such a pair ends in an error and not in an
    // endless loop.
    throw std::runtime_error("the map has no open ground");
}

/// The seconds that the player lives after a new bot has noticed him. He faces the bot, and never fires.
double LifeAgainst(BotBattle& battle, Kind kind, bool runsSideways) {
    constexpr double LONGEST = 40, STRIDE_SECONDS = 1.2;
    VehicleController& me = battle.Me();
    // The last duel may have left him dead or freshly protected, and either would spoil the
    // measured time.
    battle.RunUntil([&] { return me.IsAlive() && !me.IsInvulnerable(); });
    Bots::BotAI& bot = battle.AddBot(kind);
    const auto [mine, his] = OpenGround();
    Battle::DataOf(me).newbie = false;
    // Full armour, so that damage from an earlier duel does not shorten this one.
    me.SetArmor(me.MaxArmor());
    me.Owner().SetWorldPosition(mine);
    BotBattle::Put(bot, his, mine - his);
    // The bot has just been moved, so an aiming point from before would no longer fit.
    bot.BotAimingBehaviour().ResetAimingPoint();
    // Reported as damage from the player, so the bot knows of him from the start and the time to
    // discover him is not measured.
    bot.Perception().OnTakesDamage(me.PlayerId());

    const double start = Time().scaled;
    const auto steer = [&](bool runs) {
        // Rounding makes the first stretch half as long: left for 0.6 s, right for 1.2 s, left for
        // 1.2 s and so on. He therefore swings about his starting point and does not drift to one
        // side.
        const bool toTheLeft = RoundToInt((Time().scaled - start) / STRIDE_SECONDS) % 2 == 0;
        // Both keys are reported each time, so one is released as the other is pressed, and both
        // are when he does not run.
        Input::Current().ReportKey(Key::A, runs && toTheLeft);
        Input::Current().ReportKey(Key::D, runs && !toTheLeft);
    };
    battle.Play(LONGEST, [&] {
        // Hidden again in each frame, so that no pick-up changes how long he lives.
        for (const auto& item : BonusDispatcher::BonusItems()) item->SetVisible(false);
        BotBattle::Face(bot.SlaveController().Position());
        steer(runsSideways);
        return me.IsDead();
    });
    // Releases the keys, which would otherwise stay pressed into the next duel.
    steer(false);
    const double seconds = Time().scaled - start;
    // The bot has to go before the next duel, which is one against one with a new bot. The time
    // was read before this.
    battle.RemoveBot(bot);
    return seconds;
}

// The aim is the middle of the range for a standing player: 12 allows 9.6 to 14.4 s.
void Duel(benchmark::State& state, Kind kind, double aim) {
    constexpr int DUELS = 200;
    BotBattle battle;
    double standing = 0, running = 0;
    for (auto _ : state)
        for (int duel = 0; duel < DUELS; ++duel) {
            // Adding a 200th of each life gives the mean. Standing and running duels alternate in
            // the same battle, so both kinds meet the same conditions.
            standing += LifeAgainst(battle, kind, false) / DUELS;
            running += LifeAgainst(battle, kind, true) / DUELS;
        }
    state.SetLabel(Figure("seconds that a standing Ranger lives", standing, aim * .8, aim * 1.2) +
                   Figure("times as long when he runs sideways", running / standing, 1.3, 1.7));
}

// ---- what they cost

/// Lets the benchmark run a brain's step by itself.
struct BrainStep : Bots::BotAI {
    // OnFrame is open to derived classes alone. Named through this type, it still gives a pointer
    // to a member of BotAI, which can then be called on any brain.
    static void Run(Bots::BotAI& brain) { (brain.*&BrainStep::OnFrame)(); }
};

/// The processor time of all brains and agents for one second of play. After each frame they take a second, timed step.
void BrainsAndAgents(benchmark::State& state, int count) {
    constexpr double SECONDS = 60;
    BotBattle battle;
    battle.frameSeconds = 1. / 60;
    // The kinds take turns: three bots are one of each, nine are three of each.
    for (int bot = 0; bot < count; ++bot) battle.AddBot(Kind(bot % 3));
    for (auto _ : state) {
        double cost = 0;
        battle.Play(SECONDS, [&] {
            // The list is fetched before the clock is read, so making it does not count.
            const auto brains = BotBattle::Brains();
            const double start = ProcessorSeconds();
            for (Bots::BotAI* brain : brains) BrainStep::Run(*brain);
            // Raising the event a second time runs whatever listens to it, and all of that is in
            // the cost.
            battle.loop.onMove.Raise();
            cost += ProcessorSeconds() - start;
            return false;
        });
        // The cost of 60 played seconds is divided by 60, which gives the time for one of them.
        state.SetIterationTime(cost / SECONDS);
    }
}

/// The processor time for one second of a deathmatch of ten, at 60 frames a second.
void SecondOfBattle(benchmark::State& state) {
    constexpr int SECONDS = 60;
    BotBattle battle(Mode::Deathmatch, Opponents::Bots);
    battle.SteerMeAs(Kind::Agressor);
    battle.Run(FILLING_SECONDS);
    for (auto _ : state) {
        const double start = ProcessorSeconds();
        // 3600 frames of a sixtieth make the 60 s of play by which the time is divided below.
        for (int frame = 0; frame < SECONDS * 60; ++frame) battle.loop.RunFrameAhead(1. / 60);
        state.SetIterationTime((ProcessorSeconds() - start) / SECONDS);
    }
}

// One iteration, because a single pass already plays whole battles. The returned pointer lets the
// caller add options such as manual time.
template <class... Arguments> auto* Add(const std::string& name, auto function, Arguments... arguments) {
    return benchmark::RegisterBenchmark(("bots/" + name).c_str(), function, arguments...)->Iterations(1);
}

// The names passed to Aim must equal the registered ones, with the prefix that Add puts before
// them.
bool AddAll() {
    for (const MapId map : BotBattle::Maps()) {
        Add(fmt::format("Deathmatch/{}", NameOf(map)), Deathmatch, map);
        Add(fmt::format("Standings/{}", NameOf(map)), Standings, map);
        Add(fmt::format("TeamRounds/{}", NameOf(map)), TeamRounds, map);
        Add(fmt::format("Newbie/{}", NameOf(map)), Newbie, map);
        Add(fmt::format("Start/{}", NameOf(map)), Start, map);
    }
    for (int group = 1; group <= 4; ++group) Add(fmt::format("Soldiers/Group{}", group), Soldiers, group);
    // The last argument is the aim of Duel in seconds: the stronger the bot is meant to be, the
    // sooner its target dies.
    Add("Duel/Target", Duel, Kind::Target, 12.);
    Add("Duel/Fighter", Duel, Kind::Fighter, 7.);
    Add("Duel/Agressor", Duel, Kind::Agressor, 4.);

    Add("Cost/ThreeBrainsAndAgents", BrainsAndAgents, 3)->UseManualTime();
    Add("Cost/NineBrainsAndAgents", BrainsAndAgents, 9)->UseManualTime();
    Add("Cost/SecondOfBattle", SecondOfBattle)->UseManualTime();
    Aim::Under("bots/Cost/ThreeBrainsAndAgents", 3);
    // Three times as many bots may take up to four times as long, which leaves some room above a
    // cost that grows in proportion.
    Aim::Within("bots/Cost/NineBrainsAndAgents", 4, "bots/Cost/ThreeBrainsAndAgents");
    // 1000 / 25 is 40 ms of processor time for one second of battle, or 4 per cent of one core.
    Aim::Under("bots/Cost/SecondOfBattle", 1000. / 25);
    return true;
}

// Initialising this constant calls AddAll, which registers the benchmarks as the program starts.
const bool ARE_ADDED = AddAll();
}  // namespace
