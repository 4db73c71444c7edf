/*
 * Puts a tank on a firing range and checks how its turret turns, centres, fires, reloads and aims
 * by itself, and how flares and shells fly and explode. Each test builds its own WithTank, which
 * swaps the player's soldier for a tank with known magazine, reload time and speed. Its gun is a
 * RayTurret, whose last hit the firing test reads directly. The expected angles follow from the
 * speed of 40 and a factor of .03, thus 1.2 degrees a second.
 */
#include "game/features/battle/weapons/turrets/TurretController.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "game/features/battle/shells/GunShellInfo.h"
#include "game/features/battle/shells/Shell.h"
#include "game/features/battle/weapons/turrets/TurretAutoAim.h"
#include "game/features/effects/Effect.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/project/MainVehicle.h"
#include "realtime/objects/NetworkObjects.h"
#include "realtime/objects/NetworkView.h"
#include "support/FiringRange.h"

using namespace engine;
using testing::SizeIs;

/// A turret that fires rays, and keeps what the last one has hit.
class RayTurret : public TurretController {
public:
    // BaseFire decides whether a shot may go off now; when it refuses, no ray is cast and last
    // keeps the earlier hit.
    bool Fire() override {
        if (!BaseFire()) return false;
        FireWithoutShell();
        return true;
    }
    // Registered below as a remote call. The firing test reads last right after Fire(), without
    // running a frame in between.
    void Shoot(int, int victimId, glm::vec3 point, int damage) { last = {victimId, point, damage}; }

    struct {
        int victimId;
        glm::vec3 point;
        int damage;
    } last{};
};
COMPONENT(RayTurret);
REMOTE_CALLS(RayTurret, Shoot);

namespace {
/// The player's soldier has made way for a tank.
struct WithTank : FiringRange {
    // The preference is set before Open(), so that the range opens with the chosen control already
    // in place.
    explicit WithTank(bool hasMouse = true) : FiringRange(Mode::Deathmatch, Start::InHangar) {
        preferences.SetInt("MouseControl", hasMouse);
        Open();
        // A copy, because the soldier it comes from is destroyed before the tank is made. The tank
        // takes over the same playerId, by which FindVehicle then finds it.
        TankData data = Me().Data();
        data.magazine = 2;
        data.reloadTime = 1;
        data.speed = 40;
        Me().Owner().Destroy();
        Run(.2);
        Get<realtime::NetworkObjects>().Instantiate("Turrets/Tank", PLACE, {1, 0, 0, 0}, {realtime::Custom{data}});
        tank = BattleController::FindVehicle(data.playerId);
        tank->Owner().SetWorldPosition(PLACE);
        tank->EnableRigidbody(false);
        gun = &tank->Part<RayTurret>();
        turret = tank->Owner().Child("turret");
        Run(.2);
    }

    Ref<VehicleController> tank;
    Ref<RayTurret> gun;
    Ref<SceneObject> turret;
};

// Names are compared by their beginning, which lets a suffix such as "(Clone)" pass. The place
// must match exactly, so hand in the very point the effect was given.
bool IsPlayingAt(std::string_view name, const glm::vec3& place) {
    return std::ranges::any_of(Scenes::Current().Root().GetAllBelow<VFX::Effect>(), [&](const VFX::Effect* effect) {
        return effect->Name().starts_with(name) && effect->IsPlaying() && effect->Owner().WorldPosition() == place;
    });
}
}  // namespace

TEST(TurretController, TurnsByItsAxisAndCentresByTheShortestWay) {
    WithTank range;
    const auto &starts = range.Listen(EventId::StartTurretRotation), &stops = range.Listen(EventId::StopTurretRotation);
    Input::Current().Player().Hold("Turret Rotation", -1);
    range.Run(2);
    Input::Current().Player().Hold("Turret Rotation", 0);
    range.Run(.2);
    // Two seconds to the left at 40 * .03 = 1.2 degrees a second make -2.4, which reads as 357.6.
    EXPECT_NEAR(range.turret->Angles().y, 360 - 2 * 40 * .03, .15);
    EXPECT_THAT(starts, SizeIs(1));
    EXPECT_THAT(stops, SizeIs(1));

    Input::Current().Player().Tap("Center Turret");
    range.Run(1);
    // A value above 358 means that it went up towards 360. The long way round would have brought
    // it below 357.6.
    EXPECT_GT(range.turret->Angles().y, 358);
    range.RunUntil([&] { return !range.gun->TurretCentering(); }, 60);
    // The angle may end just below 360 or at 0; DeltaAngle treats both as the same heading.
    EXPECT_NEAR(DeltaAngle(range.turret->Angles().y, 0), 0, 1e-4);
}

TEST(TurretController, ItsIndicatorShowsWhileItIsTurnedAndAPressCentresIt) {
    WithTank range;
    BattleController::SetMainVehicle(*range.tank);
    const SceneObject& indicator = *range.Show("spare: Battle/SpareParts").Below("turretHeading");
    const auto& drawing = indicator.Below<ui::Sprite>("sprTurret");
    // A turn of 3 degrees is too small for the indicator, while 6 degrees, further down, brings it
    // up in full.
    range.turret->SetAngles({0, 3, 0});
    range.Run(.2);
    EXPECT_EQ(drawing.Color().a, 0);
    range.turret->SetAngles({0, 6, 0});
    range.Run(3);
    EXPECT_EQ(drawing.Color().a, 1);
    EXPECT_GT(drawing.Owner().Up().x, .1) << "a turn to the right";

    range.Press(0, glm::vec2(indicator.WorldPosition()));
    range.RunUntil([&] { return std::abs(DeltaAngle(range.turret->Angles().y, 0)) < 4; }, 5);
    // The drawing does not vanish with the turn: 2.5 s after the turret came within 4 degrees it
    // is about half faded, and .6 s later it is gone.
    range.Run(2.5);
    EXPECT_NEAR(drawing.Color().a, .5, .1);
    range.Run(.6);
    EXPECT_EQ(drawing.Color().a, 0);
}

TEST(TurretController, FiresAlongTheViewAndKeepsAMagazineForEachShellType) {
    WithTank range;
    VehicleController& target = Battle::UnitOf(range.AddPlayer());
    // A point ten units from the muzzle in the direction of the camera, since the shot follows the
    // view and not the barrel.
    const glm::vec3 ahead =
        range.turret->Child("shotPoint")->WorldPosition() + Camera::Main()->Owner().Forward() * 10.f;
    range.Run(.5);
    // Shifts the target by the gap between its aim point and that spot. If the aim point is 1.5
    // above its position, the position ends up 1.5 below the spot.
    target.Owner().SetWorldPosition(target.Position() + ahead - target.AimPoint());
    ASSERT_TRUE(range.gun->Fire());
    EXPECT_EQ(range.gun->last.victimId, target.PlayerId());
    EXPECT_NEAR(range.gun->last.damage, range.tank->Attack(), 8);
    EXPECT_LT(glm::length(range.gun->last.point), 2) << "in the victim's space";
    EXPECT_FALSE(range.gun->Fire()) << "too soon";

    const auto& reloads = range.Listen(EventId::MainVehWeaponReloaded);
    // Takes one flare out of a magazine of 2. The usual shells, reloaded next, come back to 2
    // while the flares stay at 1.
    range.gun->BaseSecondaryFire(ShellType::IRCM);
    range.gun->Reload(0);
    // Half of the reload time of 1 s, hence a progress of .5. The .6 s that follow carry it past
    // the end.
    range.Run(.5);
    EXPECT_FALSE(range.gun->IsReady());
    EXPECT_NEAR(range.gun->WeaponReloadingProgress(), .5, .03);
    range.Run(.6);
    EXPECT_THAT(reloads, SizeIs(1));
    EXPECT_EQ(range.gun->GetCounter(), 2);
    EXPECT_EQ(range.gun->WeaponOf(ShellType::IRCM).Counter(), 1);
    range.gun->WeaponOf(ShellType::Usual).ForceReload();
    EXPECT_EQ(range.Logged("shotCounter = 2 correctOwnerMagazine = 2"), 1);

    // An instant reload has to fill the magazine even while an ordinary one is under way.
    range.gun->Reload(0);
    range.gun->FullInstantReload();
    EXPECT_EQ(range.gun->GetCounter(), 2);
    // For flares this call throws, unlike BaseSecondaryFire above. Asking a tank for the rate of
    // fire of a melee weapon throws as well.
    EXPECT_THROW(range.gun->SecondaryFire(ShellType::IRCM, 0), std::logic_error);
    EXPECT_THROW(Weapon::GetROF(*range.tank, ShellType::Melee), std::out_of_range);
}

TEST(TurretAutoAim, OnATouchScreenTheTurretFollowsItsTarget) {
    // False turns mouse control off, which gives the touch screen's behaviour.
    WithTank range(false);
    VehicleController& target = Battle::UnitOf(range.AddPlayer("Target", 0, WithTank::PLACE + glm::vec3(20, 0, 20)));
    auto& aim = range.tank->Part<TurretAutoAim>();
    range.tank->AimAt(&target);
    range.Run(1);
    // The axis reads 2.1, yet one second turns the turret by just 1.2 degrees, the same rate as a
    // held axis of 1 gives. A larger axis value does not make it faster.
    EXPECT_NEAR(aim.AutoAimingAxisValue(), 3 * .7, .1);
    EXPECT_NEAR(range.turret->Angles().y, 40 * .03, .1);

    // The tank's own target is cleared first, so that what follows depends on the auto-aim target
    // and the list of visible enemies.
    range.tank->AimAt(nullptr);
    BattleController::SetVisibleEnemies({target.PlayerId()});
    aim.SetAutoAimingTarget(target);
    aim.FullAutoAim();
    EXPECT_TRUE(aim.IsFullAutoAimingState());
    // With nobody visible, the next FullAutoAim call has to give up the target and let the axis
    // return to 0.
    BattleController::SetVisibleEnemies({});
    aim.FullAutoAim();
    range.RunFrames();
    EXPECT_FALSE(aim.IsFullAutoAimingState());
    EXPECT_EQ(aim.AutoAimingAxisValue(), 0);
}

TEST(IRCM, SpeedsUpAndVanishesAtItsRangeOrAtTheGround) {
    WithTank range;
    SceneObject& launcher = range.Load("launcher");
    // Launches a flare from the given height above PLACE, nine units to the side of the tank. The
    // quarter turn about x points it straight down, so the distance flown is the difference in
    // height.
    const auto launch = [&](float height) -> SceneObject& {
        launcher.SetWorldPosition(WithTank::PLACE + glm::vec3(9, height, 0));
        Shell& flare = *range.gun->GetShell(launcher, AngleAxis(90, {1, 0, 0}));
        flare.Activate(*range.tank, 0, 0, 0, ShellType::IRCM);
        return flare.Owner();
    };
    const SceneObject& flare = launch(100);
    // The first frame covers .5 and the second .875, which shows the gain in speed.
    for (const float fallen : {.5f, .5f + .875f}) {
        range.RunFrames();
        EXPECT_NEAR(launcher.WorldPosition().y - flare.WorldPosition().y, fallen, 1e-3);
    }
    range.RunUntil([&] { return !flare.IsActive(); }, 1);
    // Started 100 up, it is still far above the ground when it vanishes, so it is the range of
    // about 21 that ends it.
    EXPECT_NEAR(launcher.WorldPosition().y - flare.WorldPosition().y, 21, 1);

    // From .4 the first step of .5 would already cross the ground; from 7.3 the flare arrives with
    // longer steps.
    for (const float height : {.4f, 7.3f}) {
        const SceneObject& low = launch(height);
        range.RunUntil([&] { return !low.IsActive(); }, 1);
        EXPECT_NEAR(low.WorldPosition().y, WithTank::PLACE.y, 2) << "however fast, it does not pass the ground";
    }
}

TEST(ShellItem, AnExplosionSoundsAndShowsWhatWasHit) {
    WithTank range;
    const glm::vec3 place = Camera::Main()->Owner().WorldPosition();
    for (const auto& [isUnitHit, effect] : {std::pair{true, "Sparks"}, {false, "Dust"}}) {
        // Fetched anew in each pass, because Explosion leaves the shell inactive.
        Shell& shell = *range.gun->GetShell(*range.turret, {1, 0, 0, 0});
        shell.Explosion(place, isUnitHit);
        EXPECT_TRUE(IsPlayingAt(effect, place)) << effect;
        EXPECT_TRUE(AudioDispatcher::IsPlaying(AudioClip::Load("Sounds/Common")));
        EXPECT_FALSE(shell.Owner().IsActive());
    }
    EXPECT_EQ(
        GunShellInfo::GetShellInfoForType(ShellType::Missile_SACLOS).ToString(),
        "GunShellInfo: T = Missile_Med, IN = missile, ShPN = Shell_SACLOSMissile, CF = False, ShR = 0.4,  S = 100, "
        "iP = False");
}
