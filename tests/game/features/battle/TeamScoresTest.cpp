/*
 * Checks how the two teams' scores are summed from each player's "sc" property, published by the
 * master under TEAM_SCORES and shown in BattleStanding. A test gives somebody a score, lets the
 * battle run so that it is counted, then compares the local display with the copy on a guest's
 * client. The cases turn on players who leave, join late or inherit the master's job.
 */
#include <gmock/gmock.h>

#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleStanding.h"
#include "support/Fight.h"

using RoomProperties::TEAM_SCORES;
using testing::ElementsAre;
using Mode = Battle::Mode;

namespace {

// Ordered by side, the friends first, while TEAM_SCORES is ordered by team id, so the two can be
// mirror images.
std::vector<float> Shown() { return {*BattleStanding::FriendTeamScore, *BattleStanding::EnemyTeamScore}; }

/// The two scores as another player's client has them.
std::vector<int> SeenBy(const Guest& guest) {
    // The sums must have been published before this is called, as neither the room, the array nor
    // its entries are checked before use.
    const auto* scores = realtime::Find<realtime::Array>(guest.client.CurrentRoom()->CustomProperties(), TEAM_SCORES);
    return {*scores->at(0).As<int>(), *scores->at(1).As<int>()};
}

// The score is a total and not a gain: 60 and then 85 leave 85. The pause gives the master time to
// count it.
void Score(Battle& battle, Guest& guest, float score) {
    guest.client.LocalPlayer().SetCustomProperties({{"sc", score}});
    battle.Run(.3);
}

TEST(TeamScores, KeepWhatWasEarnedByWhoHasLeftBeforeTheLastOneJoins) {
    Fight fight(Mode::Team);
    const int foes = 1 - fight.Me().TeamId();
    Guest& ann = fight.AddPlayer("Ann", foes);
    Score(fight, ann, 60);
    Score(fight, ann, 85);
    ann.Leave();
    fight.Run(.3);

    Guest& bob = fight.AddPlayer("Bob", foes);
    Score(fight, bob, 50);
    // Ann's 85 outlive her stay, and Bob's 50 bring the team to 135.
    EXPECT_THAT(Shown(), ElementsAre(0, 135));
    EXPECT_EQ(SeenBy(bob)[foes], 135);

    // Bob is not the master, so the true sums must replace his within half a second.
    bob.client.CurrentRoom()->SetCustomProperties({{TEAM_SCORES, realtime::Array{900, 900}}});
    fight.Run(.5);
    EXPECT_THAT(Shown(), ElementsAre(0, 135));
    EXPECT_EQ(SeenBy(bob)[foes], 135) << "only the master counts";
}

TEST(TeamScores, AreReportedAsTheyWereWhenThePlayersTimeRanOut) {
    Fight fight(Mode::Team);
    Guest& ann = fight.AddPlayer("Ann", fight.Me().TeamId());
    Score(fight, ann, 20);
    BattleController::EndBattle(EndBattleCause::Timeouted);
    EXPECT_EQ(*BattleStanding::MyVehicleRank, 2);
    // Her 70 come after the end, so the team keeps the 20 that it had.
    Score(fight, ann, 70);
    EXPECT_THAT(Shown(), ElementsAre(20, 0));
}

TEST(TeamScores, AreTheRoomsForWhoJoinsLateAndForTheNextMaster) {
    Battle battle(Mode::Team, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    const int hostId = host.ActorNumber();
    battle.Spawn(host, Battle::Describe(host, 0));
    host.client.LocalPlayer().SetCustomProperties({{"sc", 100.f}});
    // The team sums come first, then pairs of an actor number and the score already counted for
    // him: 100 of team 0's 185 are the host's.
    host.client.CurrentRoom()->SetCustomProperties({{TEAM_SCORES, realtime::Array{185, 85, hostId, 100}}});
    battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
    battle.SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(1));
    battle.Until("battle", 60);
    EXPECT_THAT(Shown(), ElementsAre(85, 185));

    using realtime::Array;
    // None of these is two whole, non-negative sums followed by full pairs, so the last good
    // scores have to stay.
    for (const realtime::Value& nonsense :
         {realtime::Value(7), realtime::Value(Array{}), realtime::Value(Array{1}), realtime::Value(Array{1, 2, 3}),
          realtime::Value(Array{-1, 2}), realtime::Value(Array{1.f, 2.f})}) {
        host.client.CurrentRoom()->SetCustomProperties({{TEAM_SCORES, nonsense}});
        battle.Run(.2);
        EXPECT_THAT(Shown(), ElementsAre(85, 185));
    }

    Guest& ann = battle.AddPlayer("Ann", 1);
    Score(battle, host, 120);  // and he goes before he has counted that
    host.Leave();
    battle.Run(.3);
    // Only what the host gained since his counted 100 is added: 185 + (120 - 100) = 205.
    EXPECT_THAT(Shown(), ElementsAre(85, 205));
    Score(battle, ann, 30);
    EXPECT_THAT(Shown(), ElementsAre(115, 205));
    EXPECT_THAT(SeenBy(ann), ElementsAre(205, 115));
    EXPECT_THAT(battle.errors, testing::IsEmpty());
}

}  // namespace
