/*
 * Plays two battles on a local test server and checks that goals counted during a battle agree
 * with what the hangar shows afterwards. The first battle has one kill task and one kills-in-a-row
 * quest, and compares HUD, card and profile before and after leaving. The second deals one task
 * for each of ten actions, triggers them all, and compares the progress in the profile with the
 * steps that HudCounts has summed from BattleTaskUpdated events. In both, the comparison with the
 * profile has to wait until the results page is reached.
 */
#include <gmock/gmock.h>

#include "backend/World.h"
#include "engine/text/Strings.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleTaskAction.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/QuestsInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Fight.h"
#include "support/Hud.h"

using namespace testing;
using engine::Json;

namespace {

TEST(GoalsInBattle, TheCardAgreesWithTheHudAndTheQuestIsPaid) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.server.Configure(Json::Parse(R"({"rewards":{"tasks":[{"action":"kill","figure":"frags","Easy":5}],"quests":[
        {"type":"MaxKillsInARowPerBattle","name":"MaxKillsInARowPerBattle","figure":"maxKillsInARow","amounts":[2]}]}})"));
    // The configured goals are not in the profile at once: the day is moved on, the profile saved,
    // and the test waits for the single quest before it enters the battle.
    battle.server.SetDaysAhead(1);
    auto& profile = battle.Get<ProfileInfo>();
    profile.SaveToServer();
    battle.RunUntil([] { return QuestsInfo::Quests().size() == 1; });

    battle.Enter();
    for (const char* count : {"Kills in a row: 1 / 2", "Kills in a row: 2 / 2"}) {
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
    // The same task is worded differently here: 2 of 5 kills in the battle becomes 5 - 2 = 3 left
    // in the hangar.
    EXPECT_THAT(battle.Read(), Contains("text: Kill enemies (3 left)"));

    battle.Get<Http::BattleServer>().PrepareToBattle();
    EXPECT_EQ(battle.Get<Http::BattleServer>().quest, nullptr);
}

/// Sums the steps that the HUD is told of, by action.
struct HudCounts : engine::Service {
    // One action may be reported many times, so amounts are added up; a missing key starts from 0.
    void OnTaskUpdated(const TaskEvent& update) { steps[BattleTaskAction(update.action)] += update.amount; }
    std::map<BattleTaskAction, int> steps;
};

TEST(GoalsInBattle, TheServerCountsEachActionAsTheHudDoes) {
    using enum Novaru::Core::Enums::BonusType;
    Fight fight;
    const int playerId = fight.Get<ProfileInfo>().profileId;
    // The slot index is the array's size before the addition, so the slots run from 0 to 9. The
    // amount of 9999 is far more than this battle yields, so no task is finished and its progress
    // stays comparable.
    Json tasks = Json::Array();
    for (const char* action : {"kill", "revenge", "shoot", "earnSilver", "earnExperience", "earnHeal", "earnFuel",
                               "earnAttackBooster", "earnReloadSpeedBooster", "earnMoveSpeedBooster"})
        tasks.Add(Json::Object({{"slotIndex", tasks.Size()}, {"action", action}, {"amount", 9999}}));
    fight.server.Visit([&](backend::World& world) {
        backend::Account account = world.accounts.FindById(playerId).value();
        account.profile.Set("DailyTasks", Json::Object({{"tasks", tasks}}));
        world.accounts.Store(account);
        world.battleRules.Edit("limits").Set("secondsPerGain", 0);
    });
    auto& hud = fight.services.Create<HudCounts>();
    Dispatcher::Subscribe(EventId::BattleTaskUpdated, engine::On<&HudCounts::OnTaskUpdated>(&hud));

    Guest& offender = fight.AddPlayer();
    fight.Rules().respawnTime = 1;
    fight.Take("--wait 1 --hold Space 1 --wait 5");
    // The order matters for "revenge": the offender has to kill the player first, and the player
    // needs the shortened respawn before striking back.
    fight.KillMe(offender);
    fight.Run(3);
    fight.Die(offender, fight.Me().PlayerId());
    for (const auto type : {Silver, Experience, Health, Health, Fuel, Attack, Reload, Boost})
        Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(type), 10, fight.Me().PlayerId()));
    fight.Take("--wait 1 --hold Escape 0.1 --click btnLeave --until results");

    const Json counted = fight.Get<ProfileInfo>().questsDict["tasks"];
    ASSERT_EQ(counted.Size(), tasks.Size());
    for (const Json& task : counted.Items()) {
        const std::string action = task["action"].AsString();
        const int steps = hud.steps[engine::FromNameIgnoringCase<BattleTaskAction>(action).value()];
        // Without this check an action that nobody counted would pass as 0 equal to 0.
        EXPECT_GT(steps, 0) << action;
        EXPECT_EQ(task["progress"].IntegerOr(0), steps) << action;
    }
}

}  // namespace
