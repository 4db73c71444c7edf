/*
 * Carries a melee strike from the button to the damage. The owner's client checks the punch event,
 * sends the remote call Punch to all clients and runs PunchReload, which finds the victims a frame
 * later and books their damage. On each client Punch breaks off a reload, and PunchReloadClone
 * ends the strike, then starts that reload again or gives back aim and fire. PunchButton's shared
 * flags tell whether a strike may begin and whether the button is already offered.
 */
#include "engine/graphics/Camera.h"
#include "engine/physics/ContactListeners.h"
#include "game/features/battle/controls/PunchButton.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/units/soldier/SoldierAiming.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierSounds.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/battle/weapons/SoldierShots.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/GameIdentity.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;

/// A soldier's melee strike. Every client shows it; only his owner's client books the damage.
class SoldierMelee : public SoldierPart, public ITriggerListener {
public:
    /// The remote call that plays the strike.
    void Punch();

    void OnUnitCreated() override;
    void OnDied() override;
    void OnTriggerStay(Collider& other) override;

private:
    void OnPunchActivated(int playerId);
    Routine PunchReloadClone();
    Routine PunchReload();
    void Strike(SoldierController& victim) const;
    bool IsWorthStriking(const VehicleController& other) const;

    Inject<Physics> _physics;
    Routine _punching;
};

COMPONENT(SoldierMelee);
REMOTE_CALLS(SoldierMelee, Punch);

namespace {
constexpr float REACH = .7f, PUNCH_SECONDS = .8f;
/// Heights above a soldier's feet.
constexpr glm::vec3 REACH_CENTER{0, 1, 0}, HIT_EFFECT_OFFSET{0, 1.5f, 0};
}  // namespace

void SoldierMelee::OnUnitCreated() {
    Dispatcher::Subscribe(EventId::OnPunchActivated, On<&SoldierMelee::OnPunchActivated>(this));
}

void SoldierMelee::OnPunchActivated(int playerId) {
    SoldierController& soldier = Soldier();
    if (!*PunchButton::IsPunchReady || playerId != soldier.PlayerId() || soldier.IsDead()) return;
    soldier.NetworkView()->Call("Punch", realtime::CallTarget::All);
    *PunchButton::IsPunchReady = false;
    soldier.ForbidFire();
    PunchReload();
}

// ---- on every client

void SoldierMelee::Punch() {
    // He may have died between the sender's check and the arrival of the call.
    if (!HasUnit() || Unit().IsDead()) return;
    SoldierController& soldier = Soldier();
    soldier.BeginPunch();
    soldier.Part<FirearmsController>().CancelReload(soldier.PlayerId());
    soldier.Animator().SetPunch(true);
    // An older routine would cut this strike short: begun .5 s earlier, it would call EndPunch
    // about .3 s from now.
    _punching.Stop();
    _punching = PunchReloadClone();
}

Routine SoldierMelee::PunchReloadClone() {
    SoldierController& soldier = Soldier();
    co_await NextFrame();
    soldier.Animator().SetPunch(false);
    co_await Seconds(PUNCH_SECONDS);
    soldier.EndPunch();
    // CancelReload clears the firearm's flag but leaves the soldier marked as reloading, so the
    // first test finds a reload that the punch broke off, and the second one that came during the
    // strike. Each client restarts it without a remote call.
    if (auto& firearm = soldier.Part<FirearmsController>(); soldier.IsReloading() || firearm.ReloadingState()) {
        firearm.Reload(-1);
    } else {
        soldier.SetIsAiming(true);
        soldier.PermitFire();
    }
}

void SoldierMelee::OnDied() {
    // A stopped routine does not get to its own EndPunch, so it is called here.
    _punching.Stop();
    Unit().EndPunch();
}

// ---- on the striker's client

Routine SoldierMelee::PunchReload() {
    co_await NextFrame();
    const LayerMask bumpers = Layers::MaskOf(Layers::Named("TankBumper"));
    // The sphere spans heights from .3 to 1.7 above his feet. It can take in his own bumper, hence
    // the test against himself.
    for (const Ref<Collider>& bumper : _physics->OverlapSphere(Unit().Position() + REACH_CENTER, REACH, bumpers))
        if (auto* victim = bumper->Owner().GetAbove<SoldierController>(); victim && victim != &Soldier())
            Strike(*victim);
}

void SoldierMelee::Strike(SoldierController& victim) const {
    SoldierController& striker = Soldier();
    const glm::vec3 place = victim.Position();
    // The true is the argument that SoldierShots::Aim passes for a critical zone.
    const int damage =
        victim.TakeHit({striker.PlayerId(), striker.CalcDamage(striker.Attack(), true), place, ShellType::Melee});
    striker.Sounds().PlayBodyHit(place, striker, victim);
    victim.Sounds().PlayBodyHit(place, striker, victim);
    if (!striker.IsMain()) return;

    SoldierShots::IndicateDamage(victim, damage);
    if (const Camera* camera = Camera::Main())
        striker.PlayVictimHitEffect(place + HIT_EFFECT_OFFSET, camera->Owner().WorldPosition() - place);
}

/// In Vantorra the melee button is offered while he touches an enemy.
void SoldierMelee::OnTriggerStay(Collider& other) {
    if (!GameIdentity::IsGame(GameIdentity::Game::Vantorra) || !HasUnit() || !Unit().IsMain()) return;
    const auto* unit = other.Owner().GetAbove<VehicleController>();
    // This runs again while they touch, so nothing is sent once the button is visible.
    if (unit && unit != &Unit() && unit->Bumper() == &other && IsWorthStriking(*unit) && !*PunchButton::IsVisible)
        Dispatcher::Send(EventId::SetActivePunchButton, EventInfo_IB(Unit().PlayerId(), true));
}

// A friend under his sight holds the button back even if the unit he touches is an enemy.
bool SoldierMelee::IsWorthStriking(const VehicleController& other) const {
    return other.IsAlive() && !StaticContainer::AreClanmates(&Unit(), &other) &&
           !StaticContainer::AreFriends(&Unit(), &other) &&
           !StaticContainer::AreFriends(&Unit(), Soldier().Aiming().SoldierUnderSight());
}
