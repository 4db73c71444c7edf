#pragma once

#include <glm/vec3.hpp>

class VehicleController;

/// The markers over the other units of a battle.
class TankIndicators {
public:
    virtual void FillPool() = 0;
    /// Both do nothing if it is so already.
    virtual void AddIndicator(VehicleController& unit) = 0;
    virtual void RemoveIndicator(int playerId) = 0;
    /// Shows the damage of a hit by the local player over its victim.
    virtual void TargetTakesHit(int damage, int victimId, const glm::vec3& point) = 0;
    /// The pot is shown over its leader.
    virtual void SetGoldRushAward(int award) = 0;
    virtual void SetGoldRushLeader(int playerId) = 0;

protected:
    ~TankIndicators() = default;
};
