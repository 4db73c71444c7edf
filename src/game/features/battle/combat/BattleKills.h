#pragma once

#include "engine/Engine.h"

class GameData;
class ProfileInfo;
class VehicleController;
struct EventInfo_II;
struct KillEvent;
namespace Http {
class BattleServer;
}

/// Credits the deaths and kills of the units that this client owns, and the player's assists.
class BattleKills : public engine::Component {
public:
    /// The player id of the unit that last killed the player; 0 if there is none, or he has had his revenge.
    static int LastOffender() { return _instance ? _instance->_lastOffender : 0; }
    bool AssistKillOn() const;
    /// Credits pending kills and updates the player's own row at once. Called before the end of his battle is ranked
    /// and reported.
    static void Settle();

protected:
    void OnWake() override;

private:
    /// Recorded at the kill, since the victim may have left when it is credited.
    struct Kill {
        int victimId, killerId, experience;
    };

    void CheckDeath(const EventInfo_II& kill);
    void OnTankKilled(const KillEvent& kill);
    void OnUnitReturned(int playerId) { _fallen.erase(playerId); }
    void OnOwnUnitDied(VehicleController& victim, const VehicleController* killer);
    void OnOwnUnitKilled(const VehicleController& victim, const VehicleController& killer);
    engine::Routine CreditLater();
    void CreditOldestKill();
    void CheckRevenge(int victimId);
    engine::Routine ShowExtrakill();
    void CheckAssist(const VehicleController& victim, int killerId);
    void CreditAssist(const VehicleController& victim, VehicleController& assistant, int damage);
    void OnMyTankRespawned() { _countKilledEnemies = 0; }

    static inline engine::Ref<BattleKills> _instance;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<::Http::BattleServer> _battleServer;
    std::deque<Kill> _uncreditedKills;  // the oldest first
    std::set<int> _fallen;              // the units that have died and are not back yet
    int _lastOffender = 0, _countKilledEnemies = 0;
};
