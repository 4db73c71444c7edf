#pragma once
#include "engine/Engine.h"

class TankIndicator;
class VehicleController;
struct ConsumableEvent;
struct EventInfo_U;
struct HealthEvent;
struct KillEvent;

/// The pool of the blocks over the other units of a battle. It hands each battle event to the block that it concerns.
class TankIndicators : public engine::Component {
public:
    /// Null for a player without a block, and outside a battle.
    static TankIndicator* GetIndicator(int playerId);
    /// Does nothing for a player without a block, or outside a battle.
    static void RemoveIndicator(int playerId);

    // ---- these need a battle
    /// Adds ten free blocks.
    static void FillingPoolTankIndicator();
    /// A unit keeps the block that it has. Throws if another unit has one under the same player id.
    static TankIndicator& AddIndicator(VehicleController& unit);
    static void DestroyAllIndicators();
    /// Shows the damage of a hit by the local player over its victim.
    static void TargetTakesHit(int damage, int victimId);
    /// Shows the gold rush's pot over the unit that leads in it.
    static void SetGoldRushAward(int award);
    static void SetGoldRushLeader(int playerId);

protected:
    void OnInjected() override { _instance = this; }
    void OnWake() override;

private:
    TankIndicator& GiveMeFreeIndicator();
    void OnMainTankAppeared();
    void Colorize();
    void OnVehicleReturned(int playerId);
    void OnVehicleOutOfTime(int playerId);
    void OnHealthChanged(const HealthEvent& health);
    void OnVehicleKilled(const KillEvent& kill);
    void OnHideEnemy(int playerId);
    void OnShowEnemy(int playerId);
    engine::Routine ReShowEnemy(int playerId);
    void OnChatCommand(const EventInfo_U& command);
    void OnConsumableUsed(const ConsumableEvent& use);

    static inline engine::Ref<TankIndicators> _instance;
    engine::Ref<TankIndicator> _tankIndicatorPrefab;
    std::vector<engine::Ref<TankIndicator>> _tankIndicatorsPool;
    std::map<int, engine::Ref<TankIndicator>> _indicators;  // by player id
    int _goldRushAward = 0, _goldLeaderId = 0;
};
