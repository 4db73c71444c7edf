/*
 * Sets up a deployed turret on each client, keeps its copies in step and ends it. Creation reads
 * the consumable, enters the turret in BattleController and subscribes to hits; then the owner's
 * client places it and sends its state, while other clients, the master aside, ask the master for
 * it. Hits are weighed on the owner's client alone, which either sends the new health to all or
 * removes the turret. Removal, whether by damage, by time or by an event, ends in OnDestroyed,
 * where the entry is taken back and the effects play.
 */
#include "game/features/battle/items/BaseTurret.h"

#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/turrets/TurretIndicator.h"
#include "game/features/battle/items/turrets/TurretTower.h"
#include "game/features/battle/shells/Hit.h"
#include "game/features/battle/shells/ShellHitDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/effects/PlayEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/AudioSourceExtensions.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using namespace engine;
using realtime::CallTarget;

COMPONENT(BaseTurret, _explosionPrefabPath, _hitPrefabPath, _deathSounds, _hitSounds, _isThrowing, _maxArmor);
REMOTE_CALLS(BaseTurret, ChangeHealth, SynchronizeTurret, SynchronizeTime, SetTarget);

namespace {
constexpr float MAX_DISTANCE_CREATE = 5;
/// Where it is set down: so far before its owner, and at most so far below him.
constexpr float STEP = 1.2f, DEEPEST_STEP = .8f;
/// What is lower than half of this can be walked on. Walls are farther from his middle than half of the turret's width.
constexpr float KNEE_HEIGHT = .6f, HALF_WIDTH = .28f;
constexpr glm::vec3 UP{0, 1, 0};
// These strings name methods listed in REMOTE_CALLS, so a method and its string must be renamed
// together.
constexpr const char *RPC_CHANGE_HEALTH = "ChangeHealth", *RPC_SYNCHRONIZE_TURRET = "SynchronizeTurret";
constexpr const char* RPC_SYNCHRONIZE_TIME = "SynchronizeTime";
/// Sent in place of a health, this requests the turret's state.
constexpr int REQUEST = -1;
}  // namespace

/// On the master, answers a request for a turret's state. It is a separate component, since any player may send the
/// request, but only the owner and the master may send the state.
class TurretStateAnswer : public Component {
public:
    // BaseTurret has a remote call of the same name on the same object. The two share the work by
    // the sign of the health: this one answers only REQUEST, and the turret's own ignores negative
    // values.
    void SynchronizeTurret(int health, glm::vec3) {
        const auto& turret = *Owner().Get<BaseTurret>();
        if (health != REQUEST || !_client->IsMasterClient()) return;
        realtime::NetworkView& view = *turret.NetworkView();
        view.Call(RPC_SYNCHRONIZE_TURRET, CallTarget::Others, {turret.Armor(), Owner().WorldPosition()});
        view.Call(RPC_SYNCHRONIZE_TIME, CallTarget::Others, {turret.InstantiationTime()});
    }

private:
    Inject<realtime::Client> _client;
};
COMPONENT(TurretStateAnswer);
OPEN_REMOTE_CALLS(TurretStateAnswer, SynchronizeTurret);

// ---- its creation

void BaseTurret::OnWake() {
    // Triggers are passed over, because aiming and height are taken from the bounds of the solid
    // body. Without a solid collider, AimPoint falls back to the object's position and Height to
    // 0.
    const std::vector<Collider*> colliders = Owner().GetAllBelow<Collider>();
    if (const auto solid = std::ranges::find(colliders, false, &Collider::IsTrigger); solid != colliders.end())
        _bodyColider = *solid;
    _tower = Owner().GetBelow<TurretTower>();
    _hitAudioSource = &Owner().AddChild("_hitSounds").Add<AudioSource>();
    if (_hitSounds) AudioSourceExtensions::CopyProperties(*_hitAudioSource, *_hitSounds);
}

void BaseTurret::OnItemCreated() {
    // The id comes first, since the entry in BattleController and the filter in OnShellHit both
    // use it. The parameters must precede the armor, because they may change _maxArmor, with which
    // the turret starts.
    _viewID = View().ViewId();
    ApplyParameters();
    _armor = _maxArmor;
    BattleController::AddTurret(_viewID, *this);
    Dispatcher::Subscribe(EventId::ShellHit, On<&BaseTurret::OnShellHit>(this));
    Dispatcher::Subscribe(EventId::DestroyAllConsumableObjects, On<&BaseTurret::RemoveFromBattle>(this));
    Pool::PoolManager::PreWarm(_explosionPrefabPath, 1);
    Owner().Add<TurretStateAnswer>();
    ShowSide();
    if (auto* indicator = Owner().GetBelow<TurretIndicator>()) indicator->Init();

    // Only the owner's client knows where he stands now; a copy of him lags behind.
    if (IsMine()) {
        // The placing precedes the call, so that the others receive the final position and not the
        // one of creation.
        if (!_isThrowing) PutTurret();
        View().Call(RPC_SYNCHRONIZE_TURRET, CallTarget::Others, {_armor, Owner().WorldPosition()});
    } else if (!_client->IsMasterClient()) {
        View().Call(RPC_SYNCHRONIZE_TURRET, CallTarget::MasterClient, {REQUEST, Owner().WorldPosition()});
    }
    // The timer runs on copies too, but RemoveFromBattle does nothing there, since it checks the
    // ownership when it is called.
    CallLater(On<&BaseTurret::RemoveFromBattle>(this), RemainTime());
}

// An armor effect sets the maximum outright, or as a share of the owner's: a product of 0.5 with
// an owner of 300 gives 150. If the owner is not in the battle, a product leaves _maxArmor as it
// was. With several armor effects the last one counts.
void BaseTurret::ApplyParameters() {
    const ConsumableInfo& consumable = GetCounsumableInfo();
    _duration = consumable.duration;
    _appearingTime = consumable.activationTime;
    for (const VehicleEffect& effect : consumable.effects) {
        if (effect.Type() == VehicleEffect::ParameterType::Armor) {
            if (effect.ModType() != VehicleEffect::ModifierType::Product) _maxArmor = ToInt(effect.ModValue());
            else if (OwnerUnit()) _maxArmor = ToInt(effect.ModValue() * float(OwnerUnit()->MaxArmor()));
        }
        ApplyParameter(effect);
    }
}

/// Sets it down a step before its owner; nearer if something solid is in between, and at his feet if an edge is.
/// Without ground there it stays where it is.
void BaseTurret::PutTurret() {
    const VehicleController* owner = OwnerUnit();
    if (!owner) return;
    static const LayerMask SOLID = LayerMask::Of({"Default", "Terrain", "OutOfMap"});
    Physics& physics = Physics::Current();
    // The sphere starts at knee height, 0.6 up with a radius of 0.28, so its underside is 0.32
    // above his feet and low steps pass beneath it.
    const glm::vec3 knee = owner->Position() + KNEE_HEIGHT * UP, forward = owner->Owner().Forward();
    const auto obstacle = physics.SphereCast(knee, HALF_WIDTH, forward, STEP, SOLID, Triggers::Ignore);
    // The distance is how far the sphere's centre travels before it touches. Before a flat wall 1
    // unit ahead it stops at 0.72, which keeps the turret's half width clear of the wall.
    const glm::vec3 place = knee + forward * (obstacle ? obstacle->distance : STEP);
    // The ray is 1.4 long and starts 0.6 above his feet, so it finds ground down to 0.8 below
    // them. Past a deeper edge it finds none, and the next ray looks straight below the owner,
    // down to 4.4 under his feet.
    auto ground = physics.Raycast(place, -UP, KNEE_HEIGHT + DEEPEST_STEP, BattleLayers::TerrainLayerMask());
    if (!ground) ground = physics.Raycast(knee, -UP, MAX_DISTANCE_CREATE, BattleLayers::TerrainLayerMask());
    if (!ground) return;
    Owner().SetWorldPosition(ground->point);
    // Only the tilt from its own up direction to the ground's normal is added, so on a slope it
    // stands square to the surface and still faces its owner's way.
    Owner().SetWorldRotation(FromToRotation(Owner().Up(), ground->normal) * Owner().WorldRotation());
}

// ---- what it is

realtime::NetworkView* BaseTurret::NetworkView() const { return Owner().Get<realtime::NetworkView>(); }

Collider* BaseTurret::BodyCollider() const { return _bodyColider.Get(); }

TurretTower* BaseTurret::Tower() const { return _tower.Get(); }

glm::vec3 BaseTurret::AimPoint() const {
    return BodyCollider() ? BodyCollider()->WorldBounds().center : Owner().WorldPosition();
}

float BaseTurret::Height() const { return BodyCollider() ? BodyCollider()->WorldBounds().size.y : 0; }

glm::vec3 BaseTurret::LookPosition() const { return _tower ? _tower->LookPoint() : Owner().WorldPosition(); }

// Both times are by the network clock: with an appearing time of 1, a turret created at 100 can
// act from 101 on.
bool BaseTurret::IsAppeared() const { return IsSetUp() && NetworkTime() >= InstantiationTime() + _appearingTime; }

// The owner is compared by id first, so his own turret is his friend whatever AreFriends says.
bool BaseTurret::IsFriend(const VehicleController& unit) const {
    return unit.PlayerId() == OwnerID() || StaticContainer::AreFriends(unit.PlayerId(), OwnerID());
}

bool BaseTurret::IsFriend(const BaseTurret& turret) const {
    return turret.OwnerID() == OwnerID() || StaticContainer::AreFriends(turret.OwnerID(), OwnerID());
}

void BaseTurret::SetTarget(int targetId) {
    if (_tower) _tower->SetTarget(targetId);
}

// ---- its health

int BaseTurret::TakeHit(const Hit& hit) const {
    ShellHitDispatcher::AccumulateDamage(_viewID, hit.attackerId, hit.damage, hit.point, hit.shellType);
    return hit.damage;
}

// The event reaches every turret that has subscribed, so each picks out its own id. Negative
// damage is dropped, as it would raise the armor.
void BaseTurret::OnShellHit(const ShellHitEvent& hit) {
    const int victimId = hit.victimId, damage = hit.damage, attackerId = hit.attackerId;
    if (victimId != _viewID || !IsMine() || damage < 0) return;
    // The test of sides holds for usual shells only; damage of other types counts whoever caused
    // it.
    if (hit.shellType == int(ShellType::Usual) && !IsHurtByBulletsOf(attackerId)) return;
    // With 30 armor, a hit of 30 removes the turret, while a hit of 29 sends a health of 1. The
    // armor is not lowered here but in ChangeHealth, on the owner's client as on the others.
    if (_armor - damage < 1) RemoveFromBattle();
    else View().Call(RPC_CHANGE_HEALTH, CallTarget::All, {_armor - damage});
}

// An attacker who is no longer in the battle has no side to compare, so his bullets do no harm.
bool BaseTurret::IsHurtByBulletsOf(int attackerId) const {
    const VehicleController* attacker = BattleController::FindVehicle(attackerId);
    return attacker && !IsFriend(*attacker);
}

// The call carries no point of impact, so the effect plays at the aim point.
void BaseTurret::ChangeHealth(int health) {
    if (!IsSetUp()) return;
    _armor = std::max(health, 0);
    VFX::PlayEffect(_hitPrefabPath, AimPoint(), Owner().WorldRotation());
    if (_hitSounds) _hitSounds->PlayRandom(*_hitAudioSource, SettingsValues::SoundVolume());
}

/// Ignored on the owner, whose health is always the newest.
void BaseTurret::SynchronizeTurret(int health, glm::vec3 position) {
    if (!IsSetUp() || IsMine() || health < 0) return;
    _armor = health;
    // A thrown item takes over only the health, and keeps the position that it has on this client.
    if (!_isThrowing && IsFinite(position)) Owner().SetWorldPosition(position);
}

// The time can only move back, and by no more than the whole duration. With a duration of 10, at
// 105, a copy that assumed 104 accepts 98; a value of 90 becomes 95, which leaves no time.
void BaseTurret::SynchronizeTime(double instantiationTime) {
    if (!IsSetUp() || IsMine() || !std::isfinite(instantiationTime)) return;
    SetInstantiationTime(Clamp(instantiationTime, NetworkTime() - _duration, InstantiationTime()));
}

void BaseTurret::PlayVictimHitEffect(const glm::vec3& point, const glm::vec3& normal) const {
    VFX::PlayEffectOnSurface(_hitPrefabPath, point, normal, true);
}

// ---- its end

void BaseTurret::OnDestroyed() {
    // A refused item was never entered in BattleController, so there is nothing to take back.
    if (!IsSetUp()) return;
    BattleController::RemoveTurret(_viewID);
    // The entry is removed before this test, so that it also goes when the scene ends; only the
    // event and the effects are left out then.
    if (!MayShowEffects()) return;
    Dispatcher::Send(EventId::TurretKilled, EventInfo_I(_viewID));
    OnDestroyEffects();
}

void BaseTurret::OnDestroyEffects() {
    VFX::PlayEffect(_explosionPrefabPath, Owner());
    const AudioClipPointer clip = _deathSounds ? _deathSounds->GetRandom() : nullptr;
    if (!clip) return;
    // The sound needs a source that outlives the turret.
    SceneObject& standIn = Scenes::Current().Root().AddChild(Name() + "_deathDubler");
    standIn.SetWorldPosition(Owner().WorldPosition());
    auto& source = standIn.Add<AudioSource>();
    AudioSourceExtensions::CopyProperties(source, *_deathSounds);
    AudioSourceExtensions::PlayVolumed(source, clip, SettingsValues::SoundVolume());
    CallLater(On<&SceneObject::Destroy>(&standIn), clip->Length());
}
