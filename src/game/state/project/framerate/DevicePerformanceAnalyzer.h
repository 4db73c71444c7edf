#pragma once
#include <string>

namespace Novaru::ProjectLayer::FpsLimiter {

class FPSLimiterDataContainer;

/// Judges the device by its processor and memory, and guesses what it does not report.
class DevicePerformanceAnalyzer {
public:
    explicit DevicePerformanceAnalyzer(const FPSLimiterDataContainer& limits) : _fpsLimiterDataContainer(limits) {}

    /// In GHz.
    static float GetCPUFrequency();
    /// In whole GB.
    static int GetRAMSize();
    bool IsWeakDevice() const;
    /// -1 is no limit.
    int GetRecommendedBattleFPS() const;
    std::string GetDeviceInfo() const;

private:
    const FPSLimiterDataContainer& _fpsLimiterDataContainer;
};

}  // namespace Novaru::ProjectLayer::FpsLimiter
