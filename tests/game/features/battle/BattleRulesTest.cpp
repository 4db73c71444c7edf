#include <gmock/gmock.h>

#include "game/features/battle/core/BattleWallet.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/Quest.h"
#include "support/Fight.h"
#include "support/Hud.h"

namespace {

TEST(BattleRules, HoldWithoutThePanelsThatShowThem) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    const auto quest = fight.Get<Http::BattleServer>().quest =
        std::make_shared<Quest>(Quest{Quest::Type::Collect, "Deaths", 1});
    for (const char* panel : {"topPanel", "statTable", "goals"}) Hud::Object(panel).DestroyNow();

    const int gold = fight.Get<ProfileInfo>().Gold();
    Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(3));
    EXPECT_TRUE(BattleWallet::Instance->SpendGold(1));
    EXPECT_EQ(BattleWallet::Instance->CurrentClientGold(), gold + 2);

    fight.KillMe(ann);
    fight.Run(.5);
    EXPECT_TRUE(fight.Me().IsDead() && quest->isComplete);
    fight.RunUntil([&] { return !fight.Me().IsDead(); }, fight.Rules().respawnTime + 1);

    fight.Die(ann, fight.Me().PlayerId());
    BattleController::EndBattle(EndBattleCause::Timeouted);
    fight.RunUntil([&] { return !fight.Get<GameData>().InBattle(); }, 10);
    EXPECT_EQ(*BattleStanding::MyVehicleRank, 1);
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

}  // namespace
