#pragma once

#include "game/features/battle/shells/ShellType.h"
#include "game/features/battle/units/soldier/SoldierPart.h"

struct DamageEvent;

/// On the owner, takes each hit off a soldier's armor and announces his death to all.
class SoldierDamage : public SoldierPart {
public:
    /// Tells all clients that he has survived an explosion.
    void OnExplosionHitEvent(const engine::SceneObject& explosion);

    // ---- remote calls
    void CountKillAssist(int damage, int attackerId);
    /// Accepted from any player, since the client that computes the explosion sends it.
    void OnExplosionHit(glm::vec3 position, int playerId);

    void OnUnitCreated() override;

private:
    void OnVehicleTakesDamage(const DamageEvent& hit);
    void TellBotBrain(int attackerId, ShellType shellType) const;
    void CountStatistics(int damage, ShellType shellType) const;
    void AnnounceDeath(int attackerId, ShellType shellType);

    engine::Inject<realtime::Client> _client;
};
