#include "game/features/battle/units/soldier/SoldierThrow.h"

#include "game/features/battle/items/Grenade.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "realtime/objects/NetworkObjects.h"

using namespace engine;

COMPONENT(SoldierThrow);

namespace {
/// The seconds of the two clips at their own pace.
constexpr float NORMAL_LENGTH = 1.24f, THROW_TURRET_TIME = 1.35f;
/// Shares of a throw's length, each from the step before.
constexpr float TAKE_GRENADE = .4f, THROW_GRENADE = .06f, THROW_CLOSE_TIME = .26f, TAKE_GUN_AGAIN = .45f;
constexpr float RECOVERY_SECONDS = 1, SLOWEST_PACE = .2f;
/// How far a dropped grenade is moved back towards the weapon.
constexpr float DIFF = 1;
constexpr float GRENADE_SIZE = .2f;
/// The cosine between the throw and the wall's normal; 30 degrees towards the wall.
constexpr float STEEPEST_THROW_AT_WALL = -.5f;
constexpr glm::vec3 THROW_LIFT{0, 1, 0};
}  // namespace

void SoldierThrow::OnUnitCreated() {
    _grenadeHolder = Owner().Below("grenadeHolder");
    Dispatcher::Subscribe(EventId::StartHandAnimation, On<&SoldierThrow::HandAnimationHandler>(this));
}

// ---- on the owner

void SoldierThrow::ThrowConsumableHandler(Kind kind, const ConsumableInfo& consumable) {
    Soldier().ForbidFire();
    Start(kind, consumable.prefabName, consumable.id);
}

void SoldierThrow::BotGrenadeHandler() {
    constexpr auto GRENADE = ConsumableCatalog::MiscGameItem::Grenade;
    if (Unit().IsBot())
        Start(Kind::Grenade, std::string(NameOf(GRENADE)),
              GameData::Instance->consumables.MiscBattleItemID.at(GRENADE));
}

void SoldierThrow::BotDroneHandler(const std::string& prefabName, int consumableId) {
    if (Unit().IsBot()) Start(Kind::Deployable, prefabName, consumableId);
}

void SoldierThrow::Start(Kind kind, const std::string& prefabName, int consumableId) {
    _throwing.Stop();
    DiscardGrenade();
    _throwing = kind == Kind::Grenade ? ThrowGrenade(prefabName, consumableId) : ThrowTurret(prefabName, consumableId);
}

Routine SoldierThrow::ThrowGrenade(std::string prefabName, int consumableId) {
    GetGrenade(prefabName, consumableId);
    const float actualLength = RaiseArm(Kind::Grenade);

    co_await Seconds(TAKE_GRENADE * actualLength);
    if (!_grenade) co_return End();
    _grenade->Hold(*_grenadeHolder);

    co_await Seconds(THROW_GRENADE * actualLength);
    if (!_grenade) co_return End();
    const glm::vec3 direction = Unit().CamSightPoint() - Unit().WeaponPosition() + THROW_LIFT;
    if (Unit().IsDead() || !ClearWall(direction)) co_return UnexpectedThrow();
    ReleaseGrenade(direction);

    co_await Seconds(TAKE_GUN_AGAIN * actualLength);
    End();
}

Routine SoldierThrow::ThrowTurret(std::string prefabName, int consumableId) {
    const float actualLength = RaiseArm(Kind::Deployable);

    co_await Seconds(THROW_CLOSE_TIME * actualLength);
    BattleItem::Create(*_objects, prefabName, Unit(), consumableId,
                       WallBeforeHand() ? Unit().WeaponPosition() : _grenadeHolder->WorldPosition());

    co_await Seconds(TAKE_GUN_AGAIN * actualLength);
    Soldier().Animator().SetIsGrenade(true);
    End();
}

/// Cancels a reload and starts the clip, on every client. Returns the throw's seconds.
float SoldierThrow::RaiseArm(Kind kind) {
    SoldierController& soldier = Soldier();
    auto& firearm = soldier.Part<FirearmsController>();
    if (firearm.ReloadingState()) firearm.CancelReload(soldier.PlayerId());
    soldier.BeginThrow();
    soldier.Animator().SetIsGrenade(kind == Kind::Grenade);
    soldier.Animator().SetThrow(true);

    const float length = LengthOf(kind);
    if (soldier.IsMine())
        Dispatcher::Send(EventId::StartHandAnimation,
                         EventInfo_IIB(RoundToInt(length * 1000), soldier.PlayerId(), soldier.IsReloading()),
                         Dispatcher::EventTargetType::ToOthers);
    return length;
}

float SoldierThrow::LengthOf(Kind kind) const {
    return (kind == Kind::Grenade ? NORMAL_LENGTH : THROW_TURRET_TIME) /
           std::max(Soldier().Animator().SpeedFactor(), SLOWEST_PACE);
}

void SoldierThrow::GetGrenade(const std::string& prefabName, int consumableId) {
    const Ref<SceneObject> object =
        BattleItem::Create(*_objects, prefabName, Unit(), consumableId, Grenade::HIDING_PLACE);
    _grenade = object ? object->Get<Grenade>() : nullptr;
}

/// His arm reaches farther than his body keeps walls away.
std::optional<RaycastHit> SoldierThrow::WallBeforeHand() const {
    return Physics::Current().Linecast(Unit().WeaponPosition(), _grenadeHolder->WorldPosition(),
                                       LayerMask::Of({"Default", "Terrain"}), Triggers::Ignore);
}

/// Takes the grenade back out of a wall beside him. False if he throws it at the wall.
bool SoldierThrow::ClearWall(const glm::vec3& direction) const {
    const auto wall = WallBeforeHand();
    if (!wall) return true;
    if (glm::dot(Normalized(direction), wall->normal) < STEEPEST_THROW_AT_WALL) return false;
    _grenade->Owner().SetWorldPosition(wall->point + wall->normal * GRENADE_SIZE);
    return true;
}

void SoldierThrow::ReleaseGrenade(const glm::vec3& direction) { std::exchange(_grenade, nullptr)->Throw(direction); }

void SoldierThrow::DiscardGrenade() {
    if (const Ref<Grenade> grenade = std::exchange(_grenade, nullptr)) grenade->SoftDestroy();
}

void SoldierThrow::End() {
    Unit().EndThrow();
    TakeGunAgain();
}

void SoldierThrow::UnexpectedThrow() {
    if (!_grenade) return;
    SceneObject& grenade = _grenade->Owner();
    grenade.SetWorldPosition(MoveTowards(grenade.WorldPosition(), Unit().WeaponPosition(), DIFF));
    ReleaseGrenade({});
    Unit().EndThrow();
    _throwing.Stop();
    _throwing = TakeGunAfterDrop();
}

Routine SoldierThrow::TakeGunAfterDrop() {
    co_await Seconds(RECOVERY_SECONDS);
    TakeGunAgain();
}

void SoldierThrow::TakeGunAgain() {
    SoldierController& soldier = Soldier();
    auto& firearm = soldier.Part<FirearmsController>();
    if (soldier.IsAlive()) {
        if (soldier.IsReloading() || firearm.ReloadingState()) firearm.Reload(-1);
        else soldier.SetIsAiming(true);
    }
    soldier.Animator().SetThrow(false);
    soldier.PermitFire();
}

// ---- on a copy

void SoldierThrow::HandAnimationHandler(const HandAnimationEvent& animation) {
    if (Unit().IsMine() || animation.playerId != Unit().PlayerId()) return;
    _throwing.Stop();
    _throwing = MoveArmOfCopy(Clamp(float(animation.milliseconds) / 1000, 0, THROW_TURRET_TIME / SLOWEST_PACE),
                              animation.isReloading);
}

Routine SoldierThrow::MoveArmOfCopy(float seconds, bool restartsReload) {
    SoldierController& soldier = Soldier();
    auto& firearm = soldier.Part<FirearmsController>();
    if (restartsReload) firearm.CancelReload(soldier.PlayerId());
    soldier.BeginThrow();
    // Only the length tells the two clips apart.
    soldier.Animator().SetIsGrenade(seconds < (LengthOf(Kind::Grenade) + LengthOf(Kind::Deployable)) / 2);
    soldier.Animator().SetThrow(true);

    co_await Seconds(seconds);
    soldier.EndThrow();
    soldier.Animator().SetThrow(false);
    if (soldier.IsDead()) co_return;  // his respawn brings a full magazine
    if (restartsReload) firearm.Reload(soldier.ReloadTime());
    else soldier.SetIsAiming(true);
}
