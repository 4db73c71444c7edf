#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/hud/bars/ReloadIndicator.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"
#include "game/features/soldier/WeaponKit.h"
#include "platform/Device.h"
#include "realtime/objects/NetworkView.h"
#include "support/FiringRange.h"

using namespace engine;
using testing::Contains;
using testing::EndsWith;
using testing::IsEmpty;
using testing::SizeIs;

namespace {
constexpr int MAGAZINE = 30;

bool IsHeard(const VehicleController& unit) {
    return std::ranges::any_of(unit.WeaponKit()->Owner().GetAllBelow<AudioSource>(), &AudioSource::IsPlaying);
}

bool IsFlashAtMuzzle(const VehicleController& unit) {
    return std::ranges::any_of(Scenes::Current().Root().GetAllBelow<ParticleSystem>(), [&](ParticleSystem* system) {
        return system->Count() > 0 &&
               glm::distance(system->Owner().WorldPosition(), unit.CannonEnd()->WorldPosition()) < .01f;
    });
}
}  // namespace

TEST(Firearm, TheStatusLineShowsTheMagazineDrainedAndRefilled) {
    Battle battle;
    EXPECT_THAT(battle.Take("--wait 1 --hold Mouse0 1 --read").printed, Contains(EndsWith("armor=1000 rounds=22")));
    EXPECT_THAT(battle.Take("--hold R 0.1 --wait 4 --read").printed, Contains(EndsWith("armor=1000 rounds=30")));
    EXPECT_THAT(battle.errors, IsEmpty());
}

TEST(Firearm, AClickOfOneFrameGivesOneShotWithFlashAndSoundInThatFrameAlsoFromARun) {
    FiringRange range;
    range.Run(2);
    for (const bool isRunning : {false, true}) {
        Input::Current().ReportKey(Key::W, isRunning);
        range.Run(2);
        ASSERT_FALSE(IsHeard(range.Me()));
        const int before = range.Firearm().Counter();

        range.SetTrigger(true);
        range.SetTrigger(false);
        range.RunFrames();
        EXPECT_TRUE(IsHeard(range.Me())) << isRunning;
        EXPECT_TRUE(IsFlashAtMuzzle(range.Me())) << isRunning;
        range.Run(1);
        EXPECT_EQ(range.Firearm().Counter(), before - 1);
    }
}

TEST(Firearm, ABurstKeepsItsRateAndIsAnnouncedOnce) {
    FiringRange range;
    Guest& guest = range.AddTarget();
    const auto &starts = range.Listen(EventId::SelfStartBurstFire), &shots = range.Listen(EventId::MyTankShots);
    range.Me().SetROF(600);
    range.FireFor(1);
    range.Run(1.4);
    EXPECT_THAT(shots, SizeIs(10));
    EXPECT_THAT(starts, SizeIs(1));
    EXPECT_THAT(Battle::GotBy(guest, EventId::StartBurstFire), SizeIs(1));
    EXPECT_THAT(Battle::GotBy(guest, EventId::StopBurstFire), SizeIs(1));

    EXPECT_TRUE(range.Soldier().Animator().Engine().GetBool("isFire"));
    range.Run(.2);
    EXPECT_FALSE(range.Soldier().Animator().Engine().GetBool("isFire"));
}

class FirearmAtRate : public testing::TestWithParam<std::tuple<int, int>> {};
INSTANTIATE_TEST_SUITE_P(FramesAndShots, FirearmAtRate,
                         testing::Combine(testing::Values(30, 60, 144), testing::Values(545, 700, 950)));

TEST_P(FirearmAtRate, FiresAsOftenAsItsFiguresSayWhateverTheFramesTake) {
    const auto [framesPerSecond, shotsPerMinute] = GetParam();
    FiringRange range;
    const auto& shots = range.Listen(EventId::MyTankShots);
    range.Me().SetROF(float(shotsPerMinute));
    range.SetTrigger(true);
    std::vector<double> times;
    for (int frame = 0; shots.size() < MAGAZINE && frame < 2000; ++frame) {
        const std::size_t before = shots.size();
        range.loop.RunFrameAhead((frame % 3 + 4) / 5. / framesPerSecond);
        ASSERT_LE(shots.size(), before + 1);
        if (shots.size() > before) times.push_back(Time().scaled);
    }
    ASSERT_GT(times.size(), 20);
    EXPECT_NEAR(double(times.size() - 1) * 60 / (times.back() - times.front()), shotsPerMinute, shotsPerMinute * .02);
}

TEST(Firearm, AnEmptyMagazineReloadsAndTheHeldTriggerFiresOnOnceTheWeaponIsUp) {
    FiringRange range;
    const SceneObject& bars = range.Find("ownBars");
    const auto& ring = bars.Below<ReloadIndicator>("reloadIndicator");
    const auto& magazine = bars.Below<ui::TextMesh>("magazine");
    FirearmsController& firearm = range.Firearm();
    range.Take("--hold R 0.1");
    EXPECT_FALSE(firearm.ReloadingState()) << "a full magazine is not reloaded";

    const auto& shots = range.Listen(EventId::MyTankShots);
    const SceneObject& sight = range.Find("sprStaticGunSight");
    range.SetTrigger(true);
    range.RunUntil([&] { return firearm.ReloadingState(); }, 10);
    range.Run(range.Me().ReloadTime() / 2);
    EXPECT_NEAR(ring.Percentage(), .5, .03);
    EXPECT_EQ(ring.ReloadTime(), range.Me().ReloadTime());
    EXPECT_EQ(magazine.Text(), "0");
    EXPECT_FALSE(sight.IsActive());

    range.Run(range.Me().ReloadTime() / 2 + .4);
    EXPECT_THAT(shots, SizeIs(MAGAZINE));
    EXPECT_EQ(magazine.Text(), std::to_string(MAGAZINE));
    EXPECT_FALSE(sight.IsActive()) << "a click would be lost";
    range.Run(.25);
    EXPECT_THAT(shots, SizeIs(MAGAZINE + 1));
    EXPECT_TRUE(sight.IsActive());
}

TEST(Firearm, ACopyFiresAndReloadsOnItsOwnersWordOnlyAndBooksNothing) {
    FiringRange range;
    Guest &ann = range.AddTarget("Ann"), &bob = range.AddTarget("Bob");
    VehicleController& copy = Battle::UnitOf(ann);
    const auto& firearm = copy.Part<FirearmsController>();
    const int view = copy.NetworkView()->ViewId();
    const EventInfo_II burst(ann.ActorNumber(), 0);

    range.SendFrom(bob, EventId::StartBurstFire, burst);
    EXPECT_EQ(firearm.Counter(), MAGAZINE);

    firearm.Unit().Part<IShootable>().FireStart();
    firearm.Unit().Part<IShootable>().FireStop();
    range.Run(1);
    EXPECT_EQ(firearm.Counter(), MAGAZINE - 1) << "a start and a stop in one frame are one shot";

    const glm::vec3 chest =
        Battle::UnitOf(bob).AimPoint() + Normalized(copy.Position() - Battle::UnitOf(bob).Position()) * .35f;
    ann.Stream(view, {copy.Position(), glm::quat(1, 0, 0, 0), glm::vec2(0), glm::vec2(0), chest, chest});
    range.Run(.5);
    const auto& misses = range.Listen(EventId::TankShotMissed);
    range.SendFrom(ann, EventId::StartBurstFire, burst);
    range.SendFrom(bob, EventId::StopBurstFire, burst);
    EXPECT_TRUE(dynamic_cast<SoldierController&>(copy).IsFiringBurst());
    EXPECT_TRUE(IsHeard(copy));
    range.SendFrom(ann, EventId::StopBurstFire, burst);
    const int left = firearm.Counter();
    EXPECT_LT(left, MAGAZINE - 3);
    EXPECT_THAT(misses, IsEmpty());
    EXPECT_THAT(FiringRange::HitsOn(bob), IsEmpty());

    bob.Call(view, "Reload", {ann.ActorNumber(), .5f});
    ann.Call(view, "Reload", {bob.ActorNumber(), .5f});
    for (const float time : {NAN, INFINITY}) ann.Call(view, "Reload", {ann.ActorNumber(), time});
    range.Run(1);
    EXPECT_EQ(firearm.Counter(), left);
    EXPECT_EQ(range.Logged("reload time that is not finite"), 1);
    ann.Call(view, "Reload", {ann.ActorNumber(), .5f});
    range.Run(1);
    EXPECT_EQ(firearm.Counter(), MAGAZINE);
}

TEST(Firearm, WhoDiedFiringZoomedOrReloadingFiresAgainWithANewPressSoonAfterHisReturn) {
    FiringRange range;
    VehicleController& me = range.Me();
    const auto& shots = range.Listen(EventId::MyTankShots);
    for (const bool isReloading : {false, true}) {
        BattleCamera::Instance->ZoomIn();
        range.SetTrigger(true);
        range.Run(.5);
        if (isReloading) range.Take("--hold R 0.1");
        me.SetArmor(0);
        Dispatcher::Send(EventId::TankKilled, EventInfo_II(me.PlayerId(), 77));
        me.NetworkView()->Call("Death", realtime::CallTarget::All, {me.PlayerId()});
        const std::size_t before = shots.size();
        range.Run(2.5);
        range.SetTrigger(false);
        me.MakeRespawn(false, true, false);
        range.Run(.56);
        EXPECT_THAT(shots, SizeIs(before)) << "the dead do not fire";
        EXPECT_EQ(range.Firearm().Counter(), MAGAZINE);

        range.Click();
        EXPECT_THAT(shots, SizeIs(before + 1)) << isReloading;
        range.Run(5);
    }
}

TEST(Firearm, AButtonThatIsHeldFromDeathOnWantsANewPress) {
    for (const Key key : {Key::MouseLeft, Key::Space}) {
        FiringRange range;
        Guest& foe = range.AddTarget();
        const auto& shots = range.Listen(EventId::MyTankShots);
        Input::Current().ReportKey(key, true);
        range.Run(.5);
        range.SendFrom(foe, EventId::ShellHit,
                       EventInfo_IIIIV(range.Me().PlayerId(), range.Me().MaxArmor(), foe.ActorNumber(), 0));
        ASSERT_TRUE(range.Me().IsDead());
        const std::size_t before = shots.size();
        range.RunUntil([&] { return range.Me().IsAlive(); }, 20);
        range.Run(2);
        EXPECT_GT(before, 0);
        EXPECT_THAT(shots, SizeIs(before));
        for (const bool isHeld : {false, true}) {
            Input::Current().ReportKey(key, isHeld);
            range.Run(.5);
        }
        EXPECT_GT(shots.size(), before);
    }
}

TEST(Firearm, APressInTheVeryFrameOfTheRespawnFires) {
    FiringRange range;
    Guest& foe = range.AddTarget();
    range.Firearm().Reload(-1);
    range.Run(.2);
    range.SendFrom(foe, EventId::ShellHit,
                   EventInfo_IIIIV(range.Me().PlayerId(), range.Me().MaxArmor(), foe.ActorNumber(), 0));
    ASSERT_TRUE(range.Me().IsDead());
    range.Run(2);
    const auto& bursts = range.Listen(EventId::SelfStartBurstFire);
    Input::Current().ReportKey(Key::Space, true);
    range.Me().MakeRespawn(false, true, false);
    range.Run(.3);
    EXPECT_THAT(bursts, SizeIs(1));
    EXPECT_LT(range.Firearm().Counter(), MAGAZINE) << "his last life's reload holds him up";
}

TEST(Firearm, ABotsRulesHoldShotsBackAndReloadEarly) {
    FiringRange range;
    FirearmsController& firearm = range.Firearm();
    int asked = 0;
    std::vector<int> leftAtFastReload;
    firearm.SetFireRules({.proccessShotByBurstRule = [&] { return ++asked % 2 == 0; },
                          .botFastReload = [&] { leftAtFastReload.push_back(firearm.Counter()); },
                          .shotsRemainForFastReload = MAGAZINE - 4,
                          .chanceOfFastReload = 1});
    range.Me().SetROF(600);
    range.FireFor(1);
    EXPECT_EQ(asked, 10) << "a refusal restarts the time between shots";
    EXPECT_THAT(leftAtFastReload, testing::ElementsAre(MAGAZINE - 4, MAGAZINE - 5));
}

TEST(ShootingController, OnlyAHandheldDeviceWithAutoFireShootsAtWhatComesUnderTheSight) {
    using platform::DeviceType;
    struct Case {
        DeviceType device;
        std::optional<int> preference;
        bool fires;
    };
    for (const Case& each :
         {Case{DeviceType::Handheld, {}, true}, {DeviceType::Handheld, 0, false}, {DeviceType::Desktop, 1, false}}) {
        FiringRange range(Battle::Mode::Deathmatch, Battle::Start::InHangar);
        platform::Device().type = each.device;
        if (each.preference) range.preferences.SetInt("AutoFire", *each.preference);
        range.Open();
        VehicleController& target = Battle::UnitOf(range.AddTarget());
        range.PutUnderSight(target, target.AimPoint());
        range.Run(.3);
        EXPECT_EQ(range.Firearm().Counter() < MAGAZINE, each.fires);
        target.Owner().SetWorldPosition(FiringRange::PLACE + glm::vec3(0, 30, 0));
        range.RunFrames(2);
        EXPECT_FALSE(range.Soldier().IsFiringBurst());
    }
}

TEST(ShootingController, WhoShootsByHimselfHasNoTargetLeftFromHisLastLife) {
    FiringRange range(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    range.Open();
    VehicleController &me = range.Me(), &target = Battle::UnitOf(range.AddTarget());
    range.PutUnderSight(target, target.AimPoint());
    range.Run(.3);
    ASSERT_TRUE(range.Soldier().IsFiringBurst());
    me.SetArmor(0);
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(me.PlayerId(), 77));
    me.NetworkView()->Call("Death", realtime::CallTarget::All, {me.PlayerId()});
    range.Run(3);

    const auto& bursts = range.Listen(EventId::SelfStartBurstFire);
    me.MakeRespawn(false, true, false);
    me.KeepTargetAimed();
    range.RunFrames();
    EXPECT_THAT(bursts, SizeIs(1)) << "the first one whom he sees is a new target";
}

TEST(ShootingController, ItsMachineTakesOtherStatesAndRefusesUnknownOnes) {
    struct Recorder : Shooting::State {
        using State::State;
        void BeforeStateChange() override { calls += "left "; }
        void OnStateChanged() override { calls += "entered "; }
        void Update() override { calls += "ran "; }
        std::string calls;
    };
    FiringRange range;
    auto& controller = range.Me().Part<ShootingController>();
    auto& machine = controller.ShootingStateMachine();
    Recorder recorder(controller);
    machine.SetState(&recorder);
    machine.SetState(&recorder);
    EXPECT_EQ(machine.PreviousState(), &recorder);
    machine.SetState(ShootingStates(7));
    machine.SetState(nullptr);
    range.RunFrames();
    machine.SetState(ShootingStates::noShoot);
    EXPECT_EQ(recorder.calls, "entered left entered ran left ");
    EXPECT_EQ(range.Logged("trying to set non-existing state: "), 2);

    range.Click();
    EXPECT_EQ(range.Firearm().Counter(), MAGAZINE);
}
