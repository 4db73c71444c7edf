#pragma once
#include "engine/Engine.h"

class ProfileInfo;

/// Watches the hangar's long operations. One that takes too long is helped a few times and then given up, but never
/// stopped. The first watchdog survives scene changes.
class HangarCrashPrevention : public engine::Component {
public:
    static constexpr const char* SHOP_LOAD = "ShopManager_Load";
    static constexpr const char* UNIT_SHOP_FILL = "VehicleShop_FillPanel";
    static constexpr const char* UNIT_INIT = "HangarVehicle_Init";

    static inline engine::Ref<HangarCrashPrevention> Instance;

    /// Logs each one that is missing.
    static bool AreCriticalComponentsReady(const ProfileInfo* profile);

    bool IsMonitoring() const { return _isMonitoring; }
    void StartMonitoring();
    void StopMonitoring();

    /// Both only while it is monitoring. A name that is running starts over.
    void StartOperation(const std::string& operationName);
    void EndOperation(const std::string& operationName);

    bool IsOperationStuck(const std::string& operationName) const;
    /// Counts one more attempt.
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
    engine::OrderedMap<std::string, engine::Date> _operationStartTimes;
    std::map<std::string, int> _retryCounts;
    bool _isMonitoring = false;
};
