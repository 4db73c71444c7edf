#pragma once
#include "game/features/events/EventPayloads.h"

// What an event's values mean. A handler takes its event's record, `void OnTankKilled(const KillEvent& kill)`, and a
// sender gives the values in that order. An event of one value has no record: its handler takes the value itself.
// Such an `int` is the id of the player that the event is about, but for these:
//   GoldAcquired, SilverAcquired, GoldRushPlayerStakes      an amount
//   TakeYourTeamId, TeamWin                                 a team
//   MyTankShots, WeaponReloaded                             a ShellType
//   BattleEnd, SquadBattleEnd                               an EndBattleCause
//   BattleLessonStarted, BattleLessonAccomplished           a lesson; TutorialCompleted: a tutorial
//   SpawnPointResponse, TurretKilled                        the number of a spawn point, the turret's view id

/// The killer may have left the battle, and may be the victim.
struct KillEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TankKilled};
    int victimId, killerId;
};

/// Sent before TankKilled, with the type of the shell that killed.
struct KillCauseEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TankKilledInfo};
    int victimId, shellType;
};

/// A hit on its way to the victim's owner.
struct ShellHitEvent {
    static constexpr EventOf<EventInfo_IIIIV> EVENTS[] = {EventId::ShellHit};
    int victimId, damage, attackerId, shellType;
    glm::vec3 point;
};

/// A hit that the victim's owner has accepted.
struct DamageEvent {
    static constexpr EventOf<EventInfo_U> EVENTS[] = {EventId::TankTakesDamage};
    DamageEvent(const EventInfo_U& hit)
        : victimId(std::get<int>(hit[0])),
          damage(std::get<int>(hit[1])),
          attackerId(std::get<int>(hit[2])),
          shellType(std::get<int>(hit[3])),
          point(std::get<glm::vec3>(hit[4])),
          wasInvulnerable(std::get<bool>(hit[5])) {}
    int victimId, damage, attackerId, shellType;
    glm::vec3 point;
    bool wasInvulnerable;
};

struct HealthEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TankHealthChanged};
    int playerId, armor;
};

struct AvailabilityEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TankAvailabilityChanged};
    int playerId, isAvailable;
};

struct BurstEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::StartBurstFire, EventId::StopBurstFire,
                                                       EventId::SelfStartBurstFire, EventId::SelfStopBurstFire};
    int playerId, shellType;
};

struct SecondaryWeaponEvent {
    static constexpr EventOf<EventInfo_III> EVENTS[] = {EventId::SecondaryWeaponUsed};
    int playerId, shellType, targetId;
};

/// A unit's weapon points at a target, or no longer does.
struct AimEvent {
    static constexpr EventOf<EventInfo_IIB> EVENTS[] = {EventId::TargetAimed};
    int playerId, targetId;
    bool isAimed;
};

struct MissileAimEvent {
    static constexpr EventOf<EventInfo_IB> EVENTS[] = {EventId::SACLOSAimed};
    int playerId;
    bool isAimed;
};

/// The own soldier can strike, or no longer can.
struct PunchOfferEvent {
    static constexpr EventOf<EventInfo_IB> EVENTS[] = {EventId::SetActivePunchButton};
    int playerId;
    bool isOffered;
};

/// A soldier's arm throws something.
struct HandAnimationEvent {
    static constexpr EventOf<EventInfo_IIB> EVENTS[] = {EventId::StartHandAnimation};
    int milliseconds, playerId;
    bool isReloading;
};

struct StunEvent {
    static constexpr EventOf<EventInfo_IV> EVENTS[] = {EventId::StunBehaviourStart};
    int playerId;
    glm::vec3 blast;
};

struct EngineEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::EngineStateChanged,
                                                       EventId::VehicleRotationStateChanged};
    int playerId, state;
};

/// A bot's layer is to be hit by the other team, or no longer.
struct TeamLayerEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::NewLayerInTeamMask, EventId::OffLayerInTeamMask};
    int teamId, layer;
};

struct EffectEvent {
    static constexpr EventOf<EventInfo_IE> EVENTS[] = {EventId::TankEffectApply, EventId::TankEffectRequest,
                                                       EventId::ShellEffect};
    int playerId;
    VehicleEffect effect;
};

struct EffectEndEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TankEffectCancelled};
    int playerId, effectId;
};

/// For a bot the consumable is a kind of its own, not one of the catalogue.
struct ConsumableEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::ConsumableUsed, EventId::BotConsumableUsed};
    int playerId, consumableId;
};

/// A unit touches a pick-up.
struct PickUpRequestEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::TryingTakeItem};
    int viewId, playerId;
};

/// The master grants a pick-up.
struct PickUpEvent {
    static constexpr EventOf<EventInfo_III> EVENTS[] = {EventId::ItemTaken};
    int bonusType, amount, playerId;
};

/// A mine has been shot.
struct ItemShotEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::DestroyThisGameObject};
    int viewId, shooterId;
};

struct TaskEvent {
    static constexpr EventOf<EventInfo_II> EVENTS[] = {EventId::BattleTaskUpdated};
    int action, amount;
};
