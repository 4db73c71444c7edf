#pragma once

#include "game/features/battle/bots/consumables/BotConsumable.h"

class BotDroneSettings;

namespace Bots {

/// A drone that a bot can set down once after each respawn.
class BotDrone : public BotConsumable {
public:
    explicit BotDrone(Bots::BotAI& brain);

protected:
    BotDrone(Bots::BotAI& brain, const BotDroneSettings* settings);
    /// The consumable whose parameters the drone gets.
    virtual int ConsumableId() const;
    void MakeReady() { _readyToPlant = true; }

private:
    bool IsDue() const override { return _readyToPlant; }
    void Use() override;

    const BotDroneSettings* _botDroneSettings;
    bool _readyToPlant = false;
};

/// This drone has the parameters of a turret.
class BotTurretDrone : public BotDrone {
public:
    explicit BotTurretDrone(Bots::BotAI& brain);

private:
    int ConsumableId() const override;
};

/// This drone is also ready after each reload.
class BotExplosiveDrone : public BotDrone {
public:
    explicit BotExplosiveDrone(Bots::BotAI& brain);
};

}  // namespace Bots
