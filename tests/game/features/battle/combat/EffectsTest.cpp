/*
 * Follows timed effects on a unit through their whole life: being applied, shown as cells on the
 * screen, replaced or extended, and taken back at the end. The player's own unit computes its
 * values and publishes them, while the copy of another player's unit only records effects and
 * reads the values its owner published. Further tests cover which effects others may put on the
 * player, bonuses bought for the next life, the VCEffects front to the same list, and pick-ups.
 */
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/battle/units/effects/VCEffects.h"
#include "game/features/report/PlayerStat.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "support/Fight.h"

using namespace testing;
using Novaru::Core::Enums::BonusType;
using Modifier = VehicleEffect::ModifierType;
using Type = VehicleEffect::ParameterType;

namespace {

// A negative consumableId makes a boost, any other a consumable's effect. The source decides later
// whether a second effect extends the first or competes with it.
VehicleEffect Effect(Type type, Modifier modifier, float value, float seconds = 2, int consumableId = -1) {
    const BonusType source = consumableId < 0 ? BonusType::Boost : BonusType::Consumable;
    return VehicleEffect(0, type, modifier, value, seconds, 0, source, IEIcon::Boost, consumableId);
}

UnitEffects& EffectsOf(const VehicleController& unit) { return unit.Part<UnitEffects>(); }

TEST(UnitEffects, AnEndedEffectTakesBackExactlyWhatItAdded) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    VehicleController& me = fight.Me();
    me.SetAttack(62);
    const TankData before = me.Data();
    // The fraction is dropped on the way to the others: 62 * 1.3 = 80.6 is seen as 80.
    EffectsOf(me).ApplyEffect(Effect(Type::Attack, Modifier::Product, 1.3f));
    EffectsOf(me).ApplyEffect(Effect(Type::Speed, Modifier::Fixed, 5));
    EffectsOf(me).ApplyEffect(Effect(Type::RoF, Modifier::Product, 1.17f));
    EffectsOf(me).ApplyEffect(Effect(Type::Shield, Modifier::Sum, 10));
    fight.Run(0.5);
    EXPECT_EQ(fight.SeenBy(ann, "at"), 80);
    EXPECT_EQ(fight.SeenBy<float>(ann, "sp"), 5);
    // Each cell pairs a key with the seconds left; about 1.5 of the 2 seconds remain here and are
    // shown as 2.
    EXPECT_THAT(Fight::EffectCells(), AllOf(SizeIs(4), Each(Pair(_, 2))));

    fight.Run(3);
    EXPECT_TRUE(me.Data() == before);
    EXPECT_EQ(fight.SeenBy(ann, "at"), 62);
    EXPECT_THAT(Fight::EffectCells(), IsEmpty());
}

TEST(UnitEffects, EffectsOnTheArmorNeitherKillNorRevive) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    VehicleController& me = fight.Me();
    me.SetMaxArmor(100);
    me.SetArmor(40);
    // On armor a product adds a share of the maximum, not of the present value: 40 + 0.3 * 100 =
    // 70. With a duration of 0 it is done at once and leaves nothing in the list to be taken back.
    EffectsOf(me).ApplyEffect(Effect(Type::Armor, Modifier::Product, 0.3f, 0));
    EXPECT_EQ(me.Armor(), 70);
    EXPECT_THAT(EffectsOf(me).Effects(), IsEmpty());

    EffectsOf(me).ApplyEffect(Effect(Type::Armor, Modifier::Product, 0.5f));
    // After this hit less armor is left than the effect gave, so taking the gift back would go
    // below zero. It stops at 1 instead of killing.
    fight.Hit(ann, 80);
    fight.Run(3);
    EXPECT_EQ(me.Armor(), 1);

    me.SetArmor(50);
    // Ending this effect would give 20 back. Death must clear it without doing so, or a dead unit
    // would have armor again.
    EffectsOf(me).ApplyEffect(Effect(Type::Armor, Modifier::Sum, -20));
    fight.KillMe(ann);
    EXPECT_THAT(EffectsOf(me).Effects(), IsEmpty());
    EXPECT_EQ(me.Armor(), 0);
}

TEST(UnitEffects, TheSameSourceExtendsAndAnotherReplaces) {
    Fight fight;
    VehicleController& me = fight.Me();
    fight.Run(0.2);
    me.SetAttack(100);
    EffectsOf(me).ApplyEffect(Effect(Type::Attack, Modifier::Product, 1.5f));
    // The factor does not stack, so the attack stays 150 and not 225, and at 5 s the effect is
    // still on although the first one had only 2.
    EffectsOf(me).ApplyEffect(Effect(Type::Attack, Modifier::Product, 1.5f, 10));
    fight.Run(5);
    EXPECT_EQ(me.Attack(), 150);
    // A sum from consumable 3 takes the place of the product instead of being added to it: 100 +
    // 10, not 150 + 10. The cell's key changes with the source.
    EffectsOf(me).ApplyEffect(Effect(Type::Attack, Modifier::Sum, 10, 5, 3));
    EXPECT_EQ(me.Attack(), 110);
    EXPECT_THAT(Fight::EffectCells(), ElementsAre(Key(1003)));
}

TEST(UnitEffects, AWeakerOneTakesNothingFromAStrongerOne) {
    // A boost's cell is keyed by its parameter type, while consumable 3 has its cell under 1003.
    constexpr int BOUGHT = int(Type::Attack), USED = 1003;
    struct Case {
        const char* what;
        float strength, seconds;
        int consumableId;
        int attack, cell, secondsLeft;
    };
    // Each case comes on top of a boost of 1.5 for 10 s on an attack of 100. The same source keeps
    // the greater strength and the longer time, so 1.3 for 20 s gives 150 for 20 s. Another source
    // takes over when it is stronger, equally strong but longer, or a harm; otherwise it is
    // dropped whole, and 1.3 for 20 s leaves 10 s on the boost's cell.
    for (const Case& each : {Case{"the same source extends", 1.3f, 20, -1, 150, BOUGHT, 20},
                             {"and never shortens", 1.3f, 5, -1, 150, BOUGHT, 10},
                             {"another source is weaker", 1.3f, 20, 3, 150, BOUGHT, 10},
                             {"is as strong but shorter", 1.5f, 9, 3, 150, BOUGHT, 10},
                             {"lasts longer", 1.5f, 20, 3, 150, USED, 20},
                             {"is stronger", 1.6f, 5, 3, 160, USED, 5},
                             {"is a harm", .9f, 5, 3, 90, USED, 5}}) {
        Fight fight;
        fight.Run(.2);
        fight.Me().SetAttack(100);
        EffectsOf(fight.Me()).ApplyEffect(Effect(Type::Attack, Modifier::Product, 1.5f, 10));
        EffectsOf(fight.Me())
            .ApplyEffect(Effect(Type::Attack, Modifier::Product, each.strength, each.seconds, each.consumableId));
        fight.RunFrames();
        EXPECT_EQ(fight.Me().Attack(), each.attack) << each.what;
        EXPECT_THAT(Fight::EffectCells(), ElementsAre(Pair(each.cell, each.secondsLeft))) << each.what;
    }
}

TEST(UnitEffects, ACopyRecordsAnEffectAndTakesItsValueFromTheOwner) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const VehicleController& copy = Fight::UnitOf(ann);
    const VehicleEffect effect = Effect(Type::Attack, Modifier::Product, 2);
    // The owner publishes the finished value. The copy must not multiply it by 2 again, nor halve
    // it when the effect is cancelled.
    ann.client.LocalPlayer().SetCustomProperties({{"at", 200}});
    fight.SendFrom(ann, EventId::TankEffectApply, EventInfo_IE(ann.ActorNumber(), effect));
    // This is longer than the effect's 2 s, yet the copy keeps it: only the owner's cancel message
    // removes it.
    fight.Run(4);
    EXPECT_EQ(copy.Attack(), 200);
    EXPECT_THAT(EffectsOf(copy).Effects(), SizeIs(1));
    fight.SendFrom(ann, EventId::TankEffectCancelled, EventInfo_II(ann.ActorNumber(), effect.Id()));
    EXPECT_EQ(copy.Attack(), 200);
    EXPECT_THAT(EffectsOf(copy).Effects(), IsEmpty());
}

TEST(UnitEffects, ImpossibleOnesAreDroppedAndLoggedOnce) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    // In turn a factor of zero, a value that is not a number, an endless duration and an unknown
    // parameter type. Four messages leave one log line.
    for (const VehicleEffect& bad :
         {Effect(Type::Speed, Modifier::Product, 0), Effect(Type::Speed, Modifier::Sum, NAN),
          Effect(Type::Speed, Modifier::Sum, 1, INFINITY), Effect(Type(99), Modifier::Sum, 1)})
        fight.SendFrom(ann, EventId::TankEffectApply, EventInfo_IE(ann.ActorNumber(), bad));
    EXPECT_THAT(EffectsOf(Fight::UnitOf(ann)).Effects(), IsEmpty());
    EXPECT_EQ(fight.Logged("impossible effect"), 1);
}

TEST(UnitEffects, OthersCanOnlyRequestWhatAConsumableDoesToItsTarget) {
    using enum ConsumableInfo::TargetType;
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const float speed = fight.Me().Speed();
    const VehicleEffect slowing = Effect(Type::Speed, Modifier::Product, 0.5f, 2, 1);
    ConsumableInfo& consumable = fight.Get<GameData>().consumableInfos.at(1);
    consumable.effects = {slowing};
    const struct {
        const char* what;
        EventId id;
        ConsumableInfo::TargetType target;
        VehicleEffect effect;
        // A factor of 1 stands for a refused effect, which leaves the speed as it was.
        float factor = 1;
    } cases[] = {{"not asked for", EventId::TankEffectApply, Enemy, slowing},
                 {"meant for its user", EventId::TankEffectRequest, None, slowing},
                 {"meant for a friend", EventId::TankEffectRequest, Friend, slowing},
                 {"no consumable's", EventId::TankEffectRequest, Enemy, Effect(Type::Speed, Modifier::Product, 0.5f)},
                 {"too strong", EventId::TankEffectRequest, Enemy, Effect(Type::Speed, Modifier::Product, 0.1f, 2, 1)},
                 {"too long", EventId::TankEffectRequest, Enemy, Effect(Type::Speed, Modifier::Product, 0.5f, 99, 1)},
                 {"right", EventId::TankEffectRequest, Enemy, slowing, 0.5f}};
    for (const auto& [what, id, target, effect, factor] : cases) {
        consumable.targetType = target;
        fight.SendFrom(ann, id, EventInfo_IE(fight.Me().PlayerId(), effect));
        EXPECT_EQ(fight.Me().Speed(), speed * factor) << what;
    }
}

TEST(UnitEffects, BoughtBonusesBeginWithTheNextLife) {
    Fight fight;
    fight.KillMe(fight.AddPlayer());
    fight.Me().SetAttack(100);
    // Remembered while the player is dead, so it waits for the respawn: 100 becomes 150 then and
    // is 100 again 31.1 s later.
    BattleController::RememberBonus(BonusType::Attack, 1);
    fight.RunUntil([&] { return fight.Me().IsAlive(); }, 11);
    fight.RunFrames();
    EXPECT_EQ(fight.Me().Attack(), 150);
    EXPECT_THAT(Fight::EffectCells(), SizeIs(1));
    fight.Run(31.1);
    EXPECT_EQ(fight.Me().Attack(), 100);
}

TEST(VCEffects, WorkOnTheUnitsEffectsAndAlsoEndThoseWithoutAType) {
    Fight fight;
    VCEffects effects(fight.Me());
    const VehicleEffect shield = Effect(Type::Shield, Modifier::Sum, 10, 60);
    effects.ApplyEffect(shield);
    effects.ApplyEffect(Effect(Type::None, Modifier::Sum, 0));
    ASSERT_TRUE(effects.FindRelatedEffect(shield));
    // The effect is already in force, and handling a copy of it here must leave the shield at 10,
    // neither doubled nor removed.
    effects.EffectItself(VehicleEffect(*effects.FindRelatedEffect(shield)), false);
    EXPECT_EQ(fight.Me().Shield(), 10);

    // The effect without a type has outlived its 2 s but stays in the list until UpdateEffects is
    // called; the shield, with 60 s, survives that call.
    fight.Run(4);
    EXPECT_THAT(EffectsOf(fight.Me()).Effects(), SizeIs(2));
    effects.UpdateEffects();
    EXPECT_THAT(EffectsOf(fight.Me()).Effects(), SizeIs(1));
    effects.CancelAllEffects();
    EXPECT_FALSE(effects.FindRelatedEffect(shield));
    EXPECT_EQ(fight.Me().Shield(), 0);
}

TEST(BonusUse, APickUpIsTakenByTheUnitsOwnerAlone) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const auto& gold = fight.Listen(EventId::GoldAcquired);
    // Both pick-ups are announced in the player's game, but only his own may count there: the
    // score is 15 and not 30, gold is reported once, and Ann's armor stays at 20.
    for (VehicleController* taker : {&fight.Me(), &Fight::UnitOf(ann)}) {
        taker->SetArmor(20);
        for (const BonusType type : {BonusType::Health, BonusType::Gold, BonusType::Experience})
            Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(type), 15, taker->PlayerId()));
    }
    fight.Run(0.2);
    EXPECT_EQ(fight.Me().Armor(), fight.Me().MaxArmor());
    EXPECT_EQ(Fight::UnitOf(ann).Armor(), 20);
    EXPECT_EQ(fight.Me().Statistics().score, 15);
    EXPECT_THAT(gold, ElementsAre("EventInfo_I: int1 = 15"));
    EXPECT_THAT(fight.hud.notices, ElementsAre("Health 15", "Gold 15", "Experience 15"));
}

}  // namespace
