#pragma once
#include <string>

namespace Novaru::ProjectLayer::FpsLimiter {

class FPSLimiterDataContainer;

/// Rates the device by its processor and memory, and estimates the values that it does not report.
class DevicePerformanceAnalyzer {
public:
    explicit DevicePerformanceAnalyzer(const FPSLimiterDataContainer& limits) : _fpsLimiterDataContainer(limits) {}

    /// The processor's frequency in GHz.
    static float GetCPUFrequency();
    /// The memory size in whole GB.
    static int GetRAMSize();
    bool IsWeakDevice() const;
    /// The frame rate limit recommended for battles; -1 means no limit.
    int GetRecommendedBattleFPS() const;
    std::string GetDeviceInfo() const;

private:
    const FPSLimiterDataContainer& _fpsLimiterDataContainer;
};

}  // namespace Novaru::ProjectLayer::FpsLimiter
