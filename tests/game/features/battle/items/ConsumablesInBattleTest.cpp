#include "game/features/battle/hud/consumables/BattleConsumableButton.h"
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/report/BattleServer.h"
#include "game/state/project/GameManager.h"
#include "realtime/LocalPlayer.h"
#include "support/ItemRange.h"

using namespace testing;

TEST(ConsumablesInBattle, AMineTakenInTheHangarIsLaidByItsKey) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    *BattleInventory::battleInventoryList = {ItemRange::LANDMINE, -1, -1};
    battle.Enter().Take("--hold Digit1 0.1");
    EXPECT_THAT(battle.Read(), Not(Contains("item: Landmine"))) << "its first delay is not over";
    battle.Take("--wait 6 --hold Digit2 0.1 --hold Digit1 0.1");
    EXPECT_THAT(battle.Read(), AllOf(Contains("item: Landmine").Times(1), Contains("button: btnConsumable1"),
                                     Not(Contains("button: btnConsumable2"))));
}

TEST(ConsumablesInBattle, OneThatTheServerNoLongerSellsLeavesTheOthers) {
    ItemRange range({99, ItemRange::LANDMINE, -1});
    EXPECT_TRUE(range.Use(ItemRange::LANDMINE));
    EXPECT_FALSE(range.Use(99));
}

TEST(ConsumablesInBattle, AUseIsSpentAnnouncedAndCoolsDownUntilNoneIsLeft) {
    ItemRange range({ItemRange::LANDMINE, -1, -1});
    const Guest& ann = range.AddAt(range.Ahead(50));
    const auto& tasks = range.Listen(EventId::BattleTaskUpdated);
    const auto button = ItemRange::Find<BattleConsumableButton>();
    const BattleConsumable& mines = *range.Me().Part<UnitConsumables>().GetConsumable(ItemRange::LANDMINE);
    for (int left = 2; left >= 0; --left) {
        ASSERT_EQ(button->State(), BattleConsumableButton::ButtonState::Active);
        range.Take("--click btnConsumable1");
        EXPECT_EQ(mines.Amount(), left);
        EXPECT_LT(range.Me().InactivityTime(), 1);
        EXPECT_FALSE(range.Use(ItemRange::LANDMINE));
        range.Me().MarkActivity();
        range.Run(10);
        EXPECT_NEAR(mines.ReloadProgress(), .52, .05);
        range.Run(10);
    }
    EXPECT_EQ(button->State(), BattleConsumableButton::ButtonState::Reloading);
    EXPECT_FALSE(range.Use(ItemRange::LANDMINE));
    EXPECT_THAT(Battle::GotBy(ann, EventId::ConsumableUsed), SizeIs(3));
    EXPECT_THAT(tasks, SizeIs(3));
}

TEST(ConsumablesInBattle, AMedkitHealsHalfOnceAndAShieldLastsItsDuration) {
    ItemRange range({ItemRange::MEDKIT, ItemRange::SHIELD, -1});
    VehicleController& me = range.Me();
    range.Run(.6);
    range.Take("--hold Digit1 0.1");
    EXPECT_THAT(range.Read(), AllOf(Contains("text: You are not hurt"), Not(Contains("item: Medkit"))));
    me.SetArmor(10);
    ASSERT_TRUE(range.Use(ItemRange::MEDKIT) && range.Use(ItemRange::SHIELD));
    EXPECT_THAT(range.Read(), IsSupersetOf({"item: Medkit", "item: Shield"}));
    range.Run(6);
    EXPECT_EQ(me.Armor(), 10 + me.MaxArmor() / 2);
    EXPECT_FLOAT_EQ(me.TakenDamageRatio(), .5f);
    EXPECT_THAT(range.Read(), AllOf(Contains("item: Shield"), Not(Contains("item: Medkit"))));
    range.Run(3);
    EXPECT_FLOAT_EQ(me.TakenDamageRatio(), 1);
    const Guest& latecomer = range.AddPlayer();
    std::vector<std::string> inRoom;
    for (const realtime::EventData& event : latecomer.Got(realtime::event::CREATE_OBJECT))
        inRoom.push_back(realtime::ObjectCreation::Read(event.CustomData())->templatePath);
    EXPECT_THAT(inRoom, AllOf(Contains(Battle::SOLDIER), Each(Not(AnyOf(EndsWith("Shield"), EndsWith("Medkit"))))));
}

TEST(ConsumablesInBattle, HotRoundsAreKeptWhileABetterEffectIsInForce) {
    constexpr int HOT_ROUNDS = 5;
    ItemRange range({HOT_ROUNDS, -1, -1});
    range.Run(.6);
    const BattleConsumable& rounds = *range.Me().Part<UnitConsumables>().GetConsumable(HOT_ROUNDS);
    const int before = rounds.Amount(), attack = range.Me().Attack();
    range.Me().Part<UnitEffects>().ApplyEffect(
        VehicleEffect(0, VehicleEffect::ParameterType::Attack, VehicleEffect::ModifierType::Product, 1.5f, 2, 0,
                      VehicleEffect::BonusType::Attack, IEIcon::Bonus_Attack, -1));
    const int raised = range.Me().Attack();
    range.Take("--hold Digit1 0.1");
    EXPECT_THAT(range.Read(), Contains("text: You already have a better effect"));
    EXPECT_EQ(std::pair(rounds.Amount(), range.Me().Attack()), std::pair(before, raised));

    range.Run(3);
    range.Take("--hold Digit1 0.1");
    EXPECT_EQ(std::pair(rounds.Amount(), range.Me().Attack()),
              std::pair(before - 1, engine::ToInt(float(attack) * 1.3f)));
}

TEST(ConsumablesInBattle, AShieldThatIsUpWhenThePlayerLeavesEndsWithTheBattle) {
    ItemRange range({ItemRange::SHIELD, -1, -1});
    const auto share = [] { return realtime::Find<float>(realtime::LocalPlayer::Instance->CustomProperties(), "tdr"); };
    range.Run(.6);
    ASSERT_TRUE(range.Use(ItemRange::SHIELD));
    range.Run(1);
    ASSERT_THAT(share(), Pointee(.5f));
    GameManager::SetPropertiesNUll();
    EXPECT_THAT(share(), IsNull());
}

TEST(ConsumablesInBattle, OneWithATargetNeedsTheRightOneAndAsksItsOwner) {
    ItemRange range;
    const Guest& ann = range.AddTarget();
    for (const auto type : {ConsumableInfo::TargetType::Friend, ConsumableInfo::TargetType::Enemy}) {
        ConsumableInfo info = range.Get<GameData>().consumableInfos.at(5);
        info.targetType = type;
        info.firstDelay = 0;
        BattleConsumable consumable(
            range.Me(), info,
            {range.Client(), range.Get<realtime::NetworkObjects>(), range.Get<::Http::BattleServer>()});
        consumable.SetAmount(1);
        range.Me().AimAt(nullptr);
        EXPECT_FALSE(consumable.Use());
        range.Me().AimAt(&Battle::UnitOf(ann));
        EXPECT_EQ(consumable.Use(), type == ConsumableInfo::TargetType::Enemy);
    }
    range.Run(.3);
    EXPECT_THAT(Battle::GotBy(ann, EventId::TankEffectRequest), SizeIs(1));
}

TEST(ConsumablesInBattle, APeerCannotUseBadDataOrAnothersName) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(50));
    const int her = ann.ActorNumber(), me = range.Me().PlayerId();
    for (const char* path : {"Marrowgate/Landmine", "Marrowgate/Grenade", "Marrowgate/Turret", "Marrowgate/Shield"})
        for (const realtime::Array& data :
             std::vector<realtime::Array>{{}, {her}, {her, 1.5f}, {her, 777}, {me, 3}, {900, 3}})
            ann.Instantiate(path, range.Ahead(3), data);
    range.Run(.3);
    EXPECT_THAT(range.Read(), Not(Contains(StartsWith("item: Landmine"))));
    EXPECT_FALSE(ItemRange::Find<BattleItem>());
    EXPECT_THAT(*BattleController::allTurrets, IsEmpty());

    const auto &uses = range.Listen(EventId::ConsumableUsed), &throws = range.Listen(EventId::StartHandAnimation);
    for (const int name : {me, 900, her}) {
        range.SendFrom(ann, EventId::ConsumableUsed, EventInfo_II(name, 3));
        range.SendFrom(ann, EventId::StartHandAnimation, EventInfo_IIB(600, name));
    }
    EXPECT_THAT(uses, SizeIs(1));
    EXPECT_THAT(throws, SizeIs(1));
}
