/*
 * Queues the hits computed on this client and passes them on at a fixed interval. The queue is
 * static, so AccumulateDamage needs no instance; the one live component empties it on a timer
 * through SendQueuedHits. For each hit Send looks the victim up at that moment, cuts the damage to
 * its armor, lets Count record the local player's hits, and sends a ShellHit event to the victim's
 * owner.
 */
#include "game/features/battle/shells/ShellHitDispatcher.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkView.h"

using Novaru::Core::Analysis::Log;

COMPONENT(ShellHitDispatcher);

namespace {
constexpr std::string_view BATTLESTAT_HITS = "Hits", BATTLESTAT_GIVEN_DAMAGE = "GivenDamage";
constexpr float SHORTEST_INTERVAL = 0.01f;

/// Empty for the shells that count nothing.
std::string_view GivenDamageKey(ShellType type) {
    switch (type) {
        case ShellType::Usual:
        case ShellType::Melee: return BATTLESTAT_GIVEN_DAMAGE;
        case ShellType::Landmine: return "GivenDamageLandmine";
        case ShellType::Grenade: return "GivenDamageGrenade";
        case ShellType::Turret: return "GivenDamageTurret";
        case ShellType::TurretDrone: return "GivenDamageTurretDrone";
        case ShellType::ExplosiveDrone: return "GivenDamageExplosiveDrone";
        default: return {};
    }
}

struct Victim {
    const realtime::NetworkView* view = nullptr;
    int armor = 0;
};

// Vehicles come first, so an id known to both is a vehicle. An unknown id, or a turret entry with
// an empty reference, gives a null view, and Send drops the hit.
Victim FindVictim(int id) {
    if (const VehicleController* unit = BattleController::FindVehicle(id)) return {unit->NetworkView(), unit->Armor()};
    const auto* turret = BattleController::allTurrets->Find(id);
    return turret && *turret ? Victim{(*turret)->NetworkView(), (*turret)->Armor()} : Victim{};
}
}  // namespace

engine::PerRun<std::vector<ShellHitDispatcher::VehicleHit>> ShellHitDispatcher::_vehicleShellHits;

void ShellHitDispatcher::AccumulateDamage(int victimId, int attackerId, int damage, glm::vec3 hitPosition,
                                          ShellType shellType) {
    // The struct starts with the attacker, the parameters with the victim; both are ints, so a
    // mix-up would compile.
    _vehicleShellHits->push_back({attackerId, victimId, shellType, damage, hitPosition});
}

void ShellHitDispatcher::OnWake() {
    if (_instance) {
        Log::Error("There is more than one ShellHitDispatcher on scene. Last found deleted.", Owner());
        return Destroy();
    }
    _instance = this;
    _vehicleShellHits->clear();  // ids of the last battle belong to other units now
}

void ShellHitDispatcher::OnStart() {
    // A duplicate that OnWake has told to destroy itself must not start a second timer on the
    // shared queue.
    if (_instance.Get() != this) return;
    const float interval = std::max(_gameData->rules.shellHitSyncInterval, SHORTEST_INTERVAL);
    engine::CallRepeatedly(engine::On<&ShellHitDispatcher::SendQueuedHits>(this), interval, interval);
}

void ShellHitDispatcher::SendQueuedHits() {
    auto& hits = *_vehicleShellHits;
    // The index and Send's by-value parameter both survive a reallocation; hits added meanwhile go
    // out in the same pass.
    for (std::size_t i = 0; i < hits.size(); ++i) Send(hits[i]);  // a local handler may queue more
    hits.clear();
}

void ShellHitDispatcher::Send(VehicleHit hit) {
    const Victim victim = FindVictim(hit.victimId);
    // While the line is interrupted others stand still here, and all the hits would reach them at once afterwards.
    if (!victim.view || (_client->IsInterrupted() && !victim.view->IsMine())) return;
    // Cut before Count, so the statistics get the reduced figure: 50 against an armor of 30 counts
    // as 30.
    hit.damage = std::min(hit.damage, victim.armor);
    if (hit.attackerId == BattleController::MyPlayerId()) Count(hit);

    const EventInfo_IIIIV payload(hit.victimId, hit.damage, hit.attackerId, int(hit.shellType), hit.hitPosition);
    const int owner = victim.view->OwnerActorNumber();
    using Target = Dispatcher::EventTargetType;
    Dispatcher::Send(EventId::ShellHit, payload, owner == 0 ? Target::ToMaster : Target::ToSpecific, owner);
}

void ShellHitDispatcher::Count(const VehicleHit& hit) {
    const std::string_view key = GivenDamageKey(hit.shellType);
    // Usual and Melee share this key; a grenade adds damage under its own key but no hit.
    if (key == BATTLESTAT_GIVEN_DAMAGE) BattleStatistics::Count(BATTLESTAT_HITS, hit.ShootCount);
    if (!key.empty()) BattleStatistics::Count(key, hit.damage);
}
