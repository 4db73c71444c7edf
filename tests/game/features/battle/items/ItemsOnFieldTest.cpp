// The items' templates among soldiers, shots and scenery, and in a room whose members change.
#include "engine/physics/Collider.h"
#include "engine/sound/Audio.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/Landmine.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "support/AssetWatch.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

struct SoundsSwitchedOff : Component, IVolumeControls {
    void OnWake() override { InBattle = this; }
    float SoundVolume() const override { return 0; }
    float MusicVolume() const override { return 0; }
};
COMPONENT(SoundsSwitchedOff);

namespace {

struct Kind {
    std::string name;
    int id;
};
const Kind PLACED_KINDS[] = {{"Landmine", ItemRange::LANDMINE},
                             {"Turret", ItemRange::TURRET},
                             {"TurretDrone", ItemRange::TURRET_DRONE},
                             {"ExplosiveDrone", ItemRange::EXPLOSIVE_DRONE}};

/// A guest's item, as the player's client has it.
SceneObject& PutBy(Battle& battle, Guest& guest, const Kind& kind, glm::vec3 place) {
    const int view = guest.Instantiate("Marrowgate/" + kind.name, place, {guest.ActorNumber(), kind.id});
    battle.Run(.2);
    return battle.Get<realtime::NetworkObjects>().Find(view)->Owner();
}

TEST(ItemsOnField, AThrowAndWhatIsSetDownAreHeardAsLoudAsThePlayerWants) {
    for (const bool isOn : {true, false}) {
        ItemRange range;
        if (!isOn) range.Add<SoundsSwitchedOff>();
        std::set<std::string> heard;
        const auto listen = [&] {
            for (const Heard& sound : range.Get<Audio>().WhatIsHeard())
                if (sound.gain > 0) heard.insert(sound.voice.clip->Name());
        };
        range.Place<Landmine>("Landmine", ItemRange::LANDMINE, range.Ahead(3));
        range.Run(.1);
        listen();
        EXPECT_EQ(heard.contains("SetDown"), isOn);
        range.Run(1);
        range.Use(ItemRange::GRENADE);
        for (int frame = 0; frame < 90; ++frame, range.RunFrames()) listen();
        EXPECT_EQ(heard.contains("PatternSelect"), isOn);
    }
}

TEST(ItemsOnField, ASoldierWalksThroughThem) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(-50));
    for (const Kind& kind : PLACED_KINDS) PutBy(range, ann, kind, range.Ahead(2) + glm::vec3(0, .5f, 0));
    const glm::vec3 forward = range.Me().Owner().Forward();
    range.Take("--hold W 1.5");
    const glm::vec3 way = range.Me().Position() - ItemRange::PLACE;
    EXPECT_GT(glm::dot(way, forward), 3);
    EXPECT_LT(glm::length(ProjectOnPlane(way, forward)), .1f) << "he was pushed aside or lifted";
}

TEST(ItemsOnField, AShotHitsEachOfThem) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(-50));
    for (const Kind& kind : PLACED_KINDS) {
        SceneObject& item = PutBy(range, ann, kind, range.Ahead(8));
        const int view = item.Get<realtime::NetworkView>()->ViewId();
        item.SetWorldPosition(item.WorldPosition() + range.UnderSight(8) - item.Get<Collider>()->WorldBounds().center);
        range.RunFrames(2);
        range.Click();
        if (kind.id == ItemRange::LANDMINE)
            EXPECT_THAT(Battle::GotBy(ann, EventId::DestroyThisGameObject),
                        Contains(EventInfo_II(view, range.Me().PlayerId()).ToString()));
        else EXPECT_THAT(ItemRange::HitsOn(ann), Contains(Field(&EventInfo_IIIIV::int1, view))) << kind.name;
        ann.Destroy(view);
    }
}

TEST(ItemsOnField, TheyLieAlongASlopeAndATurretRisesOutOfAnObstacle) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(-50));
    const Kind &mine = PLACED_KINDS[0], &turret = PLACED_KINDS[1];
    const SceneObject& slope = range.Load("slope layer=Terrain at=20,45,0 rotation=0,0,20: BoxCollider size=8,1,8");
    for (const Kind& kind : {mine, turret}) {
        const SceneObject& item = PutBy(range, ann, kind, {20, 46, 0});
        EXPECT_LT(Angle(item.Up(), slope.Up()), 1) << kind.name;
        EXPECT_NEAR(glm::dot(item.WorldPosition() - slope.WorldPosition(), slope.Up()), .5, .05) << kind.name;
    }
    range.Load("kerb at=-20,40,0: BoxCollider size=2,0.5,2");
    range.Load("pillar at=-30,40,0: BoxCollider size=2,10,2");
    EXPECT_NEAR(PutBy(range, ann, turret, {-20, 40, 0}).WorldPosition().y, 40.3, .02);
    EXPECT_NEAR(PutBy(range, ann, turret, {-30, 40, 0}).WorldPosition().y, 40.75, .02);
    EXPECT_EQ(PutBy(range, ann, turret, {0, 90, 0}).WorldPosition().y, 90);
    EXPECT_EQ(range.Logged("Cant put turret!"), 1);
}

TEST(ItemsOnField, TheFirstBlastsLoadNothing) {
    ItemRange range;
    const Guest& ann = range.AddAt(range.Ahead(-80));
    ASSERT_TRUE(range.Use(ItemRange::GRENADE));
    range.Place<Landmine>("Landmine", ItemRange::LANDMINE, range.Ahead(12));
    range.Place<BaseTurret>("Turret", ItemRange::TURRET, {});
    range.Place<BaseTurret>("ExplosiveDrone", ItemRange::EXPLOSIVE_DRONE, range.Ahead(14) + glm::vec3(0, 2, 0));
    AssetWatch assets;
    range.Run(1.5);
    range.MoveTo(ann, range.Ahead(12));
    range.Run(4);
    EXPECT_THAT(ItemRange::HitsOn(ann), Contains(Field(&EventInfo_IIIIV::int4, int(ShellType::Landmine))));
    Dispatcher::Send(EventId::DestroyAllConsumableObjects);
    range.Run(1);
    EXPECT_FALSE(ItemRange::Find<BattleItem>());
    EXPECT_THAT(assets.TakeOpened(), IsEmpty());
}

TEST(ItemsOnField, AShieldEndsWithItsBearersLife) {
    ItemRange range({ItemRange::SHIELD, -1, -1});
    Guest& ann = range.AddAt(range.Ahead(50));
    const int me = range.Me().PlayerId();
    ASSERT_TRUE(range.Use(ItemRange::SHIELD));
    PutBy(range, ann, {"Shield", ItemRange::SHIELD}, range.Ahead(50));
    range.SendFrom(ann, EventId::TankKilled, EventInfo_II(ann.ActorNumber(), me));
    EXPECT_THAT(range.Read(), Contains("item: Shield").Times(1));
    range.SendFrom(ann, EventId::ShellHit, EventInfo_IIIIV(me, range.Me().Armor(), ann.ActorNumber(), 0));
    EXPECT_THAT(range.Read(), Not(Contains("item: Shield")));
}

TEST(ItemsOnField, ATurretFightsOnWhenTheMasterLeavesAndHisOwnItemsGoHarmlessly) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    constexpr glm::vec3 FIELD{45, 0, -30};
    Guest& host = battle.AddHost();
    battle.Spawn(host, Battle::Describe(host), -FIELD);
    const Guest& ann = battle.Enter().AddPlayer("Ann", 0, FIELD);
    battle.Me().Owner().SetWorldPosition(FIELD + glm::vec3(0, 0, 10));
    battle.Run(.2);
    BattleItem::Create(battle.Get<realtime::NetworkObjects>(), "Turret", battle.Me(), ItemRange::TURRET,
                       battle.Me().Position());
    for (const Kind& kind : PLACED_KINDS) PutBy(battle, host, kind, battle.Me().Position() + glm::vec3(1, 1, 0));
    battle.Run(4);
    ASSERT_THAT(ItemRange::HitsOn(ann), IsEmpty()) << "only the master chooses targets";

    host.Leave();
    battle.RunUntil([&] { return !ItemRange::HitsOn(ann).empty(); }, 4);
    EXPECT_THAT(*BattleController::allTurrets, SizeIs(1));
    EXPECT_FALSE(ItemRange::Find<Landmine>());
    EXPECT_EQ(battle.Me().Armor(), battle.Me().MaxArmor());
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(ItemsOnField, AJoinerSeesTheMineOfABotWhoseMasterHasHandedOver) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest &host = battle.AddHost(), &next = battle.AddGuest("Next").Join(host.client.CurrentRoom()->Name());
    host.Instantiate("Marrowgate/Landmine", {45, 0, -30}, {900, ItemRange::LANDMINE});
    host.client.CurrentRoom()->SetMasterClient(*host.client.CurrentRoom()->GetPlayer(next.ActorNumber()));
    battle.Run(.3);
    battle.Enter();
    ASSERT_TRUE(next.client.IsMasterClient());
    EXPECT_THAT(battle.Read(), Contains("item: Landmine"));
}

TEST(ItemsOnField, TheTwoBoostersRaiseTheirParameterForTheirTime) {
    constexpr int HOT_ROUNDS = 5, ADRENALINE = 6;
    ItemRange range({HOT_ROUNDS, ADRENALINE, -1});
    const TankData before = range.Me().Data();
    ASSERT_TRUE(range.Use(HOT_ROUNDS) && range.Use(ADRENALINE));
    range.Run(9);
    EXPECT_NEAR(range.Me().Attack(), before.attack * 1.3, 1);
    EXPECT_NEAR(range.Me().Speed(), before.speed * 1.3, .01);
    range.Run(4.5);
    EXPECT_EQ(range.Me().Attack(), before.attack);
    EXPECT_NEAR(range.Me().Speed(), before.speed, .01);
}

}  // namespace
