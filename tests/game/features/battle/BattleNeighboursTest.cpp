// What the battle's core tells the gold rush and the markers over the units.
#include <gmock/gmock.h>

#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/hud/marks/TankIndicator.h"
#include "game/features/battle/hud/marks/TankIndicators.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "support/Battle.h"

using namespace testing;

namespace {

std::vector<int> Marked() {
    std::vector<int> playerIds{1, 2, 3};
    std::erase_if(playerIds, std::not_fn(TankIndicators::GetIndicator));
    return playerIds;
}

TEST(BattleNeighbours, ThePotFollowsTheRoomAndGetsHalfOfEachProlonging) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.Enter().AddPlayer();
    const auto room = battle.Client().CurrentRoom();
    room->SetCustomProperties({{"stake", "much"}, {"goldLeader", 2}, {"awardPermission", true}});
    room->SetCustomProperties({{"stake", 6}});
    battle.Run(0.2);
    EXPECT_EQ(std::tuple(TankIndicators::GetIndicator(2)->Award(), GoldRush::AwardPermission()), std::tuple(6, true));

    for (int count = 0; count < 2; ++count) BattleController::Instance->Clock().ProlongGameForMoney();
    EXPECT_EQ(GoldRush::TotalStake(), 6 + 2 + 4);
    BattleController::ExitToHangar(true, "no cause");
    battle.RunUntil(BattleController::BattleIsOver);
    EXPECT_EQ(GoldRush::TotalStake(), 0);
}

TEST(BattleNeighbours, EveryOtherUnitHasAMarkerWhileItIsThere) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host));
    battle.Enter().AddPlayer();
    EXPECT_THAT(Marked(), ElementsAre(1, 3));
    host.Leave();
    battle.Run(0.2);
    EXPECT_THAT(Marked(), ElementsAre(3));
}

}  // namespace
