#include "Aim.h"
#include "support/Program.h"

namespace {
/// The loading scene waits twice for 3 s, and the hangar for 0.5 s.
constexpr double PAUSES_SECONDS = 6.5;
/// The loading scene's 6 s, 1 s on the way into the battle, the loading scene's 3 s on that way, and 0.5 s before the
/// first message.
constexpr double PAUSES_BEFORE_GREETING_SECONDS = 10.5;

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
    state.SetLabel(
        fmt::format("{} MB of {}: {}", megabytes, mostMegabytes, megabytes < mostMegabytes ? "met" : "MISSED"));
}

void StartToMenu(benchmark::State& state) { MeasureStart(state, {"--headless", "--fast"}, 0, 100); }

void DrawWithoutDisplay() {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", true);
}

void StartToMenuInAWindowLessPauses(benchmark::State& state) {
    DrawWithoutDisplay();
    MeasureStart(state, {}, PAUSES_SECONDS, 200);
}

/// From the start of a new player's client to the commander's greeting.
void StartToGreetingInAWindowLessPauses(benchmark::State& state) {
    DrawWithoutDisplay();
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
BENCHMARK(StartToGreetingInAWindowLessPauses)->UseManualTime()->Iterations(2);
const bool HAVE_AIMS = (Aim::Under("StartToGreetingInAWindowLessPauses", 2000), Aim::Under("StartToMenu", 500),
                        Aim::Under("StartToMenuInAWindowLessPauses", 1000), true);
}  // namespace
