#include <gmock/gmock.h>

#include "game/features/battle/hud/StatTable.h"
#include "game/features/report/BattleServer.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/QuestsInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Battle.h"
#include "support/Hud.h"

using namespace testing;
using engine::Json;

namespace {

TEST(GoalsInBattle, TheCardAgreesWithTheHudAndTheQuestIsPaid) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.server.Configure(Json::Parse(R"({"rewards":{"tasks":[{"action":"kill","figure":"frags","Easy":5}],"quests":[
        {"type":"MaxKillsInARowPerBattle","name":"MaxKillsInARowPerBattle","figure":"maxKillsInARow","amounts":[2]}]}})"));
    battle.server.SetDaysAhead(1);
    auto& profile = battle.Get<ProfileInfo>();
    profile.SaveToServer();
    battle.RunUntil([] { return QuestsInfo::Quests().size() == 1; });

    battle.Enter();
    for (const char* count : {"(1 / 2)", "(2 / 2)"}) {
        Guest& victim = battle.AddPlayer(count);
        battle.Run(2);
        battle.SendFrom(victim, EventId::TankKilled, EventInfo_II(victim.ActorNumber(), battle.Me().PlayerId()));
        EXPECT_THAT(Hud::Text("questProgress"), EndsWith(count));
    }
    EXPECT_THAT(battle.Read(), Contains("text: Kill enemies (2/5)"));
    EXPECT_FALSE(QuestsInfo::IsAllQuestsCompleted());  // the battle has only a copy

    battle.Take("--hold Escape 0.1 --click btnLeave --until results");
    EXPECT_TRUE(QuestsInfo::IsAllQuestsCompleted());
    EXPECT_EQ(profile.Gold(), 5003);
    GUIPager::SetActivePage("Quests");
    EXPECT_THAT(battle.Read(), Contains("text: Kill enemies (3)"));

    battle.Get<Http::BattleServer>().PrepareToBattle();
    EXPECT_EQ(battle.Get<Http::BattleServer>().quest, nullptr);
}

}  // namespace
