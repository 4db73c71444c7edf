/*
 * Loads a map with an outline grid into a battle, moves the player outwards along x and checks the
 * grid's visibility and tint.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/features/battle/maps/Map.h"
#include "support/Battle.h"

TEST(Map, ItsGridFadesInAsThePlayerNearsTheEdge) {
    Battle battle;
    // 400 by 150 m, so the grid begins to show at 0.7 of 75 m squared.
    const auto& grid = battle
                           .Load(
                               "other: Map\n  outlineGrid scale=1.25,1,1: MeshRenderer model=maps/marrowgate_ground "
                               "material=Materials/CoolHouse")
                           .Below<engine::MeshRenderer>("outlineGrid");
    battle.RunFrames();
    Dispatcher::Send(EventId::MainTankAppeared);

    // 77² = 5929 is 1.506 times 0.7 · 75² = 3937.5, hence .506. 60² is below that threshold, 89²
    // above its double.
    for (const auto& [x, alpha] : std::map<float, float>{{60, 0}, {77, .506f}, {89, 1}}) {
        battle.Me().Owner().SetWorldPosition({x, 0, 0});
        battle.Run(.2);
        EXPECT_EQ(grid.IsEnabled(), alpha > 0);
        EXPECT_NEAR(grid.Material()->Tint().a, alpha, .01f);
    }
}
