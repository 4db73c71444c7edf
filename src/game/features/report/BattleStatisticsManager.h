#pragma once
#include "game/state/profile/BattleStatistics.h"

struct DamageEvent;
struct KillEvent;
struct PickUpEvent;
class GameData;
namespace realtime {
class Client;
}

/// Counts the player's statistics from the events of a battle.
class BattleStatisticsManager : public engine::Component, public BattleStatistics {
public:
    /// None outside a battle scene.
    static inline engine::Ref<BattleStatisticsManager> Instance;
    /// The battle has had the greatest number of units at some moment.
    static inline engine::PerRun<bool> isRoomFull;

    /// Clears the last battle's statistics and standing.
    static void ResetBattleStats();
    /// Writes the mileage, the accuracy and the player's id; nothing without an own unit.
    static void SetOtherBattleStats();

protected:
    void OnWake() override;

private:
    void CountShoots(int shellType);
    void CountGivenDamage(const DamageEvent& hit);
    void CountFragsInARawPerBattle(const KillEvent& kill);
    void CountTakenItems(const PickUpEvent& item);
    void OnGoldAcquired(int amount);
    void OnSilverAcquired(int amount);
    void OnTankOutOfTime(int playerId);
    void OnVehicleConnected();
    void OnFailureQuit();
    /// A player who has stayed to the end may leave as he likes.
    void CheckProperBattleEnd();
    void OnLeftRoom();
    void SaveTimeAndExperience();
    void SaveRoomLevel();
    void RevengeComplete();

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _realtime;

    int _killsInARow = 0;
};
