#include "Aim.h"
#include "support/Program.h"

using namespace std::string_literals;

namespace {
/// The loading scene waits twice for 3 s, and the hangar for 0.5 s.
constexpr double PAUSES_SECONDS = 6.5;
/// The loading scene's 6 s, 1 s on the way into the battle, the loading scene's 3 s on that way, and 0.5 s before the
/// first message.
constexpr double PAUSES_BEFORE_GREETING_SECONDS = 10.5;
constexpr int MOST_MEGABYTES = 300;

std::string Memory(int megabytes, int most) {
    return fmt::format("{} MB of {}: {}", megabytes, most, megabytes < most ? "met" : "MISSED");
}

/// From the start of a client to the main menu, the local server included. The player has the tutorials behind him.
void MeasureStart(benchmark::State& state, std::vector<std::string> arguments, double pauses, int mostMegabytes) {
    int megabytes = 0;
    for (auto _ : state) {
        const TempFolder device;
        const std::string trained = engine::Resources::FindFolder() / "server/trained.json";
        std::vector<std::string> all{"--settings", trained, "--until", "menu", "--data", device.path};
        all.insert(all.end(), arguments.begin(), arguments.end());

        const auto start = std::chrono::steady_clock::now();
        Program client("client", all);
        client.ReadAfter("reached: menu");
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() -
                               pauses);
        megabytes = std::max(megabytes, std::stoi(client.ReadAfter("peak memory: ")));
    }
    state.SetLabel(Memory(megabytes, mostMegabytes));
}

void StartToMenu(benchmark::State& state) { MeasureStart(state, {"--headless", "--fast"}, 0, 100); }

/// In a window that nobody sees, with sound that nobody hears.
void PlayUnseen() {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", true);
    setenv("ALSOFT_DRIVERS", "null", true);
}

void StartToMenuInAWindowLessPauses(benchmark::State& state) {
    PlayUnseen();
    MeasureStart(state, {}, PAUSES_SECONDS, MOST_MEGABYTES);
}

/// Short battles on all maps, one after the other, in which the memory must not climb.
void TwentyFiveBattlesInAWindow(benchmark::State& state) {
    PlayUnseen();
    const TempFolder device;
    const std::string veteran = engine::Resources::FindFolder() / "server/veteran.json",
                      fuel = device.path / "fuel.json";
    engine::WriteFile(fuel, R"({"server": {"options": {"HangarController": {"refuellingTime": 1}}}})");
    // The game asks whether to play by foreign rules.
    std::vector<std::string> steps{"--data", device.path, "--settings", veteran,  "--settings", fuel,  "--fast",
                                   "--size", "160x90",    "--click",    "btnYes", "--until",    "menu"};
    for (int battle = 0; battle < 25; ++battle) {
        const std::string map = fmt::format("scnb_Marrowgate_{}", battle % 8 + 1);
        for (const std::string& button : {"btnToBattle"s, "random_map"s, map, map, "btnToBattle"s})
            steps.insert(steps.end(), {"--click", button});
        steps.insert(steps.end(), {"--until", "battle", "--click", "btnBattleSettings", "--click", "btnExitToHangar",
                                   "--until", "results", "--click", "btnOkMain"});
    }
    for (auto _ : state)
        state.SetLabel(Memory(std::stoi(Program("client", steps).ReadAfter("peak memory: ")), MOST_MEGABYTES));
}

/// From the start of a new player's client to the commander's greeting.
void StartToGreetingInAWindowLessPauses(benchmark::State& state) {
    PlayUnseen();
    for (auto _ : state) {
        const TempFolder device;
        const auto start = std::chrono::steady_clock::now();
        Program client("client", {"--until", "lesson", "--data", device.path});
        client.ReadAfter("reached: lesson");
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() -
                               PAUSES_BEFORE_GREETING_SECONDS);
    }
}

BENCHMARK(StartToMenu)->UseManualTime()->Iterations(5);
BENCHMARK(StartToMenuInAWindowLessPauses)->UseManualTime()->Iterations(2);
BENCHMARK(TwentyFiveBattlesInAWindow)->Iterations(1);
BENCHMARK(StartToGreetingInAWindowLessPauses)->UseManualTime()->Iterations(2);
const bool HAVE_AIMS = (Aim::Under("StartToGreetingInAWindowLessPauses", 2000), Aim::Under("StartToMenu", 500),
                        Aim::Under("StartToMenuInAWindowLessPauses", 1000), true);
}  // namespace
