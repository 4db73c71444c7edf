/*
 * Checks where bots may go: the grid that tells which team holds which ground, the lattice of
 * places sampled from the navigation mesh, and the draws made from both. Small floors built from
 * text give results that can be worked out by hand. The last two tests use the map of a real
 * battle.
 */
#include "engine/navigation/NavMesh.h"
#include "game/features/battle/bots/waypoints/BotCurrentTransitWaypointsEvent.h"
#include "game/features/battle/bots/waypoints/InfluenceMap.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "support/Battle.h"

using namespace Bots;
using namespace testing;

namespace {
/// A floor of 50 by 50 m, whose middle is sampled.
WaypointsManager& LoadFloor(Stage& stage, int regionSize) {
    // The floor is 1 m thick with its centre at -0.5, so its top lies at y = 0 and it reaches from
    // -25 to 25. The inactive collider merely marks the region to sample.
    stage.Load(fmt::format(R"(map: NavMesh, WaypointsManager
  floor at=0,-0.5,0: BoxCollider size=50,1,50
  navMeshCollider active=false: BoxCollider size={0},2,{0})",
                           regionSize));
    stage.RunFrames(2);
    return *WaypointsManager::Instance;
}
}  // namespace

TEST(InfluenceGrid, SpreadsTheStrongerSideWithDecay) {
    InfluenceGrid grid({20, 10}, {-5, -5});
    // The grid starts at (-5, -5) and has 20 by 10 cells, so x runs from -5 to 14 and y from -5 to
    // 4.
    grid.SetInfluence({0, 0}, 1);
    grid.SetInfluence({2, 0}, -.5f);
    grid.SetInfluence({-5, 3}, -1);
    // A cell far outside must be dropped, without an overflow when the origin is subtracted.
    grid.SetInfluence(glm::ivec2(std::numeric_limits<int>::min()), 1);
    grid.UpdateInfluenceZones();
    // A neighbour gets .8 · e^-.1 = .723870 of the source, and a diagonal one .8 · e^-.1414 =
    // .694500. The cell (1, 0) lies between 1 and -.5, and the stronger side wins instead of the
    // sum.
    EXPECT_NEAR(grid.GetValue(1, 0), .723870, 1e-5);
    EXPECT_NEAR(grid.GetValue(-1, 1), .694500, 1e-5);
    // The source keeps a fifth of its own value, 1 · .2, as its neighbours held nothing before the
    // update.
    EXPECT_NEAR(grid.GetValue(0, 0), .2, 1e-5);
    EXPECT_NEAR(grid.GetValue(3, 0), -.723870 / 2, 1e-5);
    // Reading outside the grid gives the nearest cell, here (-5, 3), unlike writing.
    EXPECT_NEAR(grid.GetValue(-100, 3), -.2, 1e-5);
    // One update spreads by one cell only, and this one is two away.
    EXPECT_EQ(grid.GetValue(0, 2), 0);
    // The write to the far cell above was not moved into this corner.
    EXPECT_EQ(grid.GetValue(-5, -5), 0);
}

TEST(WaypointsManager, SamplesALatticeAndDrawsFromIt) {
    Stage stage;
    WaypointsManager& manager = LoadFloor(stage, 40);
    // Places lie 2 m apart, and 40 / 2 + 1 = 21 fit on each side.
    EXPECT_EQ(manager.ValidPositions().size(), 21 * 21);
    EXPECT_TRUE(WaypointsManager::Inited());
    EXPECT_EQ(stage.Logged("UpdatePositions took"), 1);
    // The nearest place is (20, 0, 20). At 1.5 m it is still found, at 2 m no longer.
    EXPECT_TRUE(manager.GetClosestPoint({21.5f, 0, 20}));
    EXPECT_FALSE(manager.GetClosestPoint({22, 0, 20}));

    std::set<std::pair<float, float>> drawn;
    for (int draw = 0; draw < 100; ++draw) {
        const glm::vec3 place = WaypointsManager::FindRandomPointNearPosition({10, 0, 10}, 3, 0, false);
        drawn.insert({place.x, place.z});
    }
    // Within 3 m of (10, 10) lie the places with x and z of 8, 10 or 12, the corners being 2.83 m
    // away. A hundred draws should meet all nine.
    EXPECT_EQ(drawn.size(), 9);
    // With no place in reach the result is the zero vector, not an error.
    EXPECT_EQ(manager.GetRandomClosePosition({100, 0, 0}, 5), glm::vec3(0));
}

TEST(WaypointsManager, AsksTheMeshItselfWhileItHasTooFewPlaces) {
    Stage stage;
    // 18 / 2 + 1 = 10 places on each side are too few for the manager to count as ready.
    EXPECT_EQ(LoadFloor(stage, 18).ValidPositions().size(), 100);
    EXPECT_FALSE(WaypointsManager::Inited());
    // The lattice ends at x = 9, so points around x = 18 can only come from the mesh.
    for (int draw = 0; draw < 30; ++draw)
        EXPECT_THAT(WaypointsManager::FindRandomPointNearPosition({18, 0, 0}, 5, 0, false).x, FloatNear(17.5f, 4.51f));

    using Transit = BotCurrentTransitWaypointsEvent;
    EXPECT_TRUE(Transit::CheckDirection({0, 0, 0}, {20, 0, 20}));
    // The goal at x = 30 lies beyond the edge of the floor at 25.
    EXPECT_FALSE(Transit::CheckDirection({0, 0, 0}, {30, 0, 0}));
    // From x = 10 the floor goes on for 35 m towards -x, but for only 15 m towards +x.
    EXPECT_TRUE(Transit::FirstDirectionLonger({10, 0, 0}, {-1, 0, 0}, {1, 0, 0}));
    EXPECT_FALSE(Transit::FirstDirectionLonger({10, 0, 0}, {1, 0, 0}, {-1, 0, 0}));
}

TEST(WaypointsManager, FindsAGoalOnTheFloorOnWhichTheBotStands) {
    Stage stage;
    stage.Load(R"(map: NavMesh places=floor,roof, WaypointsManager
  floor at=0,4.5,0: BoxCollider size=18,1,18
  roof at=0,9.5,0: BoxCollider size=18,1,18
  navMeshCollider active=false: BoxCollider size=2,2,2)");
    stage.RunFrames(2);
    // The tops of the two storeys are at 4.5 + .5 = 5 and 9.5 + .5 = 10. A goal on the other
    // storey would be 5 m off in height.
    for (const float height : {5.f, 10.f})
        EXPECT_NEAR(WaypointsManager::FindRandomPointNearPosition({0, height, 0}, 5, 0, false).y, height, .3f);
}

TEST(WaypointsManager, KeepsABotWithATargetOffTheEnemysGround) {
    Battle battle(Battle::Mode::Team);
    battle.Me().Owner().SetWorldPosition({0, 0, -8});
    battle.AddPlayer("Ann", 1, {20, 0, -8});
    battle.AddPlayer("Far from every waypoint", 1, {60, 0, -40});
    battle.Run(10);
    const InfluenceMap& map = *WaypointsManager::Instance->Owner().Get<InfluenceMap>();
    // Ground held by team 0 is negative and ground held by team 1 positive.
    EXPECT_LT(map.ValueAt({2, 0, -8}), -.3f);
    EXPECT_GT(map.ValueAt({18, 0, -8}), .3f);
    // The player at x = 60 stands outside the map and must not colour the ground at its edge.
    EXPECT_NEAR(map.ValueAt({32, 0, -40}), 0, .05f);

    for (int draw = 0; draw < 20; ++draw) {
        const float found = map.ValueAt(WaypointsManager::FindEnemyTeamClosestPoint(0));
        EXPECT_TRUE(found > 0 || found <= -.1f) << found;
        // The centre lies halfway between the two soldiers, so ground of both sides is within the
        // 6 m. Team 0 has to stay at .1 or below, and team 1, with the sign turned round, at -.1
        // or above.
        EXPECT_LE(map.ValueAt(WaypointsManager::FindRandomPointNearPosition({10, 0, -8}, 6, 0, true)), .1f);
        EXPECT_GE(map.ValueAt(WaypointsManager::FindRandomPointNearPosition({10, 0, -8}, 6, 1, true)), -.1f);
    }
}

TEST(WaypointsManager, AllSpawnPointsOfTheMapAreJoinedByWholePaths) {
    Battle battle(Battle::Mode::Team);
    for (const char* team : {"SpawnPoints_D/0", "SpawnPoints_T/0", "SpawnPoints_T/1"})
        for (const engine::SceneObject* point : engine::Scenes::Current().Root().Below(team)->Children())
            EXPECT_TRUE(engine::NavMesh::Sample(point->WorldPosition(), .3f)) << team << " " << point->Position().x;
    // A path that cannot be completed ends short of its goal, so a last corner within .1 m of the
    // place proves a whole one.
    for (const glm::vec3& place : WaypointsManager::Instance->ValidPositions())
        EXPECT_LT(glm::distance(engine::NavMesh::FindPath(battle.Me().Position(), place).corners.back(), place), .1f);
}
