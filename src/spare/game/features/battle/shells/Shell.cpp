/*
 * Carries a pooled shell through its use. Switching it on gives it a fresh id and, if its item
 * asks for tracking, lists it under its owner; Activate then supplies the owner and the hit data.
 * Explosion plays the impact and returns it to the pool, which switches it off and so unlists it.
 * The id counter and the lists are shared by all shells.
 */
#include "game/features/battle/shells/Shell.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/shells/ShellItem.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "realtime/Client.h"

COMPONENT(Shell, _shellItem);
COMPONENT(SACLOSMissile);

// Without the suffix, find gives npos and the whole name is kept.
void Shell::OnWake() { _shellName = Owner().Name().substr(0, Owner().Name().find("(Clone)")); }

void Shell::OnEnabled() {
    _id = (*_currentId)++;
    StartTracking();
}

void Shell::StartTracking() {
    if (_shellItem->ownerTracking) (*_allActiveShells)[_ownerId].emplace_back(this);
}

void Shell::StopTracking() {
    const auto shells = _allActiveShells->find(_ownerId);
    if (shells != _allActiveShells->end()) std::erase(shells->second, engine::Ref<Shell>(this));
}

void Shell::Activate(const VehicleController& owner, int damage, int hitMask, int victimId, ShellType shellType) {
    Owner().SetActive(true);
    // It was switched on, and so listed, before its owner was known.
    StopTracking();
    // The lists are keyed by owner, so the old id must stand until StopTracking is done, or an
    // entry would stay behind under it.
    _ownerId = owner.PlayerId();
    StartTracking();
    _damage = damage;
    _hitMask = hitMask;
    _victimId = victimId;
    _shellType = shellType;
    // On the master client the shells of bots are local too, but they are not the player's own
    // shots.
    if (IsLocal() && !BotOwns()) Dispatcher::Send(EventId::MyTankShots, EventInfo_I(int(shellType)));
}

void Shell::Explosion(glm::vec3 position, bool isUnitHit) {
    _shellItem->Explosion(position, isUnitHit);
    ReturnObject();
}

bool Shell::BotOwns() const { return IBotRoster::IsBotId(_ownerId); }

bool Shell::IsLocal() const {
    return _ownerId == BattleController::MyPlayerId() || (BotOwns() && _client->IsMasterClient());
}

void Shell::OnTakenFromPool(bool) { Owner().SetActive(true); }

void Shell::OnReturnedToPool() {
    _flightDistance = 0;
    Owner().SetActive(false);
}

std::string Shell::ToString() const {
    return fmt::format("Shell {{ shellName = {0}, shellType = {1}, ownerId = {2} }}", _shellName,
                       engine::NameOf(_shellType), _ownerId);
}
