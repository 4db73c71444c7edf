#pragma once
#include "game/features/report/PlayerStat.h"
#include "game/state/profile/BattleStatistics.h"

struct DamageEvent;
struct KillEvent;
struct PickUpEvent;
class GameData;
namespace realtime {
class Client;
}

/// Counts the player's statistics from the events of a battle, and ranks the final score table.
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

    /// Ranks the final table and finds the player's place. False unless the own unit has stayed to the end.
    bool SetAccomplishedBattleStats();
    /// By team, then best first; with the rows of those who have left.
    const std::vector<PlayerStat>& AllVehiclesStatsSorted() const { return _allVehiclesStatsSorted; }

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
    void OnPlayerFled();
    void OnLeftRoom();
    void SaveTimeAndExperience();
    void SaveRoomLevel();
    void RevengeComplete();
    void KeepRow(const PlayerStat& row);
    void RankOwnRow(const PlayerStat& own) const;

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _realtime;

    std::vector<PlayerStat> _allVehiclesStatsSorted;
    engine::OrderedMap<int, PlayerStat> _outOfTimeVehicles;  // the rows of units that have left
    int _killsInARow = 0;
};
