#pragma once

#include <memory>

class VehicleController;

/// One consumable of the player's own unit, with its amount and its cooldown.
class BattleConsumable {
public:
    virtual ~BattleConsumable() = default;

    /// False if it cannot be used now.
    virtual bool Use() = 0;
    virtual void StartRespawnCooldown() = 0;
};

class BattleConsumableFactory {
public:
    /// Throws if the catalogue has no consumable of that id.
    virtual std::unique_ptr<BattleConsumable> Create(VehicleController& owner, int consumableId) = 0;

protected:
    ~BattleConsumableFactory() = default;
};
