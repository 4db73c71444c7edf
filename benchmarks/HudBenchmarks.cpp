#include <ctime>

#include "Aim.h"
#include "game/features/battle/hud/StatTable.h"
#include "support/Battle.h"
#include "support/Hud.h"

namespace {
constexpr int OTHER_SOLDIERS = 9;

/// Puts the other soldiers in front of the player, where their marks show.
void Gather(Battle& battle) {
    const engine::SceneObject& me = battle.Me().Owner();
    for (int guest = 0; guest < OTHER_SOLDIERS; ++guest)
        battle.AddPlayer(fmt::format("Guest {}", guest), 0, me.ToWorld({float(guest - 4), 0, 12}));
}

double ProcessorSecondsOfAFrame(Battle& battle) {
    constexpr int FRAMES = 100;
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    const double start = now();
    for (int frame = 0; frame < FRAMES; ++frame) {
        battle.RunFrames();
        benchmark::DoNotOptimize(battle.Get<ui::Interface>().WhatIsSeen().size());
    }
    return (now() - start) / FRAMES;
}

/// What a frame of a battle of ten takes longer with the HUD than with the HUD switched off.
void FrameOfTheHud(benchmark::State& state) {
    Battle battle;
    Gather(battle);
    engine::SceneObject& hud = BattleGUI::Instance->Owner();
    for (auto _ : state) {
        hud.SetActive(false);
        const double without = ProcessorSecondsOfAFrame(battle);
        hud.SetActive(true);
        state.SetIterationTime(std::max(ProcessorSecondsOfAFrame(battle) - without, 0.0));
    }
}

/// With all ranks reversed each time, so that every row is written anew.
void OpeningTheScoreTable(benchmark::State& state) {
    Battle battle;
    Gather(battle);
    int sign = 1;
    for (auto _ : state) {
        sign = -sign;
        for (const auto& [playerId, row] : *BattleController::GameStat()) row->score = 1000 + sign * playerId;
        StatTable::ShowOrClose();
        StatTable::ShowOrClose();
    }
}

BENCHMARK(FrameOfTheHud)->UseManualTime()->Iterations(5);
BENCHMARK(OpeningTheScoreTable)->Iterations(100);
const bool HAVE_AIMS = (Aim::Under("FrameOfTheHud", 0.1), Aim::Under("OpeningTheScoreTable", 2), true);
}  // namespace
