#include "Aim.h"
#include "game/features/battle/bots/waypoints/InfluenceMap.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "support/Battle.h"

namespace {
/// On the first map, whose navigation mesh is baked already.
void SampleWaypoints(benchmark::State& state) {
    Battle battle;
    const engine::Bounds region = Bots::WaypointsManager::Instance->Region();
    for (auto _ : state) benchmark::DoNotOptimize(Bots::WaypointSampler().CalculateValidPositions(region));
}

/// One of the five steps in a second of a team battle.
void SpreadInfluence(benchmark::State& state) {
    Battle battle(Battle::Mode::Team);
    battle.Run(10);
    Bots::InfluenceGrid& grid = Bots::WaypointsManager::Instance->Owner().Get<Bots::InfluenceMap>()->Grid();
    for (auto _ : state) grid.UpdateInfluenceZones();
}

BENCHMARK(SampleWaypoints)->Iterations(20);
BENCHMARK(SpreadInfluence)->Iterations(100);
const bool HAS_AIM = (Aim::Under("SampleWaypoints", 50), true);
}  // namespace
