#pragma once

#include "engine/Engine.h"

class Counter;
class GameData;
class ProfileInfo;
namespace Http {
class BattleServer;
}

/// The player's waiting times. After a death a countdown runs until his respawn, which gold can end at once; in a team
/// battle he waits for the round's end. Before he leaves the battle another countdown runs, which he can cancel.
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
    /// The exit countdown's value when he died, or its first value if he was dead when it began.
    int _exitCountAtDeath = 0;
};
