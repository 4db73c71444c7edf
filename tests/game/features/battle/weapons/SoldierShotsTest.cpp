#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/particles/Tracer.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioSource.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/ILandmine.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/effects/Effect.h"
#include "platform/Device.h"
#include "realtime/objects/NetworkView.h"
#include "support/FiringRange.h"
#include "support/Hearing.h"

using namespace engine;
using testing::IsEmpty;
using testing::SizeIs;

struct ScriptedMine : Component, ILandmine {
    int OwnerID() const override { return ownerId; }
    int ownerId = 0;
};
COMPONENT(ScriptedMine, ownerId);

struct TurretToShootAt : BaseTurret {
    realtime::NetworkView* NetworkView() const override { return Owner().Get<realtime::NetworkView>(); }
    int OwnerID() const override { return 0; }
    int Armor() const override { return 100; }
    void ApplyParameter(const VehicleEffect&) override {}
    Collider* BodyCollider() const override { return Owner().Get<Collider>(); }
    glm::vec3 LookPosition() const override { return Owner().WorldPosition(); }
    bool IsFriend(const VehicleController&) const override { return isFriend; }
    bool isFriend = false;
};
COMPONENT(TurretToShootAt, isFriend);

namespace {
/// Where the last shot has struck a wall; its effect stands a little off the surface.
glm::vec3 LastWallHit() {
    for (const VFX::Effect* effect : Scenes::Current().Root().GetAllBelow<VFX::Effect>(Inactive::Too))
        if (effect->Name().starts_with("WallHit")) return effect->Owner().ToWorld({0, 0, -.1f});
    throw std::runtime_error("no shot has hit a wall");
}

struct Steady : ISoldierDriver, Service {
    float BotXAxisControl() const override { return 0; }
    float BotYAxisControl() const override { return 0; }
    float BotTurretAxisControl() const override { return 0; }
};
}  // namespace

TEST(SoldierShots, LandInTheMiddleOfTheSightStandingRunningTurningAndZoomed) {
    FiringRange range;
    SceneObject& wall = range.Load("wall layer=Terrain: BoxCollider center=0,0,0.5 size=200,60,1");
    const auto& misses = range.Listen(EventId::TankShotMissed);
    const Camera& camera = *Camera::Main();
    for (const std::string_view way : {"standing", "running", "turning", "zoomed"}) {
        Input::Current().ReportKey(Key::W, way == "running");
        if (way == "zoomed") BattleCamera::Instance->ZoomIn();
        for (const float distance : {2.f, 20.f, 100.f}) {
            wall.SetActive(false);
            range.Run(1);
            wall.SetWorldPosition(range.UnderSight(distance));
            wall.SetWorldRotation(camera.Owner().WorldRotation());
            wall.SetActive(true);
            const std::size_t before = misses.size();
            const glm::vec3 forward = camera.Owner().Forward();
            if (way == "turning") Input::Current().ReportAxis(Axis::MouseX, 5);
            range.SetTrigger(true);
            range.SetTrigger(false);
            range.RunFrames();

            ASSERT_THAT(misses, SizeIs(before + 1)) << way << distance;
            ASSERT_TRUE(way != "turning" || camera.Owner().Forward() != forward);
            const glm::vec2 middle = glm::vec2(Screen::Current().Size()) / 2.f;
            EXPECT_LT(glm::distance(glm::vec2(camera.WorldToScreen(LastWallHit())), middle), 2) << way << distance;
            EXPECT_LT(glm::length(glm::vec2(range.Find("sprStaticGunSight").WorldPosition())), 1);
        }
    }
}

TEST(SoldierShots, TheTracerRunsFromTheMuzzleToWhatWasHit) {
    FiringRange range;
    range.Load("wall layer=Terrain: BoxCollider size=1,1,1").SetWorldPosition(range.UnderSight(4));
    range.SetTrigger(true);
    range.RunFrames();
    const glm::vec3 muzzle = range.Soldier().CannonEnd()->WorldPosition(), hit = range.Soldier().GunSightPoint();
    ASSERT_LT(glm::distance(muzzle, hit), 5);
    const Extent streak = range.Me().Owner().GetBelow<Tracer>()->WorldExtent();
    EXPECT_LT(glm::distance(streak.min, glm::min(muzzle, hit)), .1f);
    EXPECT_LT(glm::distance(streak.max, glm::max(muzzle, hit)), .1f);
}

TEST(SoldierShots, TheHeadCountsThreeTimesAndChestHighCoverProtectsOnlyTheBody) {
    FiringRange range;
    Guest& guest = range.AddTarget();
    VehicleController& target = Battle::UnitOf(guest);
    const auto attack = float(range.Me().Attack());
    const auto damageAt = [&](glm::vec3 point, bool isCovered) {
        range.PutUnderSight(target, point);
        SceneObject& cover = range.Load("cover layer=Terrain: BoxCollider center=0,0.65,0 size=1.6,1.3,1.6");
        cover.SetWorldPosition(target.Position());
        cover.SetActive(isCovered);
        const std::size_t before = FiringRange::HitsOn(guest).size();
        range.Click();
        cover.SetActive(false);
        const auto hits = FiringRange::HitsOn(guest);
        return hits.size() > before ? float(hits.back().int2) : 0;
    };
    EXPECT_NEAR(damageAt(target.AimPoint(), false), attack, attack * .11f);
    EXPECT_NEAR(damageAt(target.CritAimPoint(), false), 3 * attack, attack * .31f);
    EXPECT_EQ(damageAt(target.AimPoint(), true), 0);
    EXPECT_NEAR(damageAt(target.CritAimPoint(), true), 3 * attack, attack * .31f);
    EXPECT_EQ(FiringRange::HitsOn(guest).at(0).int3, range.Me().PlayerId());
}

TEST(SoldierShots, HitTheHeadThatIsDrawnOfACopyThatRunsOverALateLine) {
    FiringRange range;
    Guest& guest = range.AddTarget();
    VehicleController& target = Battle::UnitOf(guest);
    guest.Faults().delay = .2;
    range.PutUnderSight(target, target.CritAimPoint(), 20);
    const glm::vec3 across = Camera::Main()->Owner().Right(), start = target.Position() - across * 10.f;
    const SceneObject& head = *target.Body()->Below("head");
    constexpr float STEP = 5.7f * float(Stage::FRAME);
    float lift = 0;
    int framesOnHead = 0;
    for (int frame = 0; frame < 130; ++frame) {
        const glm::vec3 place = start + across * (STEP * float(frame)) + glm::vec3(0, lift, 0);
        const glm::vec3 sight = place + across * 50.f + glm::vec3(0, 1.3f, 0);
        guest.Stream(target.NetworkView()->ViewId(),
                     {place, LookRotation(across), glm::vec2(0, 1), glm::vec2(0), sight, sight});
        range.RunFrames();

        const glm::vec3 offset = head.ToWorld({0, .17f, 0}) - range.UnderSight(20);
        if (frame == 45) lift = -offset.y;  // he runs with his head lower than he stands
        if (frame < 45 || std::abs(glm::dot(offset, across)) > .09f) continue;
        ++framesOnHead;
        EXPECT_EQ(range.Soldier().Aiming().AimingHit().collider.Get(), target.CritCollider()) << offset.y;
    }
    EXPECT_GT(framesOnHead, 0);
}

TEST(SoldierShots, AFriendUnderTheSightRefusesTheShotAndAnEnemyTurnsItRed) {
    FiringRange range(Battle::Mode::Team);
    const int myTeam = range.Me().TeamId();
    Guest &mate = range.AddTarget("Mate", myTeam), &foe = range.AddTarget("Foe", 1 - myTeam);
    const auto& sight = *range.Find("sprStaticGunSight").Get<ui::Sprite>();

    range.PutUnderSight(Battle::UnitOf(mate), Battle::UnitOf(mate).AimPoint());
    range.Click();
    EXPECT_FALSE(range.Me().TargetAimed());
    EXPECT_EQ(range.Firearm().Counter(), range.Me().Data().magazine);
    EXPECT_THAT(FiringRange::HitsOn(mate), IsEmpty());

    range.PutUnderSight(Battle::UnitOf(foe), Battle::UnitOf(foe).AimPoint(), 5);
    EXPECT_EQ(range.Me().Target().Get(), &Battle::UnitOf(foe));
    EXPECT_EQ(sight.Color(), ui::Color());
    range.FireFor(Stage::FRAME);
    EXPECT_EQ(sight.Color(), ui::Color("enemy"));
    EXPECT_GT(sight.Owner().Scale().x, 1.2f);
    range.Run(.3);
    EXPECT_EQ(sight.Color(), ui::Color());
    EXPECT_EQ(sight.Owner().Scale().x, 1);

    Dispatcher::Send(EventId::TankKilled, EventInfo_II(foe.ActorNumber(), range.Me().PlayerId()));
    range.Run(.9);
    EXPECT_EQ(sight.Color(), ui::Color("enemy"));
    range.Run(.2);
    EXPECT_EQ(sight.Color(), ui::Color());
}

TEST(SoldierShots, MinesAndTurretsAreTargetsUnlessTheyAreHisOwn) {
    FiringRange range;
    const auto& requests = range.Listen(EventId::DestroyThisGameObject);
    const std::string ownMine = fmt::format("ScriptedMine ownerId={}", range.Me().PlayerId());
    struct Case {
        std::string tag, component;
        float distance;
        bool isTarget, isSetOff;
    };
    for (const Case& each : {Case{"Landmine", ownMine, 2, false, false},
                             {"Landmine", ownMine, 4, false, true},
                             {"Landmine", "ScriptedMine ownerId=77", 2, true, true},
                             {"Turret", "TurretToShootAt isFriend=true", 5, false, false},
                             {"Turret", "TurretToShootAt", 5, true, false}}) {
        SceneObject& item = range.Load(fmt::format(
            "item layer={0} tag={0}: NetworkView, SphereCollider radius=0.2, {1}", each.tag, each.component));
        item.SetWorldPosition(range.UnderSight(each.distance));
        const std::size_t before = requests.size();
        const int rounds = range.Firearm().Counter();
        range.Click();
        EXPECT_EQ(range.Me().TargetAimed(), each.isTarget) << each.component << each.distance;
        EXPECT_EQ(requests.size() > before, each.isSetOff) << each.component << each.distance;
        EXPECT_EQ(range.Firearm().Counter(), rounds - 1);
        item.SetActive(false);
    }
}

TEST(SoldierShots, AutomaticFireSparesTheOwnMineThatTheSightSweepsOver) {
    FiringRange range(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    range.Open();
    const auto& requests = range.Listen(EventId::DestroyThisGameObject);
    VehicleController& target = Battle::UnitOf(range.AddTarget());
    SceneObject& mine = range.Load(
        fmt::format("mine layer=Landmine tag=Landmine: NetworkView, SphereCollider radius=0.2, ScriptedMine ownerId={}",
                    range.Me().PlayerId()));
    const auto sweep = [&] {
        const int rounds = range.Firearm().Counter();
        for (int count = 0; count < 20; ++count) {
            mine.SetWorldPosition(FiringRange::PLACE - glm::vec3(0, 20, 0));
            range.PutUnderSight(target, target.AimPoint());
            mine.SetWorldPosition(range.UnderSight(6));
            range.RunFrames();
        }
        return rounds - range.Firearm().Counter();
    };
    EXPECT_GT(sweep(), 2);
    EXPECT_THAT(requests, IsEmpty());
    Input::Current().ReportKey(Key::Space, true);
    sweep();
    EXPECT_FALSE(requests.empty()) << "who presses fire himself hits it";
}

TEST(SoldierAiming, ABrainAimsFromTheWeaponAndHoldsItsDecision) {
    FiringRange range;
    VehicleController& target = Battle::UnitOf(range.AddTarget());
    SoldierAiming& aiming = range.Soldier().Aiming();
    glm::vec3 point = target.AimPoint();
    range.Soldier().SetAutoMode(&range.services.Create<Steady>());
    aiming.botAimingPoint = [&] { return point; };
    aiming.SetAimingDecision(3);
    range.RunFrames();
    EXPECT_EQ(range.Me().Target().Get(), &target);
    EXPECT_LT(glm::distance(range.Soldier().GunSightPoint(), point), .5f);

    point = range.Me().Position() + glm::vec3(0, 50, 1);
    range.RunFrames(3);
    EXPECT_TRUE(range.Me().TargetAimed());
    range.RunFrames();
    EXPECT_FALSE(range.Me().TargetAimed()) << "also when it looks into the sky";
}

TEST(SoldierShots, AnothersFireIsHeardFromHisSideAndFadesAndNoneOfTenIsCutOff) {
    FiringRange range;
    std::vector<VehicleController*> others(9);
    for (VehicleController*& other : others) other = &Battle::UnitOf(range.AddTarget());
    for (const auto& music : range.scenes.FindAll<AudioSource>())
        if (music->IsPlaying() && music->spatialBlend == 0) music->SetEnabled(false);
    Hearing hearing(range);
    hearing.Prepare();
    const SceneObject& lens = Camera::Main()->Owner();
    const auto fireFrom = [&](float metresToTheRight) {
        others[0]->Owner().SetWorldPosition(lens.WorldPosition() + lens.Right() * metresToTheRight);
        hearing.Listen(2);
        const glm::vec2 background = hearing.Listen(.5).Loudness();
        others[0]->Part<IShootable>().FireStart();
        const glm::vec2 loudness = hearing.Listen(.5).Loudness();
        others[0]->Part<IShootable>().FireStop();
        return glm::sqrt(glm::max(loudness * loudness - background * background, 0.f));
    };
    const glm::vec2 right = fireFrom(8), left = fireFrom(-8), far = fireFrom(60);
    EXPECT_GT(right.y, 1.5f * right.x);
    EXPECT_GT(left.x, 1.5f * left.y);
    EXPECT_LT(far.y, right.y / 2);

    for (float angle = 0; auto* other : others) {
        other->Owner().SetWorldPosition(range.Me().Position() + AngleAxis(angle += 40, {0, 1, 0}) * glm::vec3(0, 3, 5));
        other->Part<IShootable>().FireStart();
    }
    range.SetTrigger(true);
    hearing.Listen(2);
    EXPECT_LT(range.Get<Audio>().WhatIsHeard().size(), 200) << "the device has 256 channels, so none is cut off";
}

TEST(SoldierShots, TheEarTellsOwnHitsFromThoseTakenAndThoseAmongOthers) {
    FiringRange range;
    VehicleController &me = range.Me(), &other = Battle::UnitOf(range.AddTarget("Ann")),
                      &third = Battle::UnitOf(range.AddTarget("Ben"));
    const auto soundOf = [&](VehicleController& attacker, VehicleController& victim) {
        attacker.Part<SoldierSounds>().PlayBodyHit(me.Position(), attacker, victim);
        const Heard hit = range.Get<Audio>().WhatIsHeard().back();
        range.Run(1);
        return std::pair(hit.voice.volumeScale, hit.pitch);
    };
    const auto [loudness, pitch] = soundOf(me, other);
    EXPECT_EQ(pitch, 1);
    EXPECT_EQ(soundOf(other, me), std::pair(loudness, .75f));
    EXPECT_EQ(soundOf(other, third), std::pair(loudness / 3, 1.f));
}
