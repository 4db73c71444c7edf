#include "Aim.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Battle.h"

namespace {
constexpr double FRAME = 1.0 / 60;
constexpr int EXPLOSIVE_DRONE = 9, FRAMES_AT_ONE_END = 150;

/// The player's drones cross the town again and again: their target changes ends before they reach him.
void RunHunt(benchmark::State& state, int droneCount) {
    Battle battle;
    battle.Get<GameData>().rules.maxInactivityTime = 1e6;
    battle.Get<GameData>().consumableInfos.at(EXPLOSIVE_DRONE).duration = 1000;
    engine::SceneObject& target = Battle::UnitOf(battle.AddPlayer("Ann", 0, {-50, 0, 15})).Owner();
    for (int index = 0; index < droneCount; ++index)
        BattleItem::Create(battle.Get<realtime::NetworkObjects>(), "ExplosiveDrone", battle.Me(), EXPLOSIVE_DRONE,
                           {1, 2, -10 + 2 * index});
    battle.Run(2);

    for (int frame = FRAMES_AT_ONE_END / 2; auto _ : state) {
        if (++frame % FRAMES_AT_ONE_END == 0) target.SetWorldPosition(target.WorldPosition() * glm::vec3(-1, 1, 1));
        battle.loop.RunFrameAhead(FRAME);
    }
    state.SetLabel(fmt::format("{} drones left", BattleController::allTurrets->size()));
}
}  // namespace

static void FrameBeforeTheDrones(benchmark::State& state) { RunHunt(state, 0); }
BENCHMARK(FrameBeforeTheDrones)->Iterations(3000);

static void FrameOfTenHuntingDrones(benchmark::State& state) { RunHunt(state, 10); }
// More frames than these would outlast the battle.
BENCHMARK(FrameOfTenHuntingDrones)->Iterations(3000);
static const bool HAS_AIM = (Aim::Within("FrameOfTenHuntingDrones", 1, "FrameBeforeTheDrones", .3), true);
