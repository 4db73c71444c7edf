/*
 * Decides whether a consumable can be used, carries out its use and times its cooldown. Use makes
 * all its checks before it changes anything, then applies the effects, puts the item into the
 * battle, announces the use, and only then lowers the amount and starts the cooldown. The amount
 * is kept in BattleController's inventory and not here, while the cooldown is a moment on the
 * scaled game clock.
 */
#include "game/features/battle/items/BattleConsumable.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/features/battle/units/effects/UnitEffects.h"
#include "game/features/battle/units/soldier/SoldierThrow.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleTaskAction.h"
#include "realtime/Client.h"

using Receiver = Dispatcher::EventTargetType;
using TargetType = ConsumableInfo::TargetType;

namespace {
// Compared as a whole name, unlike drones and turrets, which are known by a part of theirs.
constexpr std::string_view GRENADE = "Grenade";
}

BattleConsumable::BattleConsumable(VehicleController& owner, ConsumableInfo info, Services services)
    : _owner(owner), _consumableInfo(std::move(info)), _services(services) {
    // A new consumable is not ready at once: it waits for its first delay.
    StartCooldown(true);
}

// A consumable without an entry in the inventory counts as 0, and so cannot be used.
int BattleConsumable::Amount() const {
    const int* amount = BattleController::battleInventory->Find(_consumableInfo.id);
    return amount ? *amount : 0;
}

void BattleConsumable::SetAmount(int amount) { BattleController::SetConsumableAmount(_consumableInfo.id, amount); }

// ---- the cooldown

bool BattleConsumable::ReadyForUse() const { return engine::Time().scaled >= _readyTime; }

// With a reload time of 20 and 5 seconds left, this gives 1 - 5 / 20 = 0.75. The test for
// readiness also keeps a cooldown of 0 from being divided by.
float BattleConsumable::ReloadProgress() const {
    if (ReadyForUse()) return 1;
    return engine::Clamp01(1 - float(_readyTime - engine::Time().scaled) / CooldownSeconds());
}

void BattleConsumable::StartCooldown(bool isFirst) {
    // The flag must be set before the next line, since CooldownSeconds chooses between the first
    // delay and the reload time by it.
    _firstReload = isFirst;
    _readyTime = engine::Time().scaled + CooldownSeconds();
}

void BattleConsumable::RespawnCooldown() {
    StartCooldown(true);
    Dispatcher::Send(EventId::ConsumableRespawnCooldown);
}

// ---- the use

bool BattleConsumable::CanBeUsed(const VehicleController& user) const {
    if (!_services.client.InRoom() || Amount() < 1 || !ReadyForUse()) return false;
    switch (_consumableInfo.targetType) {
        case TargetType::None: return true;
        case TargetType::Friend: return StaticContainer::AreFriends(&user, user.Target().Get());
        // Without a target AreFriends is not asked, and the use is denied.
        case TargetType::Enemy: return user.Target() && !StaticContainer::AreFriends(&user, user.Target().Get());
    }
    return false;
}

bool BattleConsumable::Use() {
    // An item that is thrown has to wait until the owner's present throw is over.
    if (!CanBeUsed(_owner) || (IsThrown() && _owner.IsThrowing()) || !WhyInVain().empty()) return false;
    _owner.MarkActivity();
    ApplyEffects();
    PutItem();
    Announce();
    SetAmount(Amount() - 1);
    StartCooldown(false);
    return true;
}

bool BattleConsumable::IsThrown() const {
    return _consumableInfo.prefabName == GRENADE || IsDronOrTurret(_consumableInfo.prefabName);
}

// The first effect in vain refuses the whole consumable: one that heals and also speeds up is
// refused at full armor, even if the speed would help. Without a bearer there is nothing to
// compare, and whether a target is needed is left to CanBeUsed.
std::string_view BattleConsumable::WhyInVain() const {
    const VehicleController* bearer = _consumableInfo.targetType == TargetType::None ? &_owner : _owner.Target().Get();
    if (!bearer || IsDronOrTurret(_consumableInfo.prefabName)) return {};
    for (const VehicleEffect& effect : _consumableInfo.effects) {
        if (effect.Type() == VehicleEffect::ParameterType::Armor && bearer->Armor() == bearer->MaxArmor())
            return "lblNotHurt";
        if (bearer->Part<UnitEffects>().HasBetterThan(effect)) return "lblHasBetterEffect";
    }
    return {};
}

/// The effects of a drone or turret describe that item, and act on no unit.
void BattleConsumable::ApplyEffects() {
    if (IsDronOrTurret(_consumableInfo.prefabName)) return;
    for (const VehicleEffect& effect : _consumableInfo.effects) {
        if (_consumableInfo.targetType == TargetType::None) {
            _owner.Part<UnitEffects>().ApplyEffect(effect);
            continue;
        }
        // Another unit's effects are not applied here but requested from the client that runs it:
        // the master for a bot, otherwise the target's own player.
        const VehicleController& target = *_owner.Target();
        Dispatcher::Send(EventId::TankEffectRequest, EventInfo_IE(target.PlayerId(), effect),
                         target.IsBot() ? Receiver::ToMaster : Receiver::ToSpecific, target.PlayerId());
    }
}

// Thrown items are handed to SoldierThrow with their kind; others are created at once where the
// owner stands. An empty name means that the consumable has effects only.
void BattleConsumable::PutItem() {
    using Kind = SoldierThrow::Kind;
    const std::string& prefabName = _consumableInfo.prefabName;
    if (IsThrown())
        _owner.Part<SoldierThrow>().ThrowConsumableHandler(prefabName == GRENADE ? Kind::Grenade : Kind::Deployable,
                                                           _consumableInfo);
    else if (!prefabName.empty())
        BattleItem::Create(_services.objects, prefabName, _owner, _consumableInfo.id, _owner.Position());
}

// The event and the task's progress depend on the unit being this client's, but the battle server
// is told in either case.
void BattleConsumable::Announce() {
    if (_owner.IsMine()) {
        Dispatcher::Send(EventId::ConsumableUsed, EventInfo_II(_owner.PlayerId(), _consumableInfo.id), Receiver::ToAll);
        AdvanceTask(BattleTaskAction::UseConsumable);
    }
    _services.battleServer.UseConsumable(_consumableInfo.id);
}
