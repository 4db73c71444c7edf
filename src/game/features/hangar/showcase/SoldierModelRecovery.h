#pragma once
#include "engine/Engine.h"

/// Repairs the stand after a model load that left duplicate models or no soldier.
class SoldierModelRecovery {
public:
    virtual void CleanUpAllSoldierClones() = 0;
    virtual std::vector<int> GetSoldierIdsFromPack(const std::string& packId) = 0;
    /// Loads the models of the units in a purchased pack.
    virtual engine::Flow HandlePackPurchase(std::vector<int> unitIds) = 0;

protected:
    ~SoldierModelRecovery() = default;
};
