#pragma once

#include "game/features/battle/units/soldier/SoldierPart.h"

namespace Http {
class BattleServer;
}

/// A soldier's death and his return, as every client carries them out.
class SoldierLife : public SoldierPart {
public:
    /// For so many seconds after a respawn, a team battle ignores another one.
    static constexpr float RECENTLY_RESPAWNED_TIME_TEAM = 2;

    void Respawn(const glm::vec3& position, const glm::quat& rotation, bool restoreLife, bool isFirstTime);
    /// The remote call: he falls, and is gone a little later.
    void Death(int playerId);
    /// Takes a soldier without armor out of the fight.
    void CheckForDead();
    bool RecentlyRespawned() const { return _recentlyRespawned; }

    void OnUnitCreated() override;

private:
    void PutAt(const glm::vec3& position, const glm::quat& rotation);
    void AnnounceRespawn();
    engine::Routine Show();
    engine::Routine ClearRecentlyRespawned();
    void CheckForOutline();
    engine::Routine Fade();

    void ForceRespawn();
    engine::Routine RespawnWithAll();
    void OnTankRespawned(int playerId);
    void OnMainTankAppeared();
    void TankJoinedBattleHandler(int playerId);
    engine::Routine CheckForDeadLater();
    engine::Routine PublishHealthLater();

    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<realtime::Client> _client;
    float _beforeFadeTime = 2;
    engine::Routine _fadeRoutine, _recentRoutine;
    bool _recentlyRespawned = false, _readyForRespawn = false;
};
