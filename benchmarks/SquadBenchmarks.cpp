#include "Aim.h"
#include "game/features/hangar/squads/SquadWindow.h"
#include "support/Battle.h"
#include "support/Squads.h"

using PhotonSquad::Command;

namespace {

/// A veteran in the hangar.
struct InHangar : Battle {
    InHangar() : Battle(Mode::Team, Start::InHangar) {}

    /// Real seconds from a click or a command until the condition holds, at 50 frames a second.
    double SecondsUntil(const std::function<bool()>& isDone) {
        using Clock = std::chrono::steady_clock;
        const auto start = Clock::now();
        while (!isDone()) {
            std::this_thread::sleep_for(std::chrono::duration<double>(FRAME));
            loop.RunFrame(FRAME);
        }
        return std::chrono::duration<double>(Clock::now() - start).count();
    }
    void Click(std::string_view button) { Find(button).Get<ui::TouchItem>()->Click(); }
};

void SquadFromTileToRow(benchmark::State& state) {
    for (auto _ : state) {
        InHangar game;
        game.Run(1);  // the hangar's first requests are answered before a player can press
        game.Click("btnSquad");
        state.SetIterationTime(game.SecondsUntil([] { return !SquadWindow::Instance->IsLoading(); }));
    }
}

void SquadReadinessToOthers(benchmark::State& state) {
    for (auto _ : state) {
        InHangar game;
        Guest& captain = game.AddGuest();
        Squads::Follow(game, captain);
        game.Run(0.5);
        const auto member = captain.client.CurrentRoom()->OtherPlayers().front();
        game.Click("btnReady");
        state.SetIterationTime(
            game.SecondsUntil([&] { return realtime::ValueOr(member->CustomProperties(), "READINESS", false); }));
    }
}

/// A captain creates his soldier when he has sent his second START_BATTLE. This is the time from then to the member's.
void SquadMemberAfterCaptain(benchmark::State& state) {
    for (auto _ : state) {
        InHangar game;
        Guest& captain = game.AddGuest();
        Squads::Follow(game, captain);
        game.Run(0.5);
        game.Click("btnReady");
        Squads::Say(captain, Command::GO_TO_BATTLE, realtime::Array{701, false});
        captain.Leave().Create("arena", Squads::BattleRoomOf(game, captain));
        for (int exchange = 1; exchange <= 2; ++exchange) {
            game.RunUntil([&] { return std::ranges::count(Squads::HeardBy(captain), Command::READY) == exchange; });
            Squads::Say(captain, Command::START_BATTLE, 0);
        }
        state.SetIterationTime(game.SecondsUntil([] { return BattleController::MyVehicle() != nullptr; }));
    }
}

BENCHMARK(SquadFromTileToRow)->UseManualTime()->Iterations(2);
BENCHMARK(SquadReadinessToOthers)->UseManualTime()->Iterations(2);
BENCHMARK(SquadMemberAfterCaptain)->UseManualTime()->Iterations(2);
const bool HAS_AIMS = (Aim::Under("SquadFromTileToRow", 500), Aim::Under("SquadReadinessToOthers", 200),
                       Aim::Under("SquadMemberAfterCaptain", 2000), true);

}  // namespace
