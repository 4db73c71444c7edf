/*
 * Puts turrets on a simulated item range and checks where they stand, whom they aim at, how fast
 * they fire, what hurts them and when they vanish. A turret is either deployed by the player
 * through his item or instantiated by a guest over the simulated network. The test then lets game
 * time pass and reads the hits reported to a guest, or the turret's own armour and target. What a
 * guest sends is followed by a short run, so that it has arrived before anything is checked.
 */
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/turrets/TurretTower.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
engine::Ref<BaseTurret> Deploy(ItemRange& range) {
    EXPECT_TRUE(range.Use(ItemRange::TURRET));
    range.RunUntil([] { return bool(ItemRange::Find<BaseTurret>()); }, 1);
    return ItemRange::Find<BaseTurret>();
}

// The number that the guest's call returns is the key under which the turret is listed in
// allTurrets, so the lookup has to come after the run that lets it arrive.
engine::Ref<BaseTurret> DeployBy(ItemRange& range, Guest& guest, float ahead) {
    const int view =
        guest.Instantiate("Marrowgate/Turret", range.Ahead(ahead), {guest.ActorNumber(), ItemRange::TURRET});
    range.Run(.2);
    return BattleController::allTurrets->at(view);
}

// A hit carries the ID of what was struck in int1 and the damage in int2, so this is the total
// damage reported, not the armour left.
int DamageTo(const Guest& guest) {
    int sum = 0;
    for (const EventInfo_IIIIV& hit : ItemRange::HitsOn(guest)) sum += hit.int2;
    return sum;
}
}  // namespace

TEST(Turret, StandsAStepBeforeHimKillsInAboutNineSecondsAndEndsWithItsTime) {
    ItemRange range;
    const Guest& tooFar = range.AddAt(range.Ahead(32), "TooFar");
    const Guest& covered = range.AddAt(range.Ahead(-10), "Covered");
    const Guest& ann = range.AddAt(range.Ahead(20), "Ann");
    range.AddWall(range.Ahead(-5));
    const auto& killed = range.Listen(EventId::TurretKilled);
    const auto turret = Deploy(range);
    EXPECT_EQ(turret->Armor(), ToInt(1.2f * float(range.Me().MaxArmor())));
    range.Run(1.9);
    EXPECT_EQ(DamageTo(ann), 0);
    const double start = Time().scaled;
    range.RunUntil([&] { return DamageTo(ann) >= Battle::UnitOf(ann).MaxArmor(); }, 10);
    // The clock starts 1.9 s after deployment, while Ann is still unhurt, so wearing down her full
    // armour may take 8 to 10 s.
    EXPECT_NEAR(Time().scaled - start, 9, 1);
    EXPECT_EQ(DamageTo(tooFar) + DamageTo(covered), 0);
    EXPECT_LT(glm::distance(turret->Owner().WorldPosition(), range.Ahead(1.2f)), .05);
    EXPECT_LT(glm::distance(range.Me().Position(), ItemRange::PLACE), .05) << "it has pushed him";
    range.Me().MarkActivity();
    // Together with the 1.9 s and about 9 s before, this makes some 34 s since deployment.
    range.Run(23);
    EXPECT_FALSE(turret);
    EXPECT_THAT(killed, SizeIs(1));
    EXPECT_THAT(*BattleController::allTurrets, IsEmpty());
}

TEST(Turret, StandsNearerBeforeAWallAndAtHisFeetBeforeAnEdge) {
    ItemRange range;
    const SceneObject& me = range.Me().Owner();
    // Returns the turret's place in the soldier's own space, where z is the distance ahead of him.
    // On open ground it would be about 1.2.
    const auto placeBeforeHim = [&] {
        const auto turret = range.Place<BaseTurret>("Turret", ItemRange::TURRET, me.WorldPosition());
        return me.ToLocal(turret->Owner().WorldPosition());
    };
    range.AddWall(range.Ahead(.7f));
    EXPECT_LT(glm::distance(placeBeforeHim(), {0, 0, .37f}), .05);

    const glm::vec3 aside = range.Ahead(-20);
    // The box is 1 m wide with its top at y = 1, where he is put. A step of 1.2 m from its middle
    // would end beyond the edge at 0.5 m.
    range.Load("plinth layer=Terrain: BoxCollider center=0,0.5,0 size=1,1,1").SetWorldPosition(aside);
    range.Me().Owner().SetWorldPosition(aside + glm::vec3(0, 1, 0));
    EXPECT_LT(glm::length(placeBeforeHim()), .05);
}

TEST(Turret, FiresItsRateHoweverLongTheFramesAre) {
    ItemRange range;
    const Guest& ann = range.AddAt(range.Ahead(10));
    Deploy(range);
    range.Run(4);
    const std::size_t before = ItemRange::HitsOn(ann).size();
    // 250 frames of 0.04 s are 10 s, so 40 hits mean one each 0.25 s, or 6.25 frames. A timer that
    // rounded each wait up to 7 frames would give only about 36.
    for (int frame = 0; frame < 250; ++frame) range.loop.RunFrameAhead(.04);
    EXPECT_NEAR(double(ItemRange::HitsOn(ann).size() - before), 40, 1);
}

TEST(Turret, TheMasterAimsAnothersTurretAtUnitsFirstButBooksNoHit) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(60));
    const auto own = range.Place<BaseTurret>("Turret", ItemRange::TURRET, range.Ahead(5));
    const auto hers = DeployBy(range, ann, 10);
    range.Run(5);
    // Her turret stands 10 m ahead and his own 5 m ahead, so his turret is the nearer target for
    // hers, yet it picks the soldier.
    EXPECT_EQ(hers->Tower()->Target(), &range.Me());
    EXPECT_EQ(range.Me().Armor(), range.Me().MaxArmor());
    EXPECT_EQ(own->Tower()->Target(), hers.Get());
    EXPECT_THAT(ItemRange::HitsOn(ann),
                testing::AllOf(Not(IsEmpty()), Each(Field(&EventInfo_IIIIV::int1, hers->ID()))));
}

TEST(Turret, ItsOwnerKeepsItsHealthAndOnlyEnemyBulletsAndBlastsHurt) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(60), "Ann");
    Guest& bob = range.AddAt(range.Ahead(70), "Bob");
    const auto own = Deploy(range), hers = DeployBy(range, ann, 45);
    const int full = own->Armor(), me = range.Me().PlayerId();
    // The damages sent below are different powers of two, so the sum tells which hits counted: 12
    // is 4 + 8, his own landmine and Ann's bullet. His own bullet, the one from number 77 and the
    // negative damage leave no trace.
    const auto hit = [&](int damage, int attacker, ShellType type) {
        Dispatcher::Send(EventId::ShellHit, EventInfo_IIIIV(own->ID(), damage, attacker, int(type)));
    };
    hit(1, me, ShellType::Usual);
    hit(2, 77, ShellType::Usual);
    hit(4, me, ShellType::Landmine);
    hit(8, ann.ActorNumber(), ShellType::Usual);
    hit(-16, ann.ActorNumber(), ShellType::Usual);
    own->SynchronizeTurret(full, {});
    EXPECT_EQ(own->Armor(), full - 12);

    ann.Call(hers->ID(), "ChangeHealth", {50});
    range.Run(.2);
    // Counted only after Ann's call has been delivered, so that the difference below comes from
    // Bob's three calls alone.
    const std::size_t calls = bob.Got(realtime::event::REMOTE_CALL).size();
    bob.Call(hers->ID(), "ChangeHealth", {1});
    bob.Call(hers->ID(), "SynchronizeTurret", {1, glm::vec3(0)});
    bob.Call(hers->ID(), "SynchronizeTurret", {-1, glm::vec3(0)});
    range.Run(.2);
    EXPECT_EQ(hers->Armor(), 50);
    EXPECT_EQ(bob.Got(realtime::event::REMOTE_CALL).size(), calls + 2) << "the master answers the request";

    ann.Call(hers->ID(), "SynchronizeTime", {hers->InstantiationTime() - 10});
    range.Run(.2);
    EXPECT_NEAR(hers->RemainTime(), 19.5, .5) << "a joiner learns how old it is";

    // The armour stands at full - 12, so this leaves exactly 1 and the next hit brings it to 0.
    hit(full - 13, ann.ActorNumber(), ShellType::Usual);
    EXPECT_EQ(own->Armor(), 1);
    hit(1, ann.ActorNumber(), ShellType::Usual);
    range.RunFrames(2);
    EXPECT_FALSE(own);
}
