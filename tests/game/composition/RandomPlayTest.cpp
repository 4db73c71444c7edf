// A player who taps, presses and types at random, while the server misbehaves and restarts.
#include <unistd.h>

#include <random>

#include "backend/CrewRecords.h"
#include "backend/UnitRecords.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"
#include "game/composition/steps/Tapping.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Game.h"
#include "support/Ledger.h"

using backend::Fault;
using engine::Json;

namespace {

/// For a longer run, or another one: RANDOM_TAPS=10000 RANDOM_SEED=7 ./test RandomPlay
int Setting(const char* name, int fallback) {
    // Text that is no number counts as 0, as atoi has it, so RANDOM_TAPS=many would leave out the
    // random part and run just the closing checks.
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : fallback;
}

struct RandomPlay : testing::TestWithParam<int> {
    // The suite's parameter is added to the seed, so the default gives the seeds 1 and 2, and
    // RANDOM_SEED=7 gives 7 and 8. Both fields must stay above dice, which is initialized from
    // seed.
    const int seed = Setting("RANDOM_SEED", 1) + GetParam(), taps = Setting("RANDOM_TAPS", 400);

    // The server has to come first, because StartGame lays the server's client settings over those
    // of the game.
    RandomPlay() {
        StartServer();
        StartGame();
    }

    // A number from 0 to sides - 1. sides must be above 0, since it is the divisor, so callers
    // that choose from a list check first that it isn't empty.
    int Roll(int sides) { return int(dice() % unsigned(sides)); }

    // ---- the server

    void StartServer() {
        server.reset();
        // Beyond the ports that the system hands out, so that they are still free after a restart.
        const int port = 10'000 + getpid() % 10'000 * 2;
        // With the process id 12345 the ports are 10000 + 2345 * 2 = 14690 and 14691. The doubling
        // leaves room for the second port, and the id stays the same for the whole run, so a
        // restarted server comes back at the same address and in the same folder.
        server.emplace(cloud.path, backend::ServerPlace{port, port + 1});
        const auto veteran = engine::ReadFile(engine::Resources::FindFolder() / "server/veteran.json").value();
        server->Configure(Json::Object({{"newProfile", Json::Parse(veteran)["server"]["newProfile"]}}));
        server->Configure(Ledger::Rules());
        server->Visit(Ledger::Open);
    }

    void Misbehave() {
        const Fault faults[] = {Fault::Delay(Roll(20)), Fault::Drop(), Fault::Status(503), Fault::Deploy(),
                                Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR)};
        // One time in eight the server restarts. Otherwise one of the five faults is scripted for
        // the next one to four requests, whatever their path.
        if (Roll(8) == 0) return StartServer();
        server->Script(backend::Traffic::ANY_PATH, faults[Roll(std::size(faults))].Times(1 + Roll(4)));
    }

    // ---- the game

    void StartGame() {
        const engine::Date now = engine::Now();
        // Has to be asked before the reset, which empties game. From the second start on, the date
        // of the game that ended is carried over to the new one.
        const bool isFirst = !game;
        game.reset();
        game.emplace(device.path);
        if (!isFirst) engine::SetNow(now);
        game->settings.LayOver(server->ClientSettings());
        game->random.Seed(std::uint64_t(seed));
        game->Get<ProfileInfo>();
        game->LoadFirstScene();
    }

    static ui::Interface& Interface() { return engine::Runtime::Current().services.Get<ui::Interface>(); }

    // Time passes through here rather than through game->Run, so that a quit is noticed. The old
    // game is judged before StartGame discards it together with its errors. After a call game may
    // hold another object, so keep no references into it across one.
    void Run(double seconds) {
        game->Run(seconds);
        if (game->IsQuitting()) {
            Judge();
            StartGame();
        }
    }

    void TapAt(const glm::vec2& point) {
        using enum engine::Touch::Phase;
        for (const auto phase : {Began, Held, Ended, Held})  // it may also move in the frame in which it is lifted
            engine::Input::Current().ReportFinger(0, phase, engine::Screen::Current().ToPixels(point));
    }

    /// Of the controls that show, covered or not, one that was tapped least, so that no page holds the player for long.
    void TapAControl() {
        const ui::Seen* choice = nullptr;
        // Controls are counted by name, with 0 to 2 added by chance. One tapped once can thus win
        // over an untapped one that rolled 2, but one tapped three times can't. In a tie the first
        // one seen wins.
        int fewest = std::numeric_limits<int>::max();
        for (const ui::Seen& seen : Interface().WhatIsSeen()) {
            if (!seen.object->Get<ui::TouchItem>() || PlaceOf(seen).IsEmpty()) continue;
            const int times = tapsOf[seen.object->Name()] + Roll(3);
            if (times < fewest) std::tie(choice, fewest) = std::pair(&seen, times);
        }
        if (!choice) return;
        ++tapsOf[choice->object->Name()];
        TapAt(PlaceOf(*choice).Middle());
    }
    // The part of a control that its clip leaves in view. Its middle is where TapAControl taps, so
    // a control that is half scrolled away is still hit.
    static ui::Rect PlaceOf(const ui::Seen& seen) { return seen.clip.Common(ui::RectOf(*seen.object)); }

    void Act() {
        const glm::vec2 size = Interface().Size();
        const glm::vec2 point = size * glm::vec2(Roll(100) / 100. - .5, Roll(100) / 100. - .5);
        const auto keys = engine::ValuesOf<engine::Key>();
        // Among these are an empty text, quotes and a brace as JSON uses them, characters of two
        // and four bytes in UTF-8, and a number too large for a signed 64-bit integer.
        static constexpr const char* TEXTS[] = {
            "Anna", "", "\"}';--", "Ж\xF0\x9F\x98\x80", "^CFF0000FFx", "12345678901234567890"};
        // Of 20 rolls, 12 tap a control, 2 tap anywhere, 2 type a text, 1 moves the mouse and 3
        // hold a key for up to 0.58 seconds.
        const int kind = Roll(20);
        if (kind < 12) return TapAControl();
        if (kind < 14) return TapAt(point);
        if (kind < 16) return Interface().Type(TEXTS[Roll(std::size(TEXTS))]);
        if (kind < 17) return engine::Input::Current().ReportAxis(engine::Axis::MouseX, float(Roll(40) - 20));
        const engine::Key key = keys[1 + std::size_t(Roll(int(keys.size()) - 1))];
        engine::Input::Current().ReportKey(key, true);
        Run(.02 * Roll(30));
        // Input::Current() is asked again because Run may have put a new game in place of the old
        // one.
        engine::Input::Current().ReportKey(key, false);
    }

    // ---- what must hold

    static bool IsAtMainMenu() {
        // The button must be tappable as well, so a main menu that lies under something else
        // doesn't count yet. The instances are checked before the page's name is asked for.
        return HangarController::Instance && GUIPager::HasInstance() &&
               GUIPager::ActivePageName() == GUIPager::MAIN_MENU &&
               std::ranges::count(steps::TappableNames(), "btnToBattle") > 0;
    }

    // Nothing here checks that a battle began. Wherever the taps lead, the random play goes on
    // from there.
    void GoIntoBattle() {
        for (const char* button : {"btnToBattle", "scnb_Marrowgate_1", "btnToBattle"}) {
            steps::TryToTap(button);
            Run(1);
        }
        Run(10);
    }

    void PressBack() {
        engine::Input::Current().ReportKey(engine::Key::Escape, true);
        Run(.1);
        engine::Input::Current().ReportKey(engine::Key::Escape, false);
        Run(1);
    }

    /// By Back, or else by whatever button shows.
    void GoToMainMenu() {
        // Faults still scripted would go on hitting requests on the way back.
        server->ClearScript();
        const std::string from = Where();
        for (int attempt = 0; attempt < 300; ++attempt) {
            if (IsAtMainMenu()) return;
            // In the main menu Back asks whether to quit.
            if (GUIPager::ActivePageName() != GUIPager::MAIN_MENU) PressBack();
            if (IsAtMainMenu()) return;
            const std::vector<std::string> names = steps::TappableNames();
            // A random choice among the buttons, rather than the first, keeps the 300 attempts
            // from going round in the same circle.
            if (!names.empty()) steps::TryToTap(names[std::size_t(Roll(int(names.size())))]);
            Run(1);
        }
        // FAIL leaves just this method. The caller goes on, and the loop over the taps then stops
        // at HasFailure.
        FAIL() << "seed " << seed << ": nothing led from " << from << " to the main menu; now at " << Where();
    }

    std::string Where() const {
        return fmt::format("{} ({})", GUIPager::HasInstance() ? GUIPager::ActivePageName() : game->scenes.ActiveName(),
                           fmt::join(steps::TappableNames(), ", "));
    }

    /// The game reports a refused or failed request with its error's name or with the answer, and each picture that it
    /// uploads. Those are no failures of its own.
    static bool TellsOfTheServer(std::string_view line) {
        // The last word of the line is tried as an error's name. Without a space rfind gives npos,
        // and npos + 1 is 0, so the whole line is tried.
        return engine::FromName<backend::Error>(line.substr(line.rfind(' ') + 1)) || line.contains(R"("status":0)") ||
               line.starts_with("Upload image") || line == "TroubleDisconnect because photon was disconected!" ||
               line == "Failed to obtain daily bonus";
    }

    void Judge() {
        // Taking the errors out means that each is judged once. The filter runs before the audit
        // adds its findings, so what the ledger reports is never filtered away.
        std::vector<std::string> faults = std::exchange(game->errors, {});
        std::erase_if(faults, TellsOfTheServer);
        server->Visit(
            [&](backend::World& world) { std::ranges::copy(Ledger::Audit(world), std::back_inserter(faults)); });
        EXPECT_THAT(faults, testing::IsEmpty()) << "seed " << seed;
    }

    /// What the player owns, as one text for each side.
    struct Belongings {
        void Add(const Json& units) {
            for (const auto& [id, unit] : units.Members()) {
                text += fmt::format("\n{}: {}", id, unit["moduleLevels"].ToText());
                for (const char* list : {"ownedCamouflages", "ownedDecals"})
                    for (const Json& item : unit[list].Items())
                        text += fmt::format(" {} {}", list, item["id"].ToText());
            }
        }
        void Add(std::string_view kind, std::int64_t id, std::int64_t count) {
            // An entry with a count of 0 on one side equals a missing entry on the other. The
            // multiset evens out the order of the two sources, yet keeps duplicates, so an item
            // held twice shows up as a difference.
            if (count > 0) sorted.insert(fmt::format("\n{} {}: {}", kind, id, count));
        }
        std::string Text() const { return text + fmt::format("{}", fmt::join(sorted, "")); }

        std::string text;
        std::multiset<std::string> sorted;
    };

    // Needs a game that has saved its profile and had time to deliver it, as the test sees to with
    // SaveToServer and Run(30).
    void CompareBelongings() {
        const ProfileInfo& mine = game->Get<ProfileInfo>();
        Json held = server->ProfileOf(mine.profileId);
        server->Visit([&held](backend::World& world) {  // what is due has arrived for the client already
            backend::SettleUnits(held, world.calendar.GameTimeStamp());
            backend::SettleCrews(held, world.calendar.GameTimeStamp());
        });
        EXPECT_EQ(std::tuple(mine.Gold(), mine.Silver(), mine.Experience()),
                  std::tuple(held["Gold"].AsInteger(), held["Silver"].AsInteger(), held["Experience"].AsInteger()))
            << "seed " << seed;
        Belongings shown, stored;
        shown.Add(mine.UserTanksDict());
        stored.Add(held["Rozar"]);
        for (const auto& [id, count] : mine.consumableInventory) shown.Add("consumable", id, count);
        for (const auto& [id, entry] : held["Consumables"].Members())
            stored.Add("consumable", entry["id"].AsInteger(), entry["count"].AsInteger());
        for (const auto& [key, crew] : mine.CrewUpgrades) shown.Add("crew", crew.CrewId, crew.Level);
        for (const Json& crew : held["Crews"].Items())
            stored.Add("crew", crew["crewId"].AsInteger(), crew["level"].AsInteger());
        EXPECT_EQ(shown.Text(), stored.Text()) << "seed " << seed;
    }

    std::map<std::string, int> tapsOf;
    std::mt19937 dice{std::mt19937::result_type(seed)};
    ::TempFolder cloud, device;
    // Declared after the folders and before the game, so that at the end the game goes first, then
    // the server, then the folders in which they work.
    std::optional<backend::LocalServer> server;
    std::optional<Game> game;
};

}  // namespace

TEST_P(RandomPlay, LeavesNoFailureNoDeadEndAndEveryCoinAccountedFor) {
    constexpr int TAPS_BETWEEN_VISITS = 200, TAPS_BETWEEN_FAULTS = 25;
    for (int tap = 1; tap <= taps && !HasFailure(); ++tap) {
        // With 400 taps this happens 16 times, and visits to the main menu come at taps 200 and
        // 400. At those taps a fault is scripted first, and GoToMainMenu then clears it.
        if (tap % TAPS_BETWEEN_FAULTS == 0) Misbehave();
        Act();
        Run(.02 * (1 + Roll(20)));
        if (tap % TAPS_BETWEEN_VISITS != 0) continue;
        GoToMainMenu();
        Judge();
        if (Roll(2)) GoIntoBattle();
    }
    GoToMainMenu();
    game->Get<ProfileInfo>().SaveToServer();
    Run(30);
    Judge();
    CompareBelongings();
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlay, testing::Range(0, 2));
