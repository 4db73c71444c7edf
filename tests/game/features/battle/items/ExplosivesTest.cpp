#include "engine/physics/RigidBody.h"
#include "game/features/battle/items/Grenade.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/features/effects/Effect.h"
#include "realtime/objects/NetworkView.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
/// Idle effects wait far below the map.
std::vector<glm::vec3> Blasts() {
    std::vector<glm::vec3> places;
    for (const VFX::Effect* effect : Scenes::Current().Root().GetAllBelow<VFX::Effect>())
        if (effect->Name().contains("Blast") && effect->Owner().WorldPosition().y > 0)
            places.push_back(effect->Owner().WorldPosition());
    return places;
}

engine::Ref<Landmine> Lay(ItemRange& range, float ahead) {
    return range.Place<Landmine>("Landmine", ItemRange::LANDMINE, range.Ahead(ahead));
}

float Reach(const glm::vec3& point) { return glm::length(ProjectOnPlane(point - ItemRange::PLACE, {0, 1, 0})); }

engine::Ref<Grenade> Throw(ItemRange& range) {
    EXPECT_TRUE(range.Use(ItemRange::GRENADE));
    const auto grenade = ItemRange::Find<Grenade>();
    range.RunUntil([&] { return !grenade->Rb().IsKinematic(); }, 1);
    return grenade;
}
}  // namespace

TEST(Landmine, OnlyAnEnemySetsItOffOnceItIsArmedButTheBlastSparesNobodyInTheOpen) {
    ItemRange range({-1, -1, -1}, Battle::Mode::Team);
    const int team = range.Me().TeamId(), damage = ToInt(float(range.Me().MaxArmor()) * .9f);
    const glm::vec3 right = range.Me().Owner().Right();
    const Guest& mate = range.AddAt(range.Ahead(1) + right, "Mate", team);
    const Guest& covered = range.AddAt(range.Ahead(4.5f), "Covered", 1 - team);
    const Guest& enemy = range.AddAt(range.Ahead(1) - right, "Enemy", 1 - team);
    range.AddWall(range.Ahead(3));
    const auto mine = Lay(range, 1);
    range.Run(1);
    range.MoveTo(enemy, range.Ahead(-20));
    range.Run(5);
    ASSERT_TRUE(mine);

    range.MoveTo(enemy, range.Ahead(1) - right * 2.f);
    range.Run(.5);
    EXPECT_FALSE(mine);
    for (const Guest* victim : {&mate, &enemy}) {
        ASSERT_THAT(ItemRange::HitsOn(*victim), SizeIs(1));
        EXPECT_EQ(ItemRange::HitsOn(*victim)[0].int2, std::min(damage, Battle::UnitOf(*victim).Armor()));
        EXPECT_EQ(ItemRange::HitsOn(*victim)[0].int4, int(ShellType::Landmine));
    }
    EXPECT_THAT(ItemRange::HitsOn(covered), IsEmpty());
    EXPECT_LT(range.Me().Armor(), range.Me().MaxArmor());
}

TEST(Landmine, AShotIsCreditedToTheShooterAndTheChainReachesOnlyOwnMines) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(16.5f));
    const auto first = Lay(range, 20), second = Lay(range, 24);
    const int hers = ann.Instantiate("Marrowgate/Landmine", range.Ahead(22), {ann.ActorNumber(), ItemRange::LANDMINE});
    const EventInfo_II shot(first->Owner().Get<realtime::NetworkView>()->InstantiationId(), ann.ActorNumber());
    range.SendFrom(ann, EventId::DestroyThisGameObject, shot);
    ASSERT_TRUE(first) << "it is not armed yet";
    range.Run(2);
    range.SendFrom(ann, EventId::DestroyThisGameObject, shot);
    range.Run(.5);
    EXPECT_FALSE(first || second);
    EXPECT_TRUE(range.Get<realtime::NetworkObjects>().Find(hers));
    ASSERT_THAT(ItemRange::HitsOn(ann), SizeIs(1));
    EXPECT_EQ(ItemRange::HitsOn(ann)[0].int3, ann.ActorNumber());
}

TEST(Landmine, ACopyShowsItsBlastUnlessTheRoundIsCleared) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(50));
    const auto lay = [&] {
        return ann.Instantiate("Marrowgate/Landmine", range.Ahead(9), {ann.ActorNumber(), ItemRange::LANDMINE});
    };
    const auto own = Lay(range, 20);
    const int cleared = lay();
    range.Run(.2);
    Dispatcher::Send(EventId::DestroyAllConsumableObjects);
    ann.Destroy(cleared);
    range.Run(.2);
    EXPECT_FALSE(own);
    EXPECT_THAT(Blasts(), IsEmpty());
    ann.Destroy(lay());
    range.Run(.2);
    EXPECT_THAT(Blasts(), SizeIs(1));
}

TEST(Grenade, LandsTenMetresAwayOrAtMost27AndRestsNearbyUntilItsFuseEnds) {
    ItemRange range;
    for (const auto& [look, expected] : {std::pair("--look 0 0", 10.f), {"--look 0 -700", 27.f}}) {
        range.Take(look);
        const auto grenade = Throw(range);
        const double thrownAt = Time().scaled;
        range.RunUntil([&] { return grenade->Rb().Position().y < ItemRange::PLACE.y + .25f; }, 4);
        const float landing = Reach(grenade->Rb().Position());
        EXPECT_NEAR(landing, expected, 2.5) << look;
        range.Run(3.9 - (Time().scaled - thrownAt));
        EXPECT_LT(Reach(grenade->Rb().Position()) - landing, 4);
        range.Run(1.2);
        EXPECT_FALSE(grenade);
        range.Me().MarkActivity();
        range.Run(8);
    }
}

TEST(Grenade, LeavesHimReadyToFireOnceHisWeaponIsUpAgain) {
    ItemRange range;
    const auto& shots = range.Listen(EventId::MyTankShots);
    Throw(range);
    range.RunUntil([&] { return range.Soldier().IsAiming(); }, 1);
    range.Click();
    EXPECT_THAT(shots, SizeIs(1));
}

TEST(Grenade, NeverPassesAWallHoweverNearHeStands) {
    ItemRange range;
    for (const float distance : {5.f, .42f}) {
        range.AddWall(range.Ahead(distance));
        const auto grenade = Throw(range);
        range.Run(3);
        EXPECT_LT(glm::dot(grenade->Rb().Position() - ItemRange::PLACE, range.Me().Owner().Forward()), distance);
        EXPECT_TRUE(range.Soldier().FirePermission() && !range.Me().IsThrowing());
        range.Run(10);
        range.Me().SetArmor(range.Me().MaxArmor());
    }
}

TEST(Grenade, FliesAlthoughAWallTouchesHisBackOrHisSide) {
    const glm::vec3 sides[] = {{0, 0, -1}, {-1, 0, 0}, {1, 0, 0}, {-.7f, 0, -.7f}};
    for (const glm::vec3& side : sides) {
        ItemRange range;
        const SceneObject& me = range.Me().Owner();
        auto& wall = range.Load("wall: BoxCollider center=0,5,0.5 size=30,10,1");
        const glm::vec3 way = Normalized(me.Right() * side.x + me.Forward() * side.z);
        wall.SetWorldPosition(ItemRange::PLACE + way * .37f);
        wall.SetWorldRotation(LookRotation(way));
        const auto grenade = Throw(range);
        range.Run(1);
        EXPECT_GT(Reach(grenade->Rb().Position()), 6) << side.x << " " << side.z;
    }
}

TEST(Grenade, FallsFromTheHandOfADeadMan) {
    ItemRange range;
    VehicleController& me = range.Me();
    EXPECT_TRUE(range.Use(ItemRange::GRENADE));
    const auto grenade = ItemRange::Find<Grenade>();
    me.SetArmor(0);
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(me.PlayerId(), 77));
    me.NetworkView()->Call("Death", realtime::CallTarget::All, {me.PlayerId()});
    range.Run(2);
    EXPECT_LT(Reach(grenade->Rb().Position()), 3);
}

TEST(Grenade, FallsAtHisFeetWhenHisHandIsBehindAWall) {
    ItemRange range;
    auto& wall = range.Load("wall: BoxCollider center=0,5,0.5 size=30,10,1");
    const SceneObject& me = range.Me().Owner();
    const glm::vec3 way = Normalized(me.Forward() - me.Right());  // to the hand that throws
    wall.SetWorldPosition(ItemRange::PLACE + way * .36f);
    wall.SetWorldRotation(LookRotation(way));
    const auto grenade = Throw(range);
    range.Run(.9);
    EXPECT_FALSE(range.Soldier().FirePermission());
    EXPECT_LT(Reach(grenade->Rb().Position()), 1);
    range.Run(.2);
    EXPECT_TRUE(range.Soldier().FirePermission() && range.Soldier().IsAiming() && !range.Me().IsThrowing());
}

TEST(Grenade, ExplodesOnAnEnemyAndItsThrowRestartsAReload) {
    ItemRange range;
    const Guest& ann = range.AddAt(range.Ahead(5));
    range.Firearm().Reload(-1);
    range.Run(.2);
    const auto grenade = Throw(range);
    EXPECT_FALSE(range.Firearm().ReloadingState() || range.Soldier().FirePermission() || range.Use(ItemRange::TURRET));
    range.Run(.9);
    EXPECT_FALSE(grenade);
    EXPECT_TRUE(range.Firearm().ReloadingState());
    ASSERT_THAT(ItemRange::HitsOn(ann), SizeIs(1));
    EXPECT_EQ(ItemRange::HitsOn(ann)[0].int4, int(ShellType::Grenade));
    EXPECT_THAT(Battle::GotBy(ann, EventId::StartHandAnimation), ElementsAre(HasSubstr("bool1 = true")));
}

TEST(Grenade, ACopyNeverRisesFromItsHidingPlaceAndExplodesWhereItsOwnerSays) {
    ItemRange range;
    Guest& ann = range.AddAt(range.Ahead(50));
    const int view =
        ann.Instantiate("Marrowgate/Grenade", Grenade::HIDING_PLACE, {ann.ActorNumber(), ItemRange::GRENADE});
    range.SendFrom(ann, EventId::StartHandAnimation, EventInfo_IIB(600, ann.ActorNumber()));
    EXPECT_TRUE(Battle::UnitOf(ann).IsThrowing());
    const auto copy = ItemRange::Find<Grenade>();
    for (int frame = 0; frame < 60; ++frame) {
        if (frame % 3 == 0) ann.Stream(view, {range.Ahead(30 - float(frame) / 4), glm::quat(1, 0, 0, 0)});
        range.RunFrames();
        EXPECT_THAT(copy->Owner().WorldPosition().y,
                    testing::AnyOf(FloatEq(-100), FloatNear(ItemRange::PLACE.y, .01f)));
    }
    EXPECT_NEAR(Reach(copy->Owner().WorldPosition()), 19.5, 1) << "it lags as much as the soldiers";
    EXPECT_FALSE(Battle::UnitOf(ann).IsThrowing());
    ann.Call(view, "Detonate", {range.Ahead(12)});
    ann.Destroy(view);
    range.Run(.2);
    ASSERT_THAT(Blasts(), SizeIs(1));
    EXPECT_NEAR(Reach(Blasts()[0]), 12, .01);
}
