#include "Aim.h"
#include "engine/sound/AudioClip.h"
#include "support/Battle.h"
#include "support/Program.h"

namespace {
/// The hangar waits for 1 s and the loading scene for 3 s, besides the sound of the button.
constexpr double PAUSES_SECONDS = 4;

double ButtonSoundSeconds() {
    const Bench device;
    return engine::AudioClip::Load("Sounds/ToBattle")->Length();
}

/// From the last click in the hangar to the own soldier in the map, drawn in software.
void StartToBattleInAWindowLessPauses(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", true);
    const double pauses = PAUSES_SECONDS + ButtonSoundSeconds();
    const std::string veteran = engine::Resources::FindFolder() / "server/veteran.json";
    for (auto _ : state) {
        const TempFolder device;
        Program client("client", {"--data", device.path, "--settings", veteran, "--until", "menu", "--click",
                                  "btnToBattle", "--click", "scnb_Marrowgate_1", "--wait", "1", "--read", "--click",
                                  "btnToBattle", "--until", "battle"});
        client.ReadAfter("page: ");
        const auto start = std::chrono::steady_clock::now();
        client.ReadAfter("reached: battle");
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() -
                               pauses);
    }
}

/// One second of a battle without a window, with the server and nine further players in the same process, who stand in
/// a row with so many metres between them.
void SecondOfTen(benchmark::State& state, float gap) {
    Battle battle;
    for (int guest = 1; guest <= 9; ++guest)
        battle.AddPlayer("Guest", 0, battle.Me().Position() + glm::vec3(gap, 0, 0) * float(guest));
    for (auto _ : state) battle.Run(1);
}
void SecondOfABattleOfTen(benchmark::State& state) { SecondOfTen(state, 3); }
void SecondInACrowdOfTen(benchmark::State& state) { SecondOfTen(state, 0); }

BENCHMARK(StartToBattleInAWindowLessPauses)->UseManualTime()->Iterations(1);
BENCHMARK(SecondOfABattleOfTen)->Iterations(30);
BENCHMARK(SecondInACrowdOfTen)->Iterations(30);
const bool HAVE_AIMS = (Aim::Under("StartToBattleInAWindowLessPauses", 1000), Aim::Under("SecondOfABattleOfTen", 15),
                        Aim::Under("SecondInACrowdOfTen", 25), true);
}  // namespace
