// What the battle's core tells the gold rush and the markers over the units.
#include <gmock/gmock.h>

#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/hud/TankIndicators.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "support/Battle.h"

using namespace testing;

namespace {

struct Markers : engine::Service, TankIndicators {
    void FillPool() override {}
    void TargetTakesHit(int, int, const glm::vec3&) override {}
    void AddIndicator(VehicleController& unit) override { playerIds.insert(unit.PlayerId()); }
    void RemoveIndicator(int playerId) override { playerIds.erase(playerId); }
    void SetGoldRushAward(int gold) override { award = gold; }
    void SetGoldRushLeader(int playerId) override { leader = playerId; }

    std::set<int> playerIds;
    int award = 0, leader = 0;
};

TEST(BattleNeighbours, ThePotFollowsTheRoomAndGetsHalfOfEachProlonging) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    const Markers& markers = battle.services.Bind<Markers, TankIndicators>();
    const auto room = battle.Enter().AddPlayer().client.CurrentRoom();
    room->SetCustomProperties({{"stake", "much"}, {"goldLeader", 2}, {"awardPermission", true}});
    room->SetCustomProperties({{"stake", 6}});
    battle.Run(0.2);
    EXPECT_EQ(std::tuple(markers.award, markers.leader, GoldRush::AwardPermission()), std::tuple(6, 2, true));

    for (int count = 0; count < 2; ++count) BattleController::Instance->Clock().ProlongGameForMoney();
    EXPECT_EQ(GoldRush::TotalStake(), 6 + 2 + 4);
    BattleController::ExitToHangar(true, "no cause");
    battle.RunUntil(BattleController::BattleIsOver);
    EXPECT_EQ(GoldRush::TotalStake(), 0);
}

TEST(BattleNeighbours, EveryOtherUnitHasAMarkerWhileItIsThere) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    const Markers& markers = battle.services.Bind<Markers, TankIndicators>();
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host));
    battle.Enter().AddPlayer();
    EXPECT_THAT(markers.playerIds, ElementsAre(1, 3));
    host.Leave();
    battle.Run(0.2);
    EXPECT_THAT(markers.playerIds, ElementsAre(3));
}

}  // namespace
