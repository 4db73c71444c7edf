#pragma once
#include "engine/Engine.h"

/// Mends what the loading of models can leave on the stand: stray copies, or no soldier at all.
class SoldierModelRecovery {
public:
    virtual void CleanUpAllSoldierClones() = 0;
    virtual std::vector<int> GetSoldierIdsFromPack(const std::string& packId) = 0;
    /// Loads the models that a bought pack has brought.
    virtual engine::Flow HandlePackPurchase(std::vector<int> unitIds) = 0;

protected:
    ~SoldierModelRecovery() = default;
};
