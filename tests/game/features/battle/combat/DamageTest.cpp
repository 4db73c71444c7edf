/*
 * Checks the way of a hit from the queue of ShellHitDispatcher through the room to the game that
 * owns the victim, which alone takes off the armor. For a bot that game is the master's. The later
 * tests let guests send events and calls by hand, to check which of them a game accepts about its
 * own unit. Statistics, the room's properties and the events that the guests received serve as
 * evidence, as they show what each side has learnt.
 */
#include "backend/rooms/RoomServer.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/shells/ShellHitDispatcher.h"
#include "game/features/battle/units/IBotServices.h"
#include "game/features/battle/units/damage/UnitHealth.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Fight.h"

using namespace testing;

namespace {

TEST(Damage, TheVictimDecidesWhatAHitCosts) {
    Fight fight;
    VehicleController& victim = Fight::UnitOf(fight.AddPlayer());
    // A critical hit costs three times the 1000, and a newbie takes half. A ratio of 0 counts like
    // 1 and does not make the unit invulnerable. The last case is 1000 · 3 · .5 = 1500.
    const struct {
        bool isCritical, isNewbie;
        float ratio;
        int mean;
    } CASES[] = {{false, false, 1, 1000},
                 {true, false, 1, 3000},
                 {false, true, 1, 500},
                 {false, false, 0, 1000},
                 {true, false, 0.5f, 1500}};
    for (const auto& [isCritical, isNewbie, ratio, mean] : CASES) {
        Battle::DataOf(victim).newbie = isNewbie;
        victim.SetTakenDamageRatio(ratio);
        // The set is sorted, so its ends are the smallest and the largest share. Damage scatters
        // by 9 % to either side, and 300 draws come close enough to both limits for the tolerance
        // of .012.
        std::set<double> shares;
        for (int i = 0; i < 300; ++i)
            shares.insert(double(victim.TakeHit({.damage = victim.CalcDamage(1000, isCritical)})) / mean);
        EXPECT_NEAR(*shares.begin(), 0.91, 0.012) << mean;
        EXPECT_NEAR(*shares.rbegin(), 1.09, 0.012) << mean;
    }
}

TEST(Damage, AShieldHalvesEveryHit) {
    Fight fight;
    VehicleController& victim = Fight::UnitOf(fight.AddPlayer());
    victim.SetTakenDamageRatio(.5f);
    // Goes through every type there is, so a new one is tested too.
    for (const ShellType type : engine::ValuesOf<ShellType>())
        EXPECT_EQ(victim.TakeHit({.damage = 100, .shellType = type}), 50) << engine::NameOf(type);
}

TEST(Damage, SomeKindsOfUnitsAreHurtByWeaponsOnly) {
    Fight fight;
    const VehicleController& victim = Fight::UnitOf(fight.AddPlayer());
    // TakeHit can be called on a const unit: it works out the cost and leaves the armor alone, so
    // the calls do not influence each other.
    const auto takes = [&](ShellType type) { return victim.TakeHit({.damage = 100, .shellType = type}); };
    EXPECT_EQ(takes(ShellType::Turret), 100);
    // A rotating turret in the catalogue entry is what makes the unit one of these kinds. The
    // turret's hit that cost 100 just before now costs nothing.
    ShopItemPool<VehicleInfo>::Find(victim.VehicleId())->turretRotationSpeed = 1;
    for (const ShellType type : {ShellType::Landmine, ShellType::Grenade, ShellType::Turret, ShellType::ExplosiveDrone})
        EXPECT_EQ(takes(type), 0) << engine::NameOf(type);
    EXPECT_EQ(takes(ShellType::Usual), 100);
}

TEST(Damage, QueuedHitsGoInOrderToTheVictimsOwnerAndAreCapped) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    const int me = fight.Me().PlayerId();
    Fight::UnitOf(ann).SetArmor(120);
    // Loads a second dispatcher beside the battle's own. It has to report itself and must not send
    // the queued hits twice.
    fight.Load("second: ShellHitDispatcher");
    // Of four queued hits three arrive, as there is no player 77 in the room.
    ShellHitDispatcher::AccumulateDamage(ann.ActorNumber(), me, 500, {}, ShellType::Usual);
    ShellHitDispatcher::AccumulateDamage(77, me, 9, {}, ShellType::Usual);
    ShellHitDispatcher::AccumulateDamage(ann.ActorNumber(), me, 30, {}, ShellType::Landmine);
    ShellHitDispatcher::AccumulateDamage(ann.ActorNumber(), me, 5, {}, ShellType::Melee);
    fight.Run(1);

    EXPECT_THAT(Fight::GotBy(ann, EventId::ShellHit), SizeIs(3));
    EXPECT_THAT(Fight::GotBy(bob, EventId::ShellHit), IsEmpty());
    // The first hit counts as 120 and not 500, since Ann has no more armor; with the 5 of the
    // melee hit that makes 125. The landmine's 30 has a row of its own and is not among the hits.
    EXPECT_EQ(Fight::Statistic("Hits"), 2);
    EXPECT_EQ(Fight::Statistic("GivenDamage"), 125);
    EXPECT_EQ(Fight::Statistic("GivenDamageLandmine"), 30);
    EXPECT_EQ(Fight::UnitOf(ann).Armor(), 120) << "only her own game applies them";
    EXPECT_EQ(fight.Logged("more than one ShellHitDispatcher"), 1);

    backend::ConnectionFaults& faults = fight.server.Rooms().FaultsOf(fight.Client().LocalPlayer().UserId());
    // While the connection is silent, the positions on this screen are out of date. A hit queued
    // in that time must be dropped and not sent once the connection is back.
    faults.isSilent = true;
    fight.Run(5);
    ShellHitDispatcher::AccumulateDamage(ann.ActorNumber(), me, 100, {}, ShellType::Usual);
    fight.Run(1);
    faults.isSilent = false;
    fight.Run(2);
    EXPECT_THAT(Fight::GotBy(ann, EventId::ShellHit), SizeIs(3)) << "she stood still on his screen only";
}

TEST(Damage, HitsLeftFromTheLastBattleStrikeNobody) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    // Hits can be queued with no battle running, so whatever is left in the queue has to be thrown
    // away before the next battle starts.
    ShellHitDispatcher::AccumulateDamage(1, 2, 50, {}, ShellType::Usual);
    battle.Enter().Run(1);
    EXPECT_EQ(battle.Me().Armor(), battle.Me().MaxArmor());
}

TEST(Damage, StatisticsAddWhatWasSentAndTheAssistTableWhatWasTaken) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    fight.Me().SetArmor(100);
    fight.Hit(ann, 40, ShellType::TurretDrone);
    fight.Hit(ann, 30, ShellType::Missile_Med);
    // The table adds up by player whatever the type: 40 + 30 = 70, which leaves 30 of the 100.
    EXPECT_EQ(fight.Me().Part<UnitHealth>().KillersDamage().at(ann.ActorNumber()), 70);
    EXPECT_THAT(fight.Read(), Contains(AllOf(StartsWith("soldier:"), HasSubstr("armor=30"))));

    // The first of these kills: 30 armor is left, yet the statistics add the full 50 that was
    // sent. The second finds a dead unit and changes nothing, so there is one hit and one death.
    // The drone's 40 is booked in its own two rows and not in TakenDamage.
    fight.Hit(ann, 50);
    fight.Hit(ann, 50);
    for (const auto& [key, count] : std::map<std::string, int>{{"TakenDamage", 50},
                                                               {"TakenHits", 1},
                                                               {"TakenDamageDrone", 40},
                                                               {"TakenDamageTurretDrone", 40},
                                                               {"Deaths", 1}})
        EXPECT_EQ(Fight::Statistic(key), count) << key;
    // Ann hears of the kill once, although she sent two hits of 50.
    EXPECT_THAT(Fight::GotBy(ann, EventId::TankKilledInfo), ElementsAre("EventInfo_II: int1 = 1, int2 = 0"));
}

// Takes the place of the real bot services, so that a bot can be hit without a brain that moves
// it. It notes who is reported as having hurt a bot.
struct BotParts : engine::Service, IBotLayers, IBotBrains {
    int TakeLayer(const VehicleController&) override { return engine::Layers::Named("Enemy"); }
    int GetBotsLayerMaskForTeam(int) const override { return 0; }
    void BotTakesDamage(int, int attackerId) override { attackers.push_back(attackerId); }
    std::vector<int> attackers;
};

constexpr int BOT = 950;

/// A bot comes into the room with a soldier like that player's.
BotParts& AddBot(Fight& fight, const Guest& model) {
    // The fight's services own the object; the two Current pointers merely refer to it. They are
    // set before the soldier is created, so that it finds them from the start.
    auto& bots = fight.services.Create<BotParts>();
    IBotLayers::Current = &bots;
    IBotBrains::Current = &bots;
    TankData description = Fight::Describe(model);
    description.playerId = BOT;
    // A room object belongs to the room and not to one player, so it passes on with the master
    // role.
    fight.Get<realtime::NetworkObjects>().InstantiateRoomObject(Fight::SOLDIER, {}, {1, 0, 0, 0},
                                                                {realtime::Custom{description}});
    return bots;
}

TEST(Damage, TheMasterAppliesABotsHitsAndThePlayerGetsTheKill) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const BotParts& bots = AddBot(fight, ann);
    const int me = fight.Me().PlayerId(), armor = Fight::Describe(ann).maxArmor;
    // Both hits are queued here, the first in Ann's name. The second has the bot's full armor, but
    // finds only armor - 10 left, and that is what is booked as given.
    ShellHitDispatcher::AccumulateDamage(BOT, ann.ActorNumber(), 10, {}, ShellType::Turret);
    ShellHitDispatcher::AccumulateDamage(BOT, me, armor, {}, ShellType::Usual);
    fight.Run(3);

    // The turret's hit took its 10 but was not reported to the bot's brain.
    EXPECT_THAT(bots.attackers, ElementsAre(me));
    // The death and the empty armor are published in the room, so Ann's client knows them too.
    EXPECT_THAT(realtime::Find<int>(ann.client.CurrentRoom()->CustomProperties(), "btdt950"), Pointee(1));
    EXPECT_THAT(realtime::Find<int>(ann.client.CurrentRoom()->CustomProperties(), "bthl950"), Pointee(0));
    EXPECT_EQ(fight.SeenBy(ann, "kl"), 1);
    EXPECT_EQ(Fight::Statistic("GivenDamage"), armor - 10);
    // This game applied the hits as master, but they are not the player's own and must not show up
    // in his rows.
    EXPECT_EQ(Fight::Statistic("TakenHits") + Fight::Statistic("Deaths"), 0);
}

TEST(Damage, ImpossibleAndForgedHitsAreDropped) {
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    const int me = fight.Me().PlayerId(), full = fight.Me().MaxArmor();
    // Ten below full, so that a negative damage would be seen as healing.
    fight.Me().SetArmor(full - 10);
    // The hits carry, in turn, a negative damage, an unknown type, a place that is not a number,
    // Bob as the shooter though Ann sends it, a bot as the shooter though she is not the master,
    // and a victim that this game does not own.
    for (const EventInfo_IIIIV& hit :
         {EventInfo_IIIIV(me, -5, ann.ActorNumber(), 0), EventInfo_IIIIV(me, 5, ann.ActorNumber(), 77),
          EventInfo_IIIIV(me, 5, ann.ActorNumber(), 0, {NAN, 0, 0}), EventInfo_IIIIV(me, 5, bob.ActorNumber(), 0),
          EventInfo_IIIIV(me, 5, 901, 0), EventInfo_IIIIV(bob.ActorNumber(), 5, ann.ActorNumber(), 0)})
        fight.SendFrom(ann, EventId::ShellHit, hit);
    EXPECT_EQ(fight.Me().Armor(), full - 10);
    EXPECT_EQ(Fight::UnitOf(bob).Armor(), full);
    EXPECT_EQ(fight.Logged("impossible hit"), 1);

    constexpr int LANDMINE = 3;
    // Ann reports a mine that Bob set off. The result is all the armor lost since the start and
    // not the loss of this one call, so an ignored report repeats the former number.
    const auto hurtByMine = [&](int damage) {
        fight.SendFrom(ann, EventId::ShellHit,
                       EventInfo_IIIIV(me, damage, bob.ActorNumber(), int(ShellType::Landmine)));
        return full - 10 - fight.Me().Armor();
    };
    EXPECT_EQ(hurtByMine(5), 0) << "she has laid none";
    // A mine goes off when its owner destroys it, which every client in the room can see.
    const auto explode = [&](const glm::vec3& place) {
        ann.Destroy(ann.Instantiate("Marrowgate/Landmine", place, {ann.ActorNumber(), LANDMINE}));
    };
    explode(fight.Me().Position() + glm::vec3(40, 0, 0));
    EXPECT_EQ(hurtByMine(5), 0) << "far away";
    explode(fight.Me().Position());
    // The refused report does not use up the mine, as the next one is accepted.
    EXPECT_EQ(hurtByMine(2 * full), 0) << "more than a mine can do";
    EXPECT_EQ(hurtByMine(5), 5) << "Bob has shot her mine";
    // Still 5 in all: one explosion hurts a unit once.
    EXPECT_EQ(hurtByMine(5), 5) << "the same mine again";

    // The ghost has joined the room but never spawned, so even a real mine of his at the right
    // place gives his hits no force. The armor stays at full - 10 - 5.
    Guest& ghost = fight.AddGuest("Ghost").Join(fight.Client().CurrentRoom()->Name());
    ghost.Destroy(ghost.Instantiate("Marrowgate/Landmine", fight.Me().Position(), {ghost.ActorNumber(), LANDMINE}));
    for (const ShellType type : {ShellType::Usual, ShellType::Landmine})
        fight.SendFrom(ghost, EventId::ShellHit, EventInfo_IIIIV(me, 5, ghost.ActorNumber(), int(type)));
    EXPECT_EQ(fight.Me().Armor(), full - 15) << "he has no soldier";
}

TEST(Damage, ABotsMineStillHurtsOnceItsMasterHasHandedOver) {
    constexpr int LANDMINE = 3;
    Fight fight;
    Guest &ann = fight.AddPlayer("Ann"), &bob = fight.AddPlayer("Bob");
    AddBot(fight, ann);
    const auto room = fight.Client().CurrentRoom();
    // The role moves from this game to Ann, who lays the mine in the bot's name, and then on to
    // Bob. Her report comes when she is no longer master, but the mine was created by her and so
    // it still counts.
    room->SetMasterClient(*room->GetPlayer(ann.ActorNumber()));
    fight.Run(.3);
    ann.Instantiate("Marrowgate/Landmine", fight.Me().Position(), {BOT, LANDMINE});
    const auto annsRoom = ann.client.CurrentRoom();
    annsRoom->SetMasterClient(*annsRoom->GetPlayer(bob.ActorNumber()));
    fight.Run(.3);
    ASSERT_TRUE(bob.client.IsMasterClient());
    fight.SendFrom(ann, EventId::ShellHit, EventInfo_IIIIV(fight.Me().PlayerId(), 5, BOT, int(ShellType::Landmine)));
    EXPECT_EQ(fight.Me().Armor(), fight.Me().MaxArmor() - 5);
}

TEST(Damage, NotEvenTheMasterKillsOrSlowsAPlayersUnitByAWord) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    const VehicleController& me = battle.Enter().Me();
    const float speed = me.Speed();
    // If it were accepted, this effect would cut the speed to a hundredth.
    const VehicleEffect slowing(7, VehicleEffect::ParameterType::Speed, VehicleEffect::ModifierType::Product, .01f, 0,
                                0, {}, IEIcon::None, -1);
    battle.SendFrom(host, EventId::TankEffectApply, EventInfo_IE(me.PlayerId(), slowing));
    battle.SendFrom(host, EventId::TankKilled, EventInfo_II(me.PlayerId(), host.ActorNumber()));
    EXPECT_EQ(me.Speed(), speed);
    EXPECT_EQ(Fight::Statistic("Deaths"), 0);
}

TEST(Damage, NobodySpeaksForAnotherPlayersUnit) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const int me = fight.Me().PlayerId(), view = fight.Me().NetworkView()->ViewId();
    // Each event is sent twice: about the local unit, when nobody may hear it, and about Ann's
    // own, when it must get through. The second half proves that the first was not silent for some
    // other reason.
    for (const EventId id : {EventId::TankKilled, EventId::TankKilledInfo, EventId::TankEffectCancelled,
                             EventId::StartBurstFire, EventId::StopBurstFire}) {
        const auto& heard = fight.Listen(id);
        fight.SendFrom(ann, id, EventInfo_II(me, 0));
        EXPECT_THAT(heard, IsEmpty()) << int(id);
        fight.SendFrom(ann, id, EventInfo_II(ann.ActorNumber(), 0));
        EXPECT_THAT(heard, SizeIs(1)) << int(id);
    }

    const auto& stuns = fight.Listen(EventId::StunBehaviourStart);
    // All three calls go to the view of the local unit. Invulnerability and kill assists are for
    // its owner to decide and are ignored, while the explosion may come from another player and
    // stuns once.
    ann.Call(view, "ToggleInvulnerability", {true});
    ann.Call(view, "CountKillAssist", {5, ann.ActorNumber()});
    ann.Call(view, "OnExplosionHit", {glm::vec3(1), me});
    fight.Run(0.2);
    EXPECT_FALSE(fight.Me().IsInvulnerable());
    EXPECT_TRUE(fight.Me().Part<UnitHealth>().KillersDamage().empty());
    EXPECT_THAT(stuns, SizeIs(1));
}

}  // namespace
