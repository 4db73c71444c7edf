/*
 * Arms soldiers through the weapon spawner or a hangar and checks where weapon and hands end up,
 * what is heard, and which kits live on. Bearer plays the unit: GetWeaponParams keeps the spawned
 * kit and passes its targets to the IKController, and SetIsAiming tells the kit of a change. Arm
 * builds such a battle soldier, LoadHangar a holder with a stand and one Ranger. Weapons need not
 * be there at once, so Arm runs ten frames, and tests that look into the holder wait for IsReady.
 */
#include "engine/animation/Animator.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/sound/AudioSource.h"
#include "game/features/effects/Effect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/soldier/IKController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/features/soldier/WeaponsSpawner.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/project/bundles/AssetBundleManager.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "platform/Device.h"
#include "support/Stage.h"

using namespace engine;

namespace {
/// Answers for a soldier's model as the battle's unit does.
struct Bearer : Component, IIKSoldier, IWeaponBearer, IVolumeControls {
    // Here the sight is a direction in the body's own space and turns with him.
    glm::vec3 CamSightPoint() const override { return Owner().ToWorld(glm::vec3(0, 1.3f, 0) + sight * 50.f); }
    bool IsAiming() const override { return isAiming; }
    WeaponKit* HeldWeaponKit() const override { return kit.Get(); }
    void StepSound() override {}
    void PlayReloadSound(bool isStart) override { kit->PlayReloadSound(isStart); }
    void ReleaseWeapon() override { SetIsAiming(false); }

    int WeaponId() const override { return weaponId; }
    SceneObject* WeaponHolderInHand() const override { return Owner().Below("weaponHolderInHand"); }
    // The only place where kit is set. The horn object is passed on from the kit itself, and the
    // unnamed last argument is ignored.
    void GetWeaponParams(WeaponKit& taken, SceneObject* left, SceneObject* right, SceneObject* look,
                         SceneObject*) override {
        kit = &taken;
        Owner().Get<IKController>()->SetTargets(left, right, look, taken.HornObject());
    }
    void SetIsAiming(bool aims) override {
        isAiming = aims;
        // He can be told to aim before a weapon has come, or without ever getting one, so the kit
        // may be empty.
        if (kit) kit->Aiming(aims);
    }
    float SoundVolume() const override { return volume; }
    float MusicVolume() const override { return 0; }

    void OnFrame() override {
        // Stays off until a test asks for it, which must be after the kit has arrived, as it is
        // used below without a check.
        if (!moves) return;
        Owner().SetPosition(Owner().Position() + Animator().Velocity() * float(Stage::FRAME));
        // Comes after the move, because the sight point travels with the body.
        kit->Owner().LookAt(CamSightPoint());
    }

    glm::vec3 At(std::string_view joint) const { return Owner().Below(joint)->WorldPosition(); }
    engine::Animator& Animator() const { return *Owner().Get<engine::Animator>(); }
    WeaponsSpawner& Spawner() const { return *Owner().GetBelow<WeaponsSpawner>(); }

    // Becomes empty by itself when the kit is destroyed.
    engine::Ref<WeaponKit> kit;
    int weaponId = 1;
    bool isAiming = false, moves = false;
    glm::vec3 sight{0, 0, 1};
    float volume = .5f;
};

// The fixture is itself a Stage, so tests call Load and RunFrames directly. Both bases have a Run,
// and without the using declaration the name would be ambiguous.
struct Weapons : testing::Test, Stage {
    using Stage::Run;
    void SetUp() override { Await(AssetBundleManager::DownloadAssetBundleAsync("marrowgate/soldiers")); }

    Bearer& Arm(int weaponId, std::string_view kind = "Ranger") {
        SceneObject& body = Load(fmt::format(
            "soldier layer=Enemy: Soldiers/{}, Animator controller=Soldiers/Battle, IKController, Bearer", kind));
        Bearer& soldier = *body.Get<Bearer>();
        // Set before the spawner learns of the soldier, since it picks the weapon by this id.
        soldier.weaponId = weaponId;
        // The controller comes before the spawner, whose weapon is passed on to it through
        // GetWeaponParams.
        body.Get<IKController>()->AssignSoldierController(soldier);
        soldier.Spawner().AssignSoldierController(soldier);
        // Gives the weapon time to arrive and the pose time to settle; for an unknown id the kit
        // is still empty afterwards.
        RunFrames(10);
        return soldier;
    }

    /// In every frame the right hand is on its grip, and the left one too unless the clip lets go with it.
    void ExpectHandsOnWeapon(const Bearer& soldier, std::string_view state, double seconds) {
        const SceneObject& left = *soldier.kit->LeftHandTarget();
        // The left hand belongs at its marker shifted by the record's delta, the right one at the
        // bare marker. A weapon without a record cannot be tested here.
        const auto& item = *WeaponHoldSettings::Instance()->GetSettingItem(soldier.kit->Id());
        float gap = 0;
        for (double time = 0; time < seconds; time += FRAME) {
            RunFrames();
            gap = std::max(gap, glm::distance(soldier.At("rightHand"), soldier.At("rightHandTarget")));
            // Below full weight the clip is moving the hand away from the weapon, so a gap is no
            // error then.
            if (soldier.Animator().GetFloat("LeftHand") > .999f)
                gap = std::max(gap, glm::distance(soldier.At("leftHand"), left.ToWorld(item.LeftPositionDelta)));
        }
        // Checked once for the widest gap, so a bad state gives one failure and not one per frame.
        EXPECT_LT(gap, .03) << state;
    }

    HangarWeaponsHolder& LoadHangar() {
        return *Load(R"(holder: HangarWeaponsHolder
  stand
  1_Soldier_Ranger: HangarVehicle
    model: Soldiers/Ranger, Animator controller=Soldiers/Hangar, IKHangarController)")
                    .Get<HangarWeaponsHolder>();
    }
    // Looked up anew at each call, so it finds the Ranger of the hangar loaded last.
    HangarVehicle& Ranger() { return *Find("1_Soldier_Ranger").Get<HangarVehicle>(); }
};
}  // namespace

COMPONENT(Bearer);

TEST_F(Weapons, EveryKindKeepsHisHandsOnEveryWeaponInEveryState) {
    for (const std::string& file : resources.List("resources/Soldiers"))
        for (int id = 1; id <= 8 && file != "Body.scene"; ++id) {
            SCOPED_TRACE(fmt::format("{} with weapon {}", file, id));
            Bearer& soldier = Arm(id, Path(file).stem().string());
            // Stops here if the soldier is not armed, because the helper below follows kit without
            // a check.
            ASSERT_TRUE(soldier.kit && soldier.kit->Id() == id && soldier.isAiming);
            Animator& animator = soldier.Animator();
            animator.SetTrigger("kick");
            ExpectHandsOnWeapon(soldier, "kick", .2);

            // Aiming ends before the reload begins and resumes once it is over, so that the clip
            // can take the left hand off the weapon meanwhile.
            soldier.SetIsAiming(false);
            animator.SetBool("isReload", true);
            // The length of the whole reload clip at its normal speed.
            ExpectHandsOnWeapon(soldier, "reload", 2.167);
            animator.SetBool("isReload", false);
            soldier.SetIsAiming(true);
            ExpectHandsOnWeapon(soldier, "raise", .6);

            soldier.SetIsAiming(false);
            animator.SetTrigger("IsPunchTrigger");
            ExpectHandsOnWeapon(soldier, "punch", .8);
            animator.SetBool("isDead", true);
            ExpectHandsOnWeapon(soldier, "fall", .8);
            // Clears the stage for the next of the eight weapons, so that joints and sources of
            // two soldiers do not mix.
            soldier.Owner().DestroyNow();
        }
    EXPECT_THAT(errors, testing::IsEmpty());
}

// Eight weapons, three directions and three pitches make 72 cases; the soldier is kept through the
// nine of each weapon, so the changes between them are walked through too.
TEST_F(Weapons, HandsStayOnEveryWeaponWhileHeRunsStrafesAndFiresAtAnyPitch) {
    for (int id = 1; id <= 8; ++id) {
        Bearer& soldier = Arm(id);
        Animator& animator = soldier.Animator();
        animator.SetBool("isRun", true);
        for (const glm::vec2& axes : {glm::vec2(0, 1), glm::vec2(-1, 0), glm::vec2(.7f, -.7f)})
            for (const float pitch : {-40.f, 0.f, 40.f}) {
                animator.SetFloat("xAxis", axes.x);
                animator.SetFloat("yAxis", axes.y);
                // Hundredths of a radian, so a pitch of 40 becomes 69.8.
                animator.SetFloat("aimingYAngle", glm::radians(pitch) * 100);
                animator.SetTrigger("kick");
                soldier.sight = FromEuler({-pitch, 0, 0}) * glm::vec3(0, 0, 1);
                soldier.Spawner().Owner().SetPosition({axes.x != 0 ? -.1f : 0, 0, 0});  // as the unit does
                soldier.moves = true;
                // Lets the new aim and the shifted holder take effect before the hands are
                // measured.
                RunFrames(2);
                ExpectHandsOnWeapon(soldier, fmt::format("weapon {}, x {}, pitch {}", id, axes.x, pitch), .6);
            }
        soldier.Owner().DestroyNow();
    }
}

TEST_F(Weapons, AReloadChangesTheMagazineInItsTimeAndTheWeaponComesUpWithoutAJump) {
    Bearer& soldier = Arm(1);
    // Volumes are asked of the soldier from here on; at his .5 the reload can be heard.
    IVolumeControls::InBattle = &soldier;
    const glm::vec3 aimed = soldier.At("cannonEnd");
    // Switches aim and reload in opposite ways and returns how far the muzzle moves in the single
    // frame after that.
    auto jumpWhenAiming = [&](bool aims) {
        const glm::vec3 before = soldier.At("cannonEnd");
        soldier.SetIsAiming(aims);
        soldier.Animator().SetBool("isReload", !aims);
        RunFrames();
        return glm::distance(before, soldier.At("cannonEnd"));
    };
    // The clip lasts 2.167 seconds, so this factor squeezes it into one; the runs of .44, .26 and
    // .3 below add up to that second.
    soldier.Animator().SetFloat("reloadFactor", 2.167f / 1);
    EXPECT_LT(jumpWhenAiming(false), .05);
    Run(.44);
    // The magazine is out of sight near the middle of the reload and has to be back by .7 seconds.
    EXPECT_FALSE(soldier.kit->HornObject()->IsActive());
    Run(.26);
    EXPECT_TRUE(soldier.kit->HornObject()->IsActive());
    EXPECT_TRUE(soldier.Owner().Below<AudioSource>("reloadSource").IsPlaying());
    Run(.3);
    EXPECT_LT(jumpWhenAiming(true), .05);
    // Right after the reload the muzzle is still more than 10 cm low, which proves that it rises
    // gradually; half a second later it is back within 3 cm.
    EXPECT_LT(soldier.At("cannonEnd").y, aimed.y - .1);
    Run(.5);
    EXPECT_LT(glm::distance(soldier.At("cannonEnd"), aimed), .03);
}

TEST_F(Weapons, TheDeadLieOnTheGroundWhereverTheyAimedAndStandAgainAtOnce) {
    Bearer& soldier = Arm(6);
    // .7 radians, about 40 degrees upwards: an aim that must not keep the fallen body bent.
    soldier.Animator().SetFloat("aimingYAngle", 70);
    soldier.Animator().SetBool("isDead", true);
    Run(.8);
    // The test never ends the aim itself, so ReleaseWeapon must have been called during the fall.
    EXPECT_FALSE(soldier.isAiming);
    for (const char* joint : {"head", "hips", "leftFoot", "rightShin", "leftHand", "rightHand", "cannonEnd"})
        EXPECT_NEAR(soldier.At(joint).y, .15, .15) << joint;

    soldier.Animator().SetBool("isDead", false);
    RunFrames();
    // One frame has to be enough, with no clip of getting up in between.
    EXPECT_GT(soldier.At("head").y, 1.3);
    EXPECT_EQ(soldier.Animator().GetFloat("LeftHand"), 1);
}

TEST_F(Weapons, TheSpawnerGoesByTheWeaponId) {
    Bearer& soldier = Arm(0);
    // Id 0 has no weapon of its own and gets the first one.
    EXPECT_EQ(soldier.kit->Id(), 1);
    EXPECT_EQ(soldier.kit->HornObject()->Layer(), soldier.Owner().Layer());

    soldier.weaponId = 5;
    soldier.Spawner().GetWeapon();
    RunFrames(2);
    // Asked again after two frames, when the first request may still be under way. Only one kit
    // may be left, hidden ones included.
    soldier.Spawner().GetWeapon();
    RunFrames(10);
    EXPECT_THAT(soldier.Owner().GetAllBelow<WeaponKit>(Inactive::Too), testing::ElementsAre(soldier.kit.Get()));
    EXPECT_TRUE(soldier.kit->Id() == 5 && soldier.kit->IsWeaponParametersSet() && soldier.kit->IsVisible());
    soldier.kit->SetIsVisible(false);
    EXPECT_FALSE(soldier.kit->HornObject()->Get<MeshRenderer>()->IsEnabled());

    // An unknown id leaves him unarmed and logs one error, and nothing before it may have logged
    // any.
    EXPECT_FALSE(Arm(99).Spawner().CurrentWeapon());
    EXPECT_THAT(errors, testing::ElementsAre("weapon with id 99 does not exist   dictionary length = 8"));
}

TEST_F(Weapons, EachHasItsOwnFlashAndSixShotsThatVaryAndNeverRepeat) {
    std::set<AudioClipPointer> clips;
    std::set<std::string> flashes;
    for (int id = 1; id <= 8; ++id) {
        Bearer& soldier = Arm(id);
        IVolumeControls::InBattle = &soldier;
        flashes.insert(soldier.kit->ShotPrefabPath());
        EXPECT_TRUE(Pool::PoolManager::GetObject<VFX::Effect>(soldier.kit->ShotPrefabPath()));
        AudioSource& source = soldier.Owner().Below<AudioSource>("shotSource");
        AudioClipPointer last;
        for (int shot = 0; shot < 60; ++shot) {
            // Silences the last shot, so that voice 0 is the new one.
            source.Stop();
            soldier.kit->PlayShotSound();
            // Stores the new clip and yields the one before; the first shot is compared with an
            // empty pointer.
            const AudioClipPointer previous = std::exchange(last, source.Voices().at(0).clip);
            EXPECT_NE(last, previous);
            clips.insert(last);
            // The soldier's volume of .5 may vary by a tenth, from .45 to .55; the extra .0001
            // leaves room for rounding.
            EXPECT_NEAR(source.Voices().at(0).volumeScale, .5, .0501);
        }
        source.Stop();
        // At volume 0 no voice may be started at all, not even a mute one.
        soldier.volume = 0;
        soldier.kit->PlayShotSound();
        EXPECT_FALSE(source.IsPlaying());
    }
    EXPECT_EQ(flashes.size(), 8u);
    // Six clips for each of eight weapons, none shared. Sixty shots make it very unlikely that one
    // of the six is never drawn.
    EXPECT_EQ(clips.size(), 48u);
}

TEST_F(Weapons, TheHangarShowsOneWeaponInTheHandsOrOnTheStand) {
    HangarWeaponsHolder& holder = LoadHangar();
    // Both choices are made before the weapons are ready, and the later one must win.
    holder.SetActiveWeaponById(2, Ranger());
    holder.SetActiveWeaponById(3, Ranger());
    RunUntil([&] { return holder.IsReady(); });
    EXPECT_THAT(holder.Owner().GetAllBelow<WeaponKit>(), testing::ElementsAre(&holder[3]));

    for (int id = 1; id <= 8; ++id) {
        holder.SetActiveWeaponById(id);
        const SceneObject& weapon = holder[id].Owner();
        holder.ReleaseWeapon();
        EXPECT_EQ(weapon.Parent(), &Find("stand"));
        // On the stand the weapon is shifted until its shop marker lies at the origin.
        EXPECT_LT(glm::length(weapon.Below("positionWeaponsShop")->WorldPosition()), 1e-4);
        holder.TakeWeapon();
        RunFrames(2);
        EXPECT_EQ(weapon.Position(), glm::vec3(0));
        for (std::string hand : {"leftHand", "rightHand"})
            EXPECT_LT(glm::distance(Find(hand).WorldPosition(), weapon.Below(hand + "Target")->WorldPosition()), .03);
    }
    EXPECT_THAT(errors, testing::IsEmpty());

    holder.SetActiveWeaponById(99);
    // The loop ended with weapon 8, so the first one is a real fallback and not a leftover.
    EXPECT_THAT(holder.Owner().GetAllBelow<WeaponKit>(), testing::ElementsAre(&holder[1]));
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(Weapons, ThePlaceInTheHandsComesFromTheHoldSettingsOrElseFromTheMarker) {
    const ::TempFolder assets;
    // Only weapon 2 gets a fixed place, while the kit loaded below has to go by its markers.
    WriteFile(assets.path / "resources/WeaponSettings.txt", "weapon 2 Usefixtype=true WeapoTypePos=0,0.5,0");
    resources.LayOver(assets.path);
    HangarWeaponsHolder& holder = LoadHangar();
    RunUntil([&] { return holder.IsReady(); });
    WeaponKit& kit = *Load("kit: WeaponKit weaponOffset=2\n  positionBias at=1,0,0\n  positionWeaponsShop at=0,3,0")
                          .Get<WeaponKit>();

    kit.TakeWeapon(nullptr, Find("weaponHolder"));
    // The bias marker gives (1, 0, 0), and weaponOffset adds 2 along z.
    EXPECT_EQ(kit.Owner().Position(), glm::vec3(1, 0, 2));
    kit.SwitchToShopMode(true);
    // In the shop the marker is subtracted and so is the offset: -(0, 3, 0) - (0, 0, 2).
    EXPECT_EQ(kit.Owner().Position(), glm::vec3(0, -3, -2));
    kit.ResetLocalPosition();
    EXPECT_EQ(kit.Owner().Position(), glm::vec3(1, 0, 2));
    holder.SetActiveWeaponById(2, Ranger());
    // The record's place is taken as it stands, with no marker or offset added.
    EXPECT_EQ(holder[2].Owner().Position(), glm::vec3(0, .5f, 0));
}

TEST_F(Weapons, AModelThatIsNotInUseIsHiddenInTheHangarAndDestroyedElsewhere) {
    HangarWeaponsHolder& holder = LoadHangar();
    const engine::Ref<WeaponKit> kit = Load("kit: WeaponKit id=1").Get<WeaponKit>();
    kit->TryActivate(nullptr);
    RunFrames();
    // While a hangar holder exists the kit is only switched off and can be shown again. Once the
    // holder is gone, the same call destroys it.
    EXPECT_FALSE(kit->Owner().IsActive());
    holder.Owner().DestroyNow();
    kit->TryActivate(nullptr);
    RunFrames();
    EXPECT_FALSE(kit);
}

TEST_F(Weapons, OnlyALowMemoryDeviceLoadsThemAgainAndTheSoldierStaysArmed) {
    // 4096 still counts as low memory and 4097 does not; a reading of 0 does not count either.
    for (auto [memory, loadsAgain] : {std::pair{0, false}, {4096, true}, {4097, false}}) {
        platform::Device().memoryMB = memory;
        HangarWeaponsHolder& holder = LoadHangar();
        holder.SetActiveWeaponById(2, Ranger());
        RunUntil([&] { return holder.IsReady(); });
        holder.SetActiveWeaponById(4);
        // Empties if the weapon is destroyed, which tells a real reload from one that was skipped.
        const engine::Ref<WeaponKit> before = holder.CurrentWeapon();
        Await(holder.LoadWeaponsIfNeededAsync());
        EXPECT_EQ(!before, loadsAgain) << memory;
        // Eight either way, hidden ones included: a reload may neither leave old kits behind nor
        // lose one.
        EXPECT_EQ(holder.Owner().GetAllBelow<WeaponKit>(Inactive::Too).size(), 8u);
        EXPECT_THAT(Ranger().Owner().GetAllBelow<WeaponKit>(), testing::ElementsAre(&holder[4]));
        Await(holder.UnloadWeaponsIfNeededAsync());
        EXPECT_EQ(!holder.CurrentWeapon(), loadsAgain);
        // The next round loads a hangar with the same names, so this one must not be found any
        // more.
        holder.Owner().DestroyNow();
    }
}
