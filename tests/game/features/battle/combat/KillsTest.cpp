/*
 * Follows kills from the deadly hit to their consequences: countdown and respawn, score, streaks
 * and assists, and the end of rounds in team mode. Guests send the messages of other players'
 * games, and the results are read in three places that must agree: the player's own unit, the
 * properties and events a guest has received, and the saved statistics. The TeamRounds tests also
 * let lines fall silent, since a round must neither hang on a lost player nor end on a false word.
 */
#include "backend/rooms/RoomServer.h"
#include "game/features/battle/combat/BattleKills.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/pickups/BonusDispatcher.h"
#include "game/features/battle/pickups/BonusItem.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/report/PlayerStat.h"
#include "support/Fight.h"

using namespace testing;
using Mode = Battle::Mode;
using TableState = StatTable::TableState;

namespace {

TEST(Kills, TheLoserFallsAndReturnsInvulnerableAfterTheCountdown) {
    Fight fight;
    fight.Rules().respawnTime = 5;
    Guest& ann = fight.AddPlayer();
    VehicleController& me = fight.Me();
    fight.KillMe(ann);
    EXPECT_TRUE(me.Part<SoldierAnimator>().IsDead());
    // Of the 5 s about 4.4 are left, which the countdown shows as 4.
    fight.Run(.6);
    EXPECT_THAT(fight.Read(), IsSupersetOf({"text: BACK IN BATTLE IN", "text: 4"}));
    // Hiding the table does not get rid of it for good: 4 s after the death it is expected in its
    // after-death state, with a second still to wait.
    StatTable::Hide();
    fight.Run(3.4);
    EXPECT_EQ(StatTable::State(), TableState::AfterDeath);
    EXPECT_FALSE(me.IsAvailable());
    EXPECT_EQ(fight.SeenBy(ann, "hl"), 0);

    fight.Run(1);
    EXPECT_FALSE(StatTable::OnScreen());
    EXPECT_TRUE(me.IsAvailable() && me.IsVisible() && me.IsInvulnerable());
    // A hit on an invulnerable unit takes no armor but is still added up in the statistics. The
    // same hit after the immortality time takes its full 70.
    fight.Hit(ann, 70);
    EXPECT_EQ(fight.SeenBy(ann, "hl"), me.MaxArmor());
    EXPECT_EQ(Fight::Statistic("ImmortalityTakenDamage"), 70);

    fight.Run(fight.Rules().immortalityTime);
    fight.Hit(ann, 70);
    EXPECT_EQ(me.Armor(), me.MaxArmor() - 70);
    EXPECT_THAT(fight.errors, IsEmpty());
}

TEST(Kills, AllAgreeAfterAHundredHits) {
    Fight fight;
    fight.Rules().respawnTime = 1;
    // Without this the first hits of each new life would take nothing and the count kept by the
    // loop would drift from the real armor.
    fight.Rules().immortalityTime = 0;
    Guest& ann = fight.AddPlayer();
    VehicleController& me = fight.Me();
    // Rounded down and raised by 1, so a life lasts 30 hits at most. With a maximum of 300, for
    // example, a hit takes 11 and a life 28 hits: deaths fall on hits 28, 56 and 84, and 16 more
    // go into the fourth life.
    const int damage = me.MaxArmor() / 30 + 1;
    int expectedArmor = me.MaxArmor(), deaths = 0;
    for (int hit = 0; hit < 100; ++hit) {
        fight.Hit(ann, damage);
        expectedArmor -= damage;
        if (expectedArmor > 0) continue;
        ++deaths;
        expectedArmor = me.MaxArmor();
        // Hits on a dead unit would be lost, so the next one waits for the respawn.
        fight.RunUntil([&] { return me.IsAlive(); }, 2);
    }
    fight.Run(1);
    EXPECT_EQ(deaths, 3);
    EXPECT_THAT((std::array{me.Armor(), fight.SeenBy(ann, "hl")}), Each(expectedArmor));
    EXPECT_THAT((std::array{me.Statistics().deaths, fight.SeenBy(ann, "dt")}), Each(deaths));
    EXPECT_THAT(Fight::GotBy(ann, EventId::TankKilled), SizeIs(deaths));
}

TEST(Kills, ADeathCountsOnceUntilTheNextRespawn) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    for (int life = 1; life <= 2; ++life) {
        // Only the first of the three reports counts in each life, giving one frag and one dropped
        // reward. The rewards are not picked up, so their number grows with the lives.
        for (int repeat = 0; repeat < 3; ++repeat) fight.Die(ann, fight.Me().PlayerId());
        EXPECT_EQ(Fight::Statistic("Frags"), life);
        EXPECT_EQ(std::ranges::count_if(BonusDispatcher::BonusItems(),
                                        [&](const auto& item) { return item->Info().ownerId == ann.ActorNumber(); }),
                  life);
        fight.Revive(ann);
    }
}

TEST(Kills, AKillerWhoHasLeftStillLeavesACountdown) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const int killerId = ann.ActorNumber();
    ann.Leave();
    fight.Run(0.2);
    // The hit bears the id of a player who is no longer in the room, so the death and its
    // countdown have to work without finding the killer.
    Dispatcher::Send(EventId::ShellHit, EventInfo_IIIIV(fight.Me().PlayerId(), fight.Me().Armor(), killerId, 0));
    fight.Run(fight.Rules().respawnTime + 0.5);
    EXPECT_TRUE(fight.Me().IsAlive());
    EXPECT_EQ(fight.Me().Statistics().deaths, 1);
}

TEST(Kills, WhoDiesByHisOwnMineIsNotHisOwnEnemy) {
    Fight fight;
    const int me = fight.Me().PlayerId();
    fight.Me().SetArmor(0);
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(me, me));
    EXPECT_EQ(StatTable::State(), TableState::AfterDeath);
    // Zero means that there is nobody to take revenge on.
    EXPECT_EQ(BattleKills::LastOffender(), 0);
}

TEST(Kills, KillsGiveScoreRevengeAndAStreak) {
    Fight fight;
    Guest& ann = fight.AddPlayer("Ann");
    fight.KillMe(ann);
    EXPECT_EQ(BattleKills::LastOffender(), ann.ActorNumber());
    fight.RunUntil([&] { return fight.Me().IsAlive(); }, 11);
    const auto& revenges = fight.Listen(EventId::RevengeDone);
    // Worked out before the kills, as the amount that each of the five is expected to bring.
    const int experience = BonusDispatcher::ExperienceBonusAmount(Fight::UnitOf(ann), fight.Me(), true);
    EXPECT_TRUE(experience > 0 && experience % 5 == 0) << experience;

    for (int kill = 0; kill < 5; ++kill) {
        // Only the first of these kills is a revenge, for the death above; the streak notice
        // follows the fifth.
        fight.Die(ann, fight.Me().PlayerId());
        fight.Run(2.2);
        fight.Die(ann, fight.Me().PlayerId());  // she is out of the fight by now
        fight.Revive(ann);
    }
    EXPECT_THAT(fight.hud.notices, ElementsAre("Kill: Ann", _, _, _, "Kill: Ann", "Five in a row!"));
    EXPECT_THAT(revenges, SizeIs(1));
    EXPECT_EQ(fight.SeenBy(ann, "kl"), 5);
    EXPECT_EQ(fight.SeenBy<float>(ann, "sc"), 5 * experience);
    EXPECT_EQ(fight.Me().Statistics().score, 5 * experience);
    EXPECT_EQ(Fight::Statistic("Frags"), 5);
}

TEST(Kills, OfTheLastSecondsReachTheOthersBeforeTheirFinalTables) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    // The argument is negative and shortens the battle: with 300 s remaining it would be -298,
    // which leaves 2 s.
    BattleController::Instance->Clock().ProlongGameForFree(float(2 - BattleController::TimeRemaining()));
    fight.Die(ann, fight.Me().PlayerId());
    fight.Run(0.6);
    EXPECT_EQ(fight.SeenBy(ann, "kl"), 1);
}

TEST(Kills, BringTheirExperienceAlsoWhenTheConnectionBreaks) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const int experience = BonusDispatcher::ExperienceBonusAmount(Fight::UnitOf(ann), fight.Me(), true);
    fight.Run(2);
    fight.Die(ann, fight.Me().PlayerId());
    // The line is cut before another frame has run, so the kill and its experience must be kept on
    // the player's side and be saved when he drops out of the battle.
    fight.server.Rooms().FaultsOf(fight.Client().LocalPlayer().UserId()).isCut = true;
    fight.RunUntil([] { return !BattleController::PlayerInBattle(); }, 5);
    EXPECT_EQ(std::tuple(Fight::Statistic("Frags"), Fight::Statistic("EarnedExperience")), std::tuple(1, experience));
    EXPECT_GE(Fight::Statistic("PlayedTime"), 2);
}

TEST(Kills, AnAssistNeedsItsShareOfTheDamageSinceTheLastDeath) {
    Fight fight;
    fight.Rules().minPercentageDamageForAssist = 0.25f;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    // The share is 24 of 99, or 24.2 percent, in the first two lives and 25 of 100, just enough,
    // in the third. Damage must be forgotten at each death: carried over, the third life would
    // have 73 of 298, only 24.5 percent, and bring no assist.
    for (const int myDamage : {24, 24, 25}) {
        ann.Call(Fight::ViewOf(ann), "CountKillAssist", {myDamage, fight.Me().PlayerId()});
        ann.Call(Fight::ViewOf(ann), "CountKillAssist", {75, bob.ActorNumber()});
        fight.Die(ann, bob.ActorNumber());
        fight.Revive(ann);
    }
    EXPECT_THAT(fight.hud.notices, ElementsAre("Assist: Ann"));
    const int experience = BonusDispatcher::ExperienceBonusAmount(Fight::UnitOf(ann), fight.Me(), true);
    EXPECT_FLOAT_EQ(fight.SeenBy<float>(ann, "sc"), fight.Rules().percentageExpForAssist * float(experience));
}

TEST(Kills, ADeathWhileWaitingToLeaveIsShownWhenThePlayerStays) {
    Fight fight;
    fight.Rules().respawnTime = 8;
    Guest& ann = fight.AddPlayer();
    StatTable::OnExitToHangarClick();
    fight.KillMe(ann);
    fight.Run(3);
    EXPECT_EQ(StatTable::State(), TableState::ExitWaiting);
    // The countdown has been running since the death, behind the waiting to leave: 3 + 3.5 + 1.5
    // makes the 8 s of the respawn time.
    fight.Take("--click btnStay --wait 3.5");
    EXPECT_EQ(StatTable::State(), TableState::AfterDeath);
    fight.Run(1.5);
    EXPECT_TRUE(fight.Me().IsAlive()) << "the three seconds of waiting count";
}

/// The fight goes on while the lines of these players are alive.
void RunWith(Fight& fight, double seconds, std::initializer_list<Guest*> players) {
    // One message per second is sent for each listed player, and a fraction of a second counts as
    // a whole one. Players left out fall silent.
    for (double passed = 0; passed < seconds; ++passed) {
        for (Guest* player : players)
            player->Stream(Fight::ViewOf(*player), {glm::vec3(0), glm::quat(1, 0, 0, 0), glm::vec2(0), glm::vec2(0),
                                                    glm::vec3(9), glm::vec3(9)});
        fight.Run(1);
    }
}

TEST(TeamRounds, TheDeadWaitUntilASideIsWipedOut) {
    Fight fight(Mode::Team);
    const int myTeam = fight.Me().TeamId();
    Guest &mate = fight.AddPlayer("Mate", myTeam), &foe = fight.AddPlayer("Foe", 1 - myTeam);
    fight.KillMe(foe);
    // Both lines are kept alive, since a silent mate would stop counting as the last of his side
    // and the round would end. In team mode 15 s bring no respawn while he stands.
    RunWith(fight, 15, {&mate, &foe});
    EXPECT_TRUE(fight.Me().IsDead());
    EXPECT_THAT(fight.Read(), Contains("text: WAITING FOR THE ROUND TO END"));

    // The mate was the last of the player's side, so this wipes it out and the other team wins,
    // though the shot was the player's own.
    fight.Die(mate, fight.Me().PlayerId());
    fight.Run(4.2);
    EXPECT_THAT(Fight::GotBy(foe, EventId::TeamWin), ElementsAre(fmt::format("EventInfo_I: int1 = {}", 1 - myTeam)));
    EXPECT_TRUE(fight.Me().IsAlive());
    EXPECT_FALSE(StatTable::OnScreen());
    EXPECT_EQ(Fight::Statistic("Frags"), 0) << "a team-mate is no kill";
}

TEST(TeamRounds, DoNotWaitForTheLastOfASideWhoseLineIsDead) {
    Fight fight(Mode::Team);
    const int myTeam = fight.Me().TeamId();
    Guest &fallen = fight.AddPlayer("Fallen", 1 - myTeam), &last = fight.AddPlayer("Last", 1 - myTeam);
    const auto wins = [&] { return Fight::GotBy(fallen, EventId::TeamWin); };
    RunWith(fight, 2, {&last});
    // A silent line alone ends nothing: with no dead player there is nobody whom the silence keeps
    // waiting.
    fight.Run(15);
    EXPECT_THAT(wins(), IsEmpty()) << "nobody waits";

    RunWith(fight, 2, {&last});
    // Now a dead player depends on the silent one. The round is still open 7 s later and decided 4
    // s after that, once, while the silent soldier himself remains alive.
    fight.Die(fallen, fight.Me().PlayerId());
    fight.Run(7);
    EXPECT_THAT(wins(), IsEmpty()) << "he may come back";
    fight.Run(4);
    EXPECT_THAT(wins(), ElementsAre(fmt::format("EventInfo_I: int1 = {}", myTeam)));
    fight.Run(15);
    EXPECT_THAT(wins(), SizeIs(1));
    EXPECT_TRUE(Fight::UnitOf(last).IsAlive());
}

TEST(TeamRounds, WhoseLineComesBackFightsInTheNextOne) {
    Battle battle(Mode::Team, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host, 0));
    battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
    // The guest hosts this battle and gives the player team 1, so the win of team 0 below is a
    // loss for the player.
    battle.SendFrom(host, EventId::TakeYourTeamId, EventInfo_I(1));
    battle.Take("--until battle --wait 3");
    VehicleController& me = battle.Me();

    backend::ConnectionFaults& faults = battle.server.Rooms().FaultsOf(battle.Client().LocalPlayer().UserId());
    faults.isSilent = true;
    battle.Run(12);
    // The death, the respawn of all and the end of the round are sent while the player's line is
    // silent. A second after it speaks again he is still dead; he has to stand with full armor 4 s
    // later, without announcing a win himself.
    battle.SendFrom(host, EventId::ShellHit, EventInfo_IIIIV(me.PlayerId(), me.MaxArmor(), host.ActorNumber(), 0));
    battle.SendFrom(host, EventId::MassRespawn, EventInfo_SimpleEvent());
    battle.SendFrom(host, EventId::TeamWin, EventInfo_I(0));
    battle.Run(5);
    faults.isSilent = false;
    battle.Run(1);
    EXPECT_TRUE(me.IsDead());
    battle.Run(4);
    EXPECT_EQ(me.Armor(), me.MaxArmor());
    EXPECT_TRUE(me.IsAvailable() && me.IsVisible());
    EXPECT_FALSE(StatTable::OnScreen());
    EXPECT_THAT(Battle::GotBy(host, EventId::TeamWin), IsEmpty());
}

/// The master may hand his role to somebody who is still on his way in, and who then owns the bots.
TEST(TeamRounds, EndAlsoWhenTheirMasterHasNoSoldierYet) {
    Battle battle(Mode::Team, Battle::Start::InHangar);
    Guest &host = battle.AddHost(), &foe = battle.AddGuest().Join("Host");
    battle.Spawn(host, Battle::Describe(host, 0));
    battle.Spawn(foe, Battle::Describe(foe, 1));
    // Published armor of 0 marks the foe as dead, which leaves team 0 as the only side standing.
    foe.client.LocalPlayer().SetCustomProperties({{"hl", 0}});
    battle.Depart().RunUntil([&] { return !Battle::GotBy(host, EventId::FirstRequestToMaster).empty(); });
    // Called while the player has no vehicle yet, so deciding the round must not depend on one.
    BattleController::Instance->AfterCountdown();
    battle.Run(1.2);
    EXPECT_FALSE(BattleController::MyVehicle());
    EXPECT_THAT(Battle::GotBy(host, EventId::TeamWin), ElementsAre("EventInfo_I: int1 = 0"));
}

TEST(TeamRounds, APlayerIsBelievedOnlyWhenTheRoundHasReallyEnded) {
    Fight fight(Mode::Team);
    const int myTeam = fight.Me().TeamId();
    Guest& foe = fight.AddPlayer("Foe", 1 - myTeam);
    const auto &respawns = fight.Listen(EventId::MassRespawn), &wins = fight.Listen(EventId::TeamWin),
               &clearings = fight.Listen(EventId::DestroyAllConsumableObjects);
    // Sends the three messages that close a round and returns running totals, so each check below
    // includes what earlier calls have added.
    const auto announce = [&](int winner) {
        fight.SendFrom(foe, EventId::MassRespawn, EventInfo_SimpleEvent());
        fight.SendFrom(foe, EventId::TeamWin, EventInfo_I(winner));
        fight.SendFrom(foe, EventId::DestroyAllConsumableObjects, EventInfo_SimpleEvent());
        return std::array{respawns.size(), wins.size(), clearings.size()};
    };
    // The foe is still alive, so all three messages are ignored, with a single log line between
    // them.
    EXPECT_THAT(announce(myTeam), ElementsAre(0, 0, 0));
    EXPECT_EQ(fight.Logged("round's end that has not come"), 1);

    // His game announces the end before it has published his armor.
    fight.SendFrom(foe, EventId::TankKilled, EventInfo_II(foe.ActorNumber(), fight.Me().PlayerId()));
    // The respawn and the clearing are accepted, as the round is over, but a win for the side that
    // was wiped out is not.
    EXPECT_THAT(announce(1 - myTeam), ElementsAre(1, 0, 1)) << "the loser claims the win";
    EXPECT_THAT(announce(myTeam), ElementsAre(2, 1, 2));

    // With the foe alive again the next round is on, and the same announcement is refused once
    // more: respawns and wins stay at 2 and 1.
    fight.Revive(foe);
    fight.Run(7);
    EXPECT_THAT(announce(myTeam), ElementsAre(2, 1, 3)) << "only the player's own clearing has been added";
}

}  // namespace
