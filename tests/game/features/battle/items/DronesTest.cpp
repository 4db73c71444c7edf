#include "engine/physics/Physics.h"
#include "game/features/battle/items/Landmine.h"
#include "game/features/battle/items/drones/Drone.h"
#include "game/features/battle/items/drones/DroneStrategy.h"
#include "game/features/battle/paths/PathGraphOptimized.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/state/config/rules/GameRules.h"
#include "support/ItemRange.h"

using namespace engine;
using namespace testing;

namespace {
constexpr glm::vec3 HAND{0, 1.4f, 0}, YARD{45, 0, -30};

/// The player waits far above the town, in which his drones hunt Ann.
struct Hunt : ItemRange {
    Hunt() : ItemRange({TURRET_DRONE, EXPLOSIVE_DRONE, LANDMINE}) { Get<GameData>().rules.maxInactivityTime = 1e6; }
    engine::Ref<Drone> Launch(int id, glm::vec3 ground) {
        return Place<Drone>(id == TURRET_DRONE ? "TurretDrone" : "ExplosiveDrone", id, ground + HAND);
    }
    float DistanceToAnn(const glm::vec3& place) { return glm::distance(place, UnitOf(ann).AimPoint()); }

    Guest& ann = AddAt(YARD, "Ann");
};

int CallsGotBy(const Guest& guest, std::string_view method) {
    return int(std::ranges::count_if(guest.Got(realtime::event::REMOTE_CALL), [&](const realtime::EventData& event) {
        return realtime::RemoteCall::Read(event.CustomData())->method == method;
    }));
}

TEST(Drones, AnExplosiveOneFindsItsWayAroundTheHousesAndGoesOffWithinThreeMetres) {
    Hunt hunt;
    const std::pair<glm::vec3, glm::vec3> flights[] = {
        {{0, 0, 10}, {-29, 0, 13}},  {{-10, 0, -8}, {-10, 0, -38}}, {{10, 0, -38}, {11, 0, -8}},
        {{25, 0, 22}, {-4, 0, 23}},  {{6, 0, 25}, {6, 0, 52}},      {{-18, 0, 50}, {-17, 0, 21}},
        {{21, 0, -14}, {21, 0, 14}}, {{-28, 0, -26}, {2, 0, -27}},  {{-1, 0, 46}, {1.5f, 0, 16}},
    };
    for (const auto& [from, to] : flights) {
        SCOPED_TRACE(fmt::format("to {}, {}", to.x, to.z));
        hunt.MoveTo(hunt.ann, to);
        const std::size_t hits = Hunt::HitsOn(hunt.ann).size();
        const double start = Time().scaled;
        glm::vec3 place = from + HAND;
        for (const auto drone = hunt.Launch(Hunt::EXPLOSIVE_DRONE, from); drone; hunt.RunFrames()) {
            const glm::vec3 next = drone->Owner().WorldPosition();
            ASSERT_FALSE(
                Physics::Current().Linecast(std::exchange(place, next), next, BattleLayers::TerrainLayerMask()));
        }
        EXPECT_LT(Time().scaled - start, 14);
        EXPECT_LT(hunt.DistanceToAnn(place), 3);
        hunt.Run(.5);
        ASSERT_EQ(Hunt::HitsOn(hunt.ann).size(), hits + 1);
        EXPECT_EQ(Hunt::HitsOn(hunt.ann).back().int4, int(ShellType::ExplosiveDrone));
    }
    EXPECT_EQ(hunt.Logged("Путь не найден"), 0);
}

TEST(Drones, ATurretDroneSettlesThenClosesInAndHoversWhileItShoots) {
    Hunt hunt;
    hunt.MoveTo(hunt.ann, {-10, 0, -38});
    const auto drone = hunt.Launch(Hunt::TURRET_DRONE, {-10, 0, -8});
    hunt.Run(1.9);
    EXPECT_NEAR(drone->Owner().WorldPosition().y, 2, .1);
    EXPECT_GT(hunt.DistanceToAnn(drone->AimPoint()), 27);
    hunt.Run(12);
    const glm::vec3 post = drone->AimPoint();
    EXPECT_LT(hunt.DistanceToAnn(post), 5);
    hunt.Run(3);
    EXPECT_LT(glm::distance(post, drone->AimPoint()), .5) << "it circles";
    ASSERT_THAT(Hunt::HitsOn(hunt.ann), SizeIs(Gt(10u)));
    EXPECT_EQ(Hunt::HitsOn(hunt.ann).back().int4, int(ShellType::TurretDrone));
    EXPECT_EQ(CallsGotBy(hunt.ann, "SetMoveTarget"), 1);
}

TEST(Drones, ThrownWithoutAnEnemyTheyKeepApartAndStayBehindAndTheSceneMayEnd) {
    ItemRange range({Hunt::TURRET_DRONE, Hunt::EXPLOSIVE_DRONE, -1});
    range.Me().Owner().SetWorldPosition(YARD);
    for (const int id : {Hunt::TURRET_DRONE, Hunt::EXPLOSIVE_DRONE}) {
        ASSERT_TRUE(range.Use(id)) << id;
        range.Run(2);
    }
    range.Me().Owner().SetWorldPosition({0, 0, 0});
    range.Run(3);
    const auto drones = Scenes::Current().Root().GetAllBelow<Drone>();
    ASSERT_THAT(drones, SizeIs(2));
    EXPECT_THAT(range.Read(), IsSupersetOf({"item: TurretDrone", "item: ExplosiveDrone"}));
    EXPECT_GT(glm::distance(drones[0]->AimPoint(), drones[1]->AimPoint()), 1.3);
    for (const Drone* drone : drones) EXPECT_LT(glm::distance(drone->AimPoint(), YARD), 8);
    BattleController::ExitToHangar(true, "no cause");
    range.RunUntil(BattleController::BattleIsOver);
    EXPECT_THAT(range.errors, IsEmpty());
}

TEST(Drones, OneThatIsShotDownHurtsAllInTheOpenAndSetsOffMines) {
    Hunt hunt;
    const glm::vec3 place = hunt.Ahead(2);
    const auto mine = hunt.Place<Landmine>("Landmine", Hunt::LANDMINE, hunt.Ahead(-3.5f));
    const auto turret = hunt.Place<BaseTurret>("Turret", Hunt::TURRET, hunt.Ahead(1));
    hunt.Run(3);
    hunt.AddWall(hunt.Ahead(4));
    hunt.MoveTo(hunt.ann, hunt.Ahead(5));
    const auto drone = hunt.Launch(Hunt::EXPLOSIVE_DRONE, place);
    hunt.SendFrom(hunt.ann, EventId::ShellHit, EventInfo_IIIIV(drone->ID(), drone->Armor(), hunt.ann.ActorNumber(), 0));
    hunt.Run(1);
    EXPECT_FALSE(drone);
    EXPECT_FALSE(mine);
    EXPECT_TRUE(!turret || turret->Armor() < turret->MaxArmor());
    EXPECT_LT(hunt.Me().Armor(), hunt.Me().MaxArmor());
    EXPECT_THAT(Hunt::HitsOn(hunt.ann), IsEmpty());
}

TEST(Drones, TheMineKindWaitsForAnEnemyInPlainViewAndThenFollowsHim) {
    Hunt hunt;
    hunt.Get<GameData>().consumableInfos.at(Hunt::EXPLOSIVE_DRONE).activationRadius = 10;
    const glm::vec3 place = YARD + glm::vec3(0, 0, 8);
    auto& wall = hunt.Load("wall at=45,0,-26: BoxCollider size=20,10,0.2");
    const auto drone = hunt.Place<Drone>("MineDrone", Hunt::EXPLOSIVE_DRONE, place + HAND);
    hunt.Run(4);
    hunt.MoveTo(hunt.ann, YARD - glm::vec3(0, 0, 10));
    wall.Destroy();
    hunt.Run(2);
    EXPECT_LT(glm::distance(drone->AimPoint(), place), 2.2);

    hunt.MoveTo(hunt.ann, YARD);
    hunt.MoveTo(hunt.ann, YARD - glm::vec3(0, 0, 15));
    hunt.RunUntil([&] { return !Hunt::HitsOn(hunt.ann).empty(); }, 8);
    EXPECT_EQ(CallsGotBy(hunt.ann, "ActivateDrone"), 1);
}

TEST(Drones, WithoutAWayItSaysSoOnce) {
    Hunt hunt;
    hunt.Game::Find("ways").Get<PathGraphOptimized>()->Init(GraphText::Parse("2\n0,2,0,1\n0\n45,2,-30,1\n0"));
    const auto drone = hunt.Launch(Hunt::TURRET_DRONE, {});
    hunt.Run(4);
    EXPECT_EQ(hunt.Logged("Путь не найден"), 1);
    EXPECT_LT(glm::length(drone->AimPoint()), 4);
}

TEST(Drones, ACopyFollowsItsStreamLateAndTheMasterNamesItsTargetSparingly) {
    Hunt hunt;
    const int view =
        hunt.ann.Instantiate("Marrowgate/ExplosiveDrone", YARD, {hunt.ann.ActorNumber(), Hunt::EXPLOSIVE_DRONE});
    const glm::vec3 velocity{10, 0, 0};
    for (int step = 0; step < 10; ++step) {
        hunt.ann.Stream(view, {YARD + velocity * (.1f * float(step)), velocity, glm::vec3(1, 0, 0)});
        hunt.Run(.1);
    }
    const SceneObject& copy = BattleController::allTurrets->at(view)->Owner();
    EXPECT_NEAR(copy.WorldPosition().x, YARD.x + 7.5, .7);
    hunt.ann.Stream(view, {glm::vec3(NAN), velocity, velocity});
    hunt.Run(1.2);
    EXPECT_NEAR(copy.WorldPosition().x, YARD.x + 9, .01);

    for (int frame = 0; frame < 144; ++frame) hunt.loop.RunFrameAhead(1. / 144);
    EXPECT_EQ(copy.Get<DroneStrategy>()->GetMoveTarget(), &hunt.Me());
    EXPECT_THAT(CallsGotBy(hunt.ann, "SetMoveTarget"), testing::AllOf(Ge(3), Le(8)));
}

TEST(Drones, OneFightsOnWhenTheMasterLeaves) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    Guest& host = battle.AddHost();
    const Guest& ann = battle.Enter().AddPlayer("Ann", 0, YARD);
    const auto drone = BattleItem::Create(battle.Get<realtime::NetworkObjects>(), "ExplosiveDrone", battle.Me(),
                                          Hunt::EXPLOSIVE_DRONE, YARD + glm::vec3(0, 2, 10));
    battle.Run(5);
    ASSERT_TRUE(drone) << "only the master chooses targets";
    host.Leave();
    battle.RunUntil([&] { return !FiringRange::HitsOn(ann).empty(); }, 5);
}

}  // namespace
