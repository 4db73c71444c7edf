#include "game/features/battle/units/soldier/SoldierLife.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/features/battle/maps/SpawnPoints.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/objects/NetworkView.h"
#include "support/Battle.h"

using namespace engine;
using testing::SizeIs;

struct CountingBonus : Component, IBonusItem {
    void Activate(VehicleController&) override { ++count; }
    int count = 0;
};
COMPONENT(CountingBonus);

namespace {

void Kill(VehicleController& unit) {
    unit.SetArmor(0);
    unit.NetworkView()->Call("Death", realtime::CallTarget::All, {unit.PlayerId()});
}

bool IsPublishedAsExisting(Battle& battle) {
    return *battle.Client().LocalPlayer().CustomProperties().Find("ex") == realtime::Value(true);
}
}  // namespace

TEST(SoldierLife, HeFallsIsGoneAfterTwoSecondsAndComesBackWhole) {
    Battle battle;
    VehicleController& me = battle.Me();
    const auto& respawns = battle.Listen(EventId::MyTankRespawned);
    battle.Run(1);
    Kill(me);
    engine::Input::Current().ReportKey(Key::W, true);
    const glm::vec3 grave = me.Position();
    battle.Run(1);
    Kill(me);
    EXPECT_TRUE(me.IsVisible() && me.Part<SoldierAnimator>().IsDead());
    EXPECT_FALSE(me.BodyCollider()->IsEnabled() || me.CritCollider()->IsEnabled());

    battle.Run(1.1);
    EXPECT_EQ(me.Position(), grave);
    EXPECT_FALSE(me.IsAvailable() || me.IsVisible() || IsPublishedAsExisting(battle));
    EXPECT_EQ(me.Bumper()->Owner().Layer(), BattleLayers::ParallelWorldLayer());

    me.MakeRespawn(false, true, false);
    const glm::vec3 spawn = me.Position();
    battle.Run(1);
    EXPECT_THAT(respawns, SizeIs(1));
    EXPECT_EQ(me.Armor(), me.MaxArmor());
    EXPECT_TRUE(me.IsAvailable() && me.IsVisible() && me.IsAiming() && IsPublishedAsExisting(battle));
    EXPECT_EQ(me.CritCollider()->Owner().Layer(), BattleLayers::PlayerLayer());
    EXPECT_EQ(me.Bumper()->Owner().Layer(), Layers::Named("TankBumper"));
    EXPECT_GT(glm::distance(me.Position(), spawn), 1);
}

TEST(SoldierLife, EachLifeBeginsWithTheSpawnPointsView) {
    Battle battle;
    for (const auto& point : SpawnPoints::Instance->PointsList()[0])
        point.transform->SetWorldRotation(FromEuler({0, 90, 0}));
    battle.Take("--look 2000 300");
    Kill(battle.Me());
    battle.Run(1);
    battle.Me().MakeRespawn(false, true, false);
    for (const double seconds : {.02, .5}) {
        battle.Run(seconds);
        EXPECT_GT(Camera::Main()->Owner().Forward().x, .99f);
        EXPECT_GT(battle.Me().Owner().Forward().x, .99f);
    }
}

TEST(SoldierLife, ARespawnDuringTheFallEndsIt) {
    Battle battle;
    Kill(battle.Me());
    battle.Run(1);
    battle.Me().MakeRespawn(true, true, false);
    battle.Run(3);
    EXPECT_TRUE(battle.Me().IsAvailable() && battle.Me().IsCanMove());
    EXPECT_FALSE(battle.Me().Part<SoldierAnimator>().IsDead());
}

TEST(SoldierLife, OnlyATeamBattleIgnoresASecondRespawnWithinTwoSeconds) {
    for (const auto& [mode, count] : {std::pair(Battle::Mode::Team, 1u), {Battle::Mode::Deathmatch, 2u}}) {
        Battle battle(mode);
        const auto& respawns = battle.Listen(EventId::TankRespawned);
        battle.Me().MakeRespawn(true, true, false);
        battle.Run(1);
        battle.Me().MakeRespawn(true, true, false);
        EXPECT_EQ(respawns.size(), count);
    }
}

TEST(SoldierLife, TwoMassRespawnsGiveOneAfterThreeSeconds) {
    Battle battle;
    const auto& respawns = battle.Listen(EventId::TankRespawned);
    const auto& sweeps = battle.Listen(EventId::DestroyAllConsumableObjects);
    Dispatcher::Send(EventId::MassRespawn);
    battle.Run(1);
    Dispatcher::Send(EventId::MassRespawn);
    battle.Run(1.9);
    EXPECT_THAT(respawns, SizeIs(0));
    battle.Run(3);
    EXPECT_THAT(respawns, SizeIs(1));
    EXPECT_THAT(sweeps, SizeIs(1));
}

TEST(SoldierLife, WhoFallsIntoTheSeaOrHasNoGroundIsPutBackWithTheArmorHeHad) {
    Battle battle;
    VehicleController& me = battle.Me();
    const auto& respawns = battle.Listen(EventId::TankRespawned);
    me.SetArmor(7);
    me.Owner().SetWorldPosition({40, 0, 72});
    battle.Run(1.5);
    EXPECT_THAT(respawns, SizeIs(1));
    EXPECT_NEAR(me.Position().y, 0, .05f);

    battle.Load("raft at=40,-0.5,90: BoxCollider size=4,1,4");
    me.Owner().SetWorldPosition({40, 0, 90});
    battle.Run(2);
    EXPECT_THAT(respawns, SizeIs(2));
    EXPECT_LT(me.Position().z, 70);
    EXPECT_EQ(me.Armor(), 7);
}

TEST(UnitIdleWatch, OnlyStandingStillInTheFightEndsTheBattle) {
    Battle battle;
    battle.Get<GameData>().rules.maxInactivityTime = 3;
    battle.Me().MakeRespawn(true, true, false);
    for (const char* turn : {"--look 3 0", "--look 0 3", "--look -3 0"}) battle.Take(turn).Run(2);
    engine::Input::Current().ReportKey(Key::A, true);
    battle.Run(4);
    engine::Input::Current().ReportKey(Key::A, false);
    battle.Me().SetIsAvailable(false);
    battle.Run(4);
    ASSERT_FALSE(BattleController::IsBattleFinished());

    const auto& ends = battle.Listen(EventId::BattleEnd);
    battle.Me().SetIsAvailable(true);
    battle.Run(8);
    EXPECT_THAT(ends, SizeIs(1));
    EXPECT_THAT(battle.Read(), testing::Contains("text: You were idle for too long"));
}

TEST(UnitIdleWatch, TheMasterDisconnectsAPlayerWhoseStreamHasStopped) {
    Battle battle;
    const Guest& guest = battle.AddPlayer();
    Battle::UnitOf(guest).AddInactivity(battle.Get<GameData>().rules.maxInactivityTime);
    battle.RunUntil([&] { return !guest.client.InRoom(); }, 2);
    EXPECT_FALSE(BattleController::IsBattleFinished());
}

TEST(UnitMembership, ATeamMateWhoWasThereFirstBecomesAFriendWithHisMasks) {
    Battle battle(Battle::Mode::Team);
    const int myTeam = battle.Me().TeamId();
    VehicleController& mate = Battle::UnitOf(battle.AddPlayer("Mate", myTeam, FIELD));
    VehicleController& foe = Battle::UnitOf(battle.AddPlayer("Foe", 1 - myTeam, FIELD + glm::vec3(5, 0, 0)));
    mate.Owner().SetTag("Enemy");
    Dispatcher::Send(EventId::MainTankAppeared);

    EXPECT_EQ(mate.Owner().Tag(), "Friend");
    EXPECT_EQ(mate.EnemyLayerMask(), LayerMask::Of({"Enemy"}).bits);
    EXPECT_EQ(foe.EnemyLayerMask(), LayerMask::Of({"Player", "Friend"}).bits);
    EXPECT_FALSE(LayerMask(battle.Me().HitMask()).Has(BattleLayers::PlayerLayer()));

    const int botLayer = Layers::Named("Bot2");
    Dispatcher::Send(EventId::NewLayerInTeamMask, EventInfo_II(myTeam, botLayer));
    EXPECT_TRUE(LayerMask(foe.EnemyLayerMask()).Has(botLayer));
    EXPECT_FALSE(LayerMask(mate.EnemyLayerMask()).Has(botLayer));
    Dispatcher::Send(EventId::OffLayerInTeamMask, EventInfo_II(myTeam, botLayer));
    EXPECT_FALSE(LayerMask(foe.EnemyLayerMask()).Has(botLayer));
}

TEST(SoldierBody, HisHeadStandsOutOfHisBodyAndIsTheCriticalZone) {
    Battle battle;
    VehicleController& foe = Battle::UnitOf(battle.AddPlayer("Foe", 0, FIELD));
    battle.Run(.5);
    const auto shootAt = [&](const glm::vec3& point) {
        const auto hit = Physics::Current().Raycast(point + glm::vec3(0, 0, 9), {0, 0, -1}, 20, battle.Me().HitMask());
        return hit ? hit->collider->Owner().Tag() : "";
    };
    EXPECT_EQ(shootAt(foe.CritAimPoint()), "CritZone");
    EXPECT_EQ(shootAt(foe.AimPoint()), "Enemy");
    EXPECT_LT(glm::distance(foe.CritAimPoint(), foe.Owner().Below("head")->WorldPosition()), .3f);
}

TEST(SoldierBody, HePicksUpABonusByWalkingIntoIt) {
    Battle battle;
    const auto& bonus = battle.Load("box at=50,1,-30 layer=Bonus: BoxCollider isTrigger=true").Add<CountingBonus>();
    battle.Me().Owner().SetWorldPosition(FIELD);
    battle.Run(.2);
    EXPECT_EQ(bonus.count, 1);
}
