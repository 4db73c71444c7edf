/*
 * Tracks named operations by their start time and tries to free those that run too long. Callers
 * report a start and an end; in between, a check repeated every second collects the overdue names,
 * counts a retry for each and runs the matching recovery from a table. An operation that uses up
 * its retries is dropped from tracking. Start times and retry counts are written and erased
 * together, and both are touched only while monitoring is on, apart from direct calls of
 * ShouldRetryOperation.
 */
#include "game/features/hangar/lobby/HangarCrashPrevention.h"

#include "game/common/scene/UnusedAssets.h"
#include "game/features/hangar/shops/ShopManager.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"

COMPONENT(HangarCrashPrevention, _maxLoadingTime, _maxRetryAttempts);

namespace {
constexpr double CHECK_SECONDS = 1;

double SecondsSince(double start) { return engine::Time().real - start; }

/// An operation, and the function that may free it when it is stuck.
struct Recovery {
    // The operation is the key that is compared; subject and work only fill the log, as in
    // "ShopManager loading stuck".
    std::string_view operation, subject, work;
    void (*run)();
};

void RecoverShopLoad() {
    VehicleShop::Selectors().clear();
    UnloadUnusedAssets();
}

void RecoverUnitShopFill() {
    if (HangarVehiclesHolder::Instance) HangarVehiclesHolder::Instance->StopAllLoading();
}

// An operation without a row here is still tracked and its retries counted, but Recover does
// nothing for it except log a warning.
constexpr Recovery RECOVERIES[] = {
    {HangarCrashPrevention::SHOP_LOAD, "ShopManager", "loading", RecoverShopLoad},
    {HangarCrashPrevention::UNIT_SHOP_FILL, "VehicleShop", "fill panel", RecoverUnitShopFill},
    {HangarCrashPrevention::UNIT_INIT, "HangarVehicle", "initialization", UnloadUnusedAssets},
};

void Recover(const std::string& operationName) {
    const Recovery* recovery = std::ranges::find(RECOVERIES, operationName, &Recovery::operation);
    if (recovery == std::end(RECOVERIES))
        return engine::LogWarning("[HangarCrashPrevention] Unknown stuck operation: {}", operationName);

    engine::LogWarning("[HangarCrashPrevention] {} {} stuck, attempting recovery...", recovery->subject,
                       recovery->work);
    try {
        // Caught here rather than in CheckOperations, where an exception would end the loop and
        // leave the other stuck operations unhandled until the next check.
        recovery->run();
    } catch (const std::exception& failure) {
        engine::LogError("[HangarCrashPrevention] Error in {} recovery: {}", recovery->subject, failure.what());
    }
}
}  // namespace

bool HangarCrashPrevention::AreCriticalComponentsReady(const ProfileInfo* profile) {
    const std::pair<std::string_view, bool> components[] = {
        {"HangarVehiclesHolder", bool(HangarVehiclesHolder::Instance)},
        {"ShopManager", bool(ShopManager::Instance)},
        {"VehiclePool", bool(VehiclePool::Instance)},
        {"ProfileInfo", profile != nullptr}};
    // The loop goes on after a missing component, so that one call logs them all.
    bool areReady = true;
    for (const auto& [name, isThere] : components) {
        if (isThere) continue;
        engine::LogWarning("[HangarCrashPrevention] {}.Instance is null", name);
        areReady = false;
    }
    return areReady;
}

void HangarCrashPrevention::OnWake() {
    // Only one instance may exist; a later one destroys its own object before it takes over
    // Instance.
    if (Instance) return Owner().DestroyNow();
    Instance = this;
    Owner().SetParent(engine::Scenes::Current().Survivors());
}

void HangarCrashPrevention::StartMonitoring() {
    // The flag makes a second call harmless, as it would otherwise register the repeated check
    // twice.
    if (std::exchange(_isMonitoring, true)) return;
    engine::CallRepeatedly(engine::On<&HangarCrashPrevention::CheckOperations>(this), CHECK_SECONDS, CHECK_SECONDS);
    engine::LogInfo("[HangarCrashPrevention] Monitoring started");
}

void HangarCrashPrevention::StopMonitoring() {
    if (!std::exchange(_isMonitoring, false)) return;
    engine::StopCalling(engine::On<&HangarCrashPrevention::CheckOperations>(this));
    engine::LogInfo("[HangarCrashPrevention] Monitoring stopped");
}

void HangarCrashPrevention::StartOperation(const std::string& operationName) {
    if (!_isMonitoring) return;
    _operationStartTimes[operationName] = engine::Time().real;
    // Creates the count along with the start time. GetOperationsStatus relies on this, since it
    // reads the count with at(), which throws for a missing name.
    _retryCounts[operationName] = 0;
    engine::LogInfo("[HangarCrashPrevention] Operation started: {}", operationName);
}

void HangarCrashPrevention::EndOperation(const std::string& operationName) {
    const double* start = _operationStartTimes.Find(operationName);
    if (!_isMonitoring || !start) return;
    // The duration is logged before the erase, because start points into the map.
    engine::LogInfo("[HangarCrashPrevention] Operation completed: {0} (Duration: {1:.2f}s)", operationName,
                    SecondsSince(*start));
    _operationStartTimes.erase(operationName);
    _retryCounts.erase(operationName);
}

bool HangarCrashPrevention::IsOperationStuck(const std::string& operationName) const {
    const double* start = _operationStartTimes.Find(operationName);
    // An untracked operation is not stuck, nor is one at exactly the limit.
    return start && SecondsSince(*start) > _maxLoadingTime;
}

bool HangarCrashPrevention::ShouldRetryOperation(const std::string& operationName) {
    // Counts first and compares afterwards: with a limit of 3, the first three calls return true
    // and the fourth returns false.
    return ++_retryCounts[operationName] <= _maxRetryAttempts;
}

std::string HangarCrashPrevention::GetOperationsStatus() const {
    std::string status = "[HangarCrashPrevention] Operations Status:\n";
    for (const auto& [name, start] : _operationStartTimes)
        status += fmt::format("  {0}: {1:.2f}s (Retries: {2})\n", name, SecondsSince(start), _retryCounts.at(name));
    return status;
}

void HangarCrashPrevention::CheckOperations() {
    // The names are copied first because handling one may erase it from the map, which must not
    // happen during the loop over that map.
    std::vector<std::string> stuck;
    for (const auto& [name, start] : _operationStartTimes)
        if (IsOperationStuck(name)) stuck.push_back(name);
    try {
        for (const std::string& name : stuck) HandleStuckOperation(name);
    } catch (const std::exception& failure) {
        engine::LogError("[HangarCrashPrevention] Error in monitoring: {}", failure.what());
    }
}

void HangarCrashPrevention::HandleStuckOperation(const std::string& operationName) {
    engine::LogWarning("[HangarCrashPrevention] Operation stuck: {}", operationName);
    // Recovery does not reset the start time, so the next check finds the operation stuck again.
    // With the defaults, retries come at about 31, 32 and 33 seconds, and at about 34 the
    // operation is given up.
    if (!ShouldRetryOperation(operationName)) {
        engine::LogError("[HangarCrashPrevention] Operation failed after {0} attempts: {1}", _maxRetryAttempts,
                         operationName);
        return EndOperation(operationName);
    }
    engine::LogWarning("[HangarCrashPrevention] Retrying operation: {0} (Attempt {1})", operationName,
                       _retryCounts.at(operationName));
    // Recovery frees what may block the operation; it does not start the operation again.
    Recover(operationName);
}
