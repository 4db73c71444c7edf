/*
 * Rates a device from its processor frequency and memory. Where the platform reports no positive
 * value, a guess takes its place, so the rating works on the same two numbers either way. The weak
 * or strong verdict then decides the recommended battle limit, and the info text gathers all of it
 * for display or logs.
 */
#include "game/state/project/framerate/DevicePerformanceAnalyzer.h"

#include "game/common/logging/Log.h"
#include "game/state/project/framerate/FPSLimiterDataContainer.h"
#include "platform/Build.h"
#include "platform/Device.h"

using namespace Novaru::ProjectLayer::FpsLimiter;
using engine::Format;
using Novaru::Core::Analysis::Log;
using platform::Device;

namespace {

constexpr int WEAK_DEVICE_FPS = 60, NO_LIMIT = -1;
constexpr int USUAL_DESKTOP_GIGABYTES = 8;

/// The typical processor frequency and memory of a phone, by its number of processors.
struct UsualPhone {
    float gigahertz;
    int gigabytes;
};

UsualPhone GuessPhone() {
    if (Device().processorCount < 3) return {1.2f, 2};
    if (Device().processorCount < 5) return {1.8f, 4};
    return {2.5f, 6};
}

}  // namespace

float DevicePerformanceAnalyzer::GetCPUFrequency() {
    const int megahertz = Device().processorFrequency;
    return megahertz > 0 ? float(megahertz) / 1000 : GuessPhone().gigahertz;
}

int DevicePerformanceAnalyzer::GetRAMSize() {
    // Whole division rounds down: 5800 MB count as 5 GB, which is below a threshold of 6.
    if (Device().memoryMB > 0) return Device().memoryMB / 1024;
    return Device().IsHandheld() ? GuessPhone().gigabytes : USUAL_DESKTOP_GIGABYTES;
}

// Both values must be below their thresholds. With 1.7 GHz and 6 GB, a device of 1.5 GHz and 8 GB
// is not weak, nor is one of exactly 1.7 GHz.
bool DevicePerformanceAnalyzer::IsWeakDevice() const {
    Log::Info(this, Format("[DevicePerformanceAnalyzer] CPU: {0} GHz, RAM: {1} GB", GetCPUFrequency(), GetRAMSize()));
    return GetCPUFrequency() < _fpsLimiterDataContainer.cpuFrequencyThreshold &&
           GetRAMSize() < _fpsLimiterDataContainer.ramThreshold;
}

int DevicePerformanceAnalyzer::GetRecommendedBattleFPS() const {
    if (IsWeakDevice()) {
        Log::Info(this, "[DevicePerformanceAnalyzer] Weak device detected - limiting to 60 FPS");
        return WEAK_DEVICE_FPS;
    }
    Log::Info(this, "[DevicePerformanceAnalyzer] Strong device detected - no FPS limit");
    return NO_LIMIT;
}

std::string DevicePerformanceAnalyzer::GetDeviceInfo() const {
    const platform::DeviceFacts& device = Device();
    return "Device Info:\n" +
           Format("CPU: {0} ({1} cores, {2:F1} GHz)\n", device.processorType, device.processorCount,
                  GetCPUFrequency()) +
           Format("RAM: {0} GB (System: {1} MB)\n", GetRAMSize(), device.memoryMB) +
           Format("GPU: {0} ({1} MB)\n", device.graphicsDeviceName, device.graphicsMemoryMB) +
           Format("Platform: {0}\n", engine::NameOf(platform::Build().target)) +
           Format("Is Weak Device: {0}\n", IsWeakDevice()) +
           Format("Recommended Battle FPS: {0}", GetRecommendedBattleFPS());
}
