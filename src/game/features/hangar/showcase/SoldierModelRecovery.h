#pragma once
#include "engine/Engine.h"

/// Repairs the stand after a model load that left a stray copy, an object named "(Clone)", or no soldier at all.
/// Without a stand every check does nothing.
class SoldierModelRecovery : public engine::Service {
public:
    // ---- the hangar's checks
    static void CleanUpAllSoldierClones();
    static void DeactivateAllSoldiers();
    /// If there was a copy, shows the current unit 100 ms later unless a soldier is shown by then.
    engine::Task<> CheckForClonesAndRecover(engine::CancelToken token);
    static void EnsureSoldierActiveById(int unitId);
    /// No pack brings soldiers yet, so the list is empty.
    static std::vector<int> GetSoldierIdsFromPack(const std::string& packId);
    /// Shows the models of the units in a purchased pack.
    engine::Flow HandlePackPurchase(std::vector<int> unitIds);

    // ---- the unit shop's checks
    /// Destroys the active copies at the frame's end, and logs which soldiers are shown.
    static void CleanUpSoldierClones();
    /// Destroys the copies before the shop builds its cells.
    static void CleanupAllSoldierClones();
    /// Destroys the copies at any depth and, if there was one, sees to it that a soldier is shown.
    engine::Task<> CheckForClonesInSceneAndRecover();
    /// Gives a soldier 180 ms to appear, and then shows the unit in view.
    engine::Task<> SmartRecoverIfNoActiveSoldier();
    static void EnsureAtLeastOneSoldierActive();

private:
    engine::CancelSource _packLoadCts;
};
