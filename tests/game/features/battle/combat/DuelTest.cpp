/*
 * Covers a duel from trigger to counted kill, the asset loads it may cause, and the list of flying
 * shells. Guests have no game of their own here, so a test fires real shots at them, reads the
 * hits that were reported, and then calls DieOfHits to answer as the victim's game would. The kill
 * is scored only from that answer.
 */
#include "engine/storage/Resources.h"
#include "game/features/battle/shells/Shell.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/events/PhotonEventAdapter.h"
#include "game/features/report/PlayerStat.h"
#include "realtime/objects/NetworkView.h"
#include "support/AssetWatch.h"
#include "support/FiringRange.h"

namespace {

/// Does what the victim's own game would do once the hits that have reached him add up to his armor.
void DieOfHits(Guest& victim, int killerId) {
    const auto kill = std::make_shared<EventInfo_II>(victim.ActorNumber(), killerId);
    // A death travels as two messages from the victim's client: the TankKilled event, victim first
    // and killer second, and then the Death call on the victim's own view.
    victim.client.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE,
                             realtime::Custom{PhotonEventAdapter{EventId::TankKilled, kill}});
    victim.Call(Battle::UnitOf(victim).NetworkView()->ViewId(), "Death", {victim.ActorNumber()});
}

TEST(Duel, TheVictimFallsSoonAfterTheDecidingShotAndTheShooterGetsTheKill) {
    FiringRange range;
    Guest& ann = range.AddTarget();
    VehicleController& victim = Battle::UnitOf(ann);
    victim.SetArmor(10);
    range.PutUnderSight(victim, victim.AimPoint());

    // Taken before the trigger is pulled, so the 0.3 s below spans the shot, its report and the
    // fall.
    const double shotAt = engine::Time().scaled;
    range.SetTrigger(true);
    range.RunFrames();
    range.SetTrigger(false);
    range.RunUntil([&] { return !FiringRange::HitsOn(ann).empty(); }, 1);
    EXPECT_EQ(FiringRange::HitsOn(ann).front().int2, 10);
    DieOfHits(ann, range.Me().PlayerId());
    range.RunUntil([&] { return victim.Part<SoldierAnimator>().IsDead(); }, 1);
    EXPECT_LT(engine::Time().scaled - shotAt, 0.3);

    range.Click();
    range.Run(2.2);
    EXPECT_EQ(FiringRange::HitsOn(ann).size(), 1) << "a body stops no shot";
    EXPECT_EQ(range.Me().Statistics().kills, 1);
}

TEST(Duel, TheFirstShotsAndDeathsLoadNothing) {
    FiringRange range;
    Guest &ann = range.AddTarget(), &bob = range.AddTarget("Bob");
    VehicleController& victim = Battle::UnitOf(ann);
    // The watch starts after both guests have joined, so the loads under test are those of the
    // first shot, kill, death and return.
    AssetWatch assets;

    range.PutUnderSight(victim, victim.AimPoint());
    range.Click();
    DieOfHits(ann, range.Me().PlayerId());
    range.Take("--look 0 300");
    range.Click();
    const int me = range.Me().PlayerId();
    // The second number is the damage, here the player's whole armor, so one hit kills him.
    // Waiting for invulnerability then takes the test through his respawn too.
    range.SendFrom(bob, EventId::ShellHit, EventInfo_IIIIV(me, range.Me().Armor(), bob.ActorNumber(), 0));
    range.RunUntil([&] { return range.Me().IsInvulnerable(); }, 11);
    EXPECT_THAT(assets.TakeOpened(), testing::Each(testing::MatchesRegex("Bonus.*scene")))
        << "only the short text from which each dropped reward is made";

    // Each also accepts an empty list, so this deliberate read proves that the watch does notice a
    // file being opened. Only this one is listed, because TakeOpened has emptied the list before.
    engine::Resources::Current().Read("models/colors.txt");
    EXPECT_THAT(assets.TakeOpened(), testing::ElementsAre("colors.txt"));
}

TEST(Shell, ATrackedOneIsListedUnderItsOwnerWhileItFlies) {
    Battle battle;
    const VehicleController& owner = Battle::UnitOf(battle.AddPlayer());
    const auto& shots = battle.Listen(EventId::MyTankShots);
    auto& missile =
        *battle.Load("Rocket(Clone): ShellItem ownerTracking=true, SACLOSMissile shellItem=self").Get<Shell>();
    // The owner is the guest, so the shell is listed under id 2 and no MyTankShots is sent. Its
    // printed name is the object's without the (Clone) ending.
    missile.Activate(owner, 5, 0, 0, ShellType::Missile_SACLOS);
    EXPECT_EQ(Shell::SelectFirstShellOrDefault<SACLOSMissile>(owner.PlayerId()), &missile);
    EXPECT_FALSE(Shell::SelectFirstShellOrDefault<Shell>(0));
    EXPECT_EQ(missile.ToString(), "Shell { shellName = Rocket, shellType = Missile_SACLOS, ownerId = 2 }");
    EXPECT_TRUE(shots.empty()) << "it is not the player's";

    // Going back to the pool must take the shell off the list, or a lookup by owner would still
    // find one that no longer flies.
    missile.OnReturnedToPool();
    EXPECT_FALSE(Shell::SelectFirstShellOrDefault<Shell>(owner.PlayerId()));
}

}  // namespace
