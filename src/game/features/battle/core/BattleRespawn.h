#pragma once

#include "engine/Engine.h"

class Counter;
class GameData;
class ProfileInfo;
namespace Http {
class BattleServer;
}

/// What the player waits for. After a death that is a countdown to his respawn, which gold can end at once, or in a
/// team battle the round's end. Before he leaves the battle it is another countdown, which he can call off.
class BattleRespawn : public engine::Component {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<BattleRespawn> Instance;

    /// The own unit has died. In a deathmatch a player who is leaving does not respawn, unless he stays.
    void Begin();
    bool IsCounting() const;
    bool IsHastenFree() const;
    bool CanHasten() const;
    /// Respawns the unit at once; nothing if the player cannot pay.
    void Hasten();

    void Leave();
    void Stay();
    bool IsLeaving() const;

    // For the labels that show them.
    Counter& RespawnCounter() const { return *_counter; }
    Counter& ExitCounter() const { return *_exitCounter; }

protected:
    void OnInjected() override { Instance = this; }
    void OnWake() override;

private:
    void OnStopTimer();
    void OnMyTankRespawned();
    void StopCounters();
    void Flee();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Ref<Counter> _counter, _exitCounter;
    /// Seconds that a dead player has spent waiting to leave, and that are taken off his respawn if he stays.
    int _respawnTimeCorrection = 0;
    /// What was left of the wait to leave when he died, or when it began if he was dead already.
    int _exitCountAtDeath = 0;
};
