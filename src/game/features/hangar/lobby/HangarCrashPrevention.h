#pragma once
#include "engine/Engine.h"

class ProfileInfo;

/// A watchdog for the hangar's long operations. When one times out, it tries to recover a few times and then stops
/// tracking it; it never cancels it. The first instance survives scene changes.
class HangarCrashPrevention : public engine::Component {
public:
    static constexpr const char* SHOP_LOAD = "ShopManager_Load";
    static constexpr const char* UNIT_SHOP_FILL = "VehicleShop_FillPanel";
    static constexpr const char* UNIT_INIT = "HangarVehicle_Init";

    static inline engine::Ref<HangarCrashPrevention> Instance;

    /// Whether the components that the hangar needs exist; logs each missing one.
    static bool AreCriticalComponentsReady(const ProfileInfo* profile);

    bool IsMonitoring() const { return _isMonitoring; }
    void StartMonitoring();
    void StopMonitoring();

    /// These start and end the tracking of an operation, only while monitoring is on. Starting a running one restarts
    /// it.
    void StartOperation(const std::string& operationName);
    void EndOperation(const std::string& operationName);

    bool IsOperationStuck(const std::string& operationName) const;
    /// Counts a retry of the operation, and returns whether it is within the limit.
    bool ShouldRetryOperation(const std::string& operationName);
    std::string GetOperationsStatus() const;

protected:
    void OnWake() override;
    void OnStart() override { StartMonitoring(); }
    void OnDestroyed() override { StopMonitoring(); }

private:
    void CheckOperations();
    void HandleStuckOperation(const std::string& operationName);

    float _maxLoadingTime = 30;
    int _maxRetryAttempts = 3;
    engine::OrderedMap<std::string, double> _operationStartTimes;
    std::map<std::string, int> _retryCounts;
    bool _isMonitoring = false;
};
