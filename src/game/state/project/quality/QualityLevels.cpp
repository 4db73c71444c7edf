/*
 * Rates a device by memory, processor frequency and, for the default level, software rendering.
 * The checks run from the weakest class upwards and the first match decides, so their order
 * matters.
 */
#include "game/state/project/quality/QualityLevels.h"

#include "platform/Device.h"

using platform::DeviceFacts;

namespace {

// One weak figure is enough: 8192 MB at 1500 MHz misses the 2048/1400 class but falls into
// 3072/1600, so its default is LOW.
bool HasAtMost(const DeviceFacts& device, int megabytes, int megahertz) {
    return device.memoryMB <= megabytes || device.processorFrequency <= megahertz;
}

bool DrawsInSoftware(const DeviceFacts& device) {
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe"},
                               [&](const char* name) { return device.graphicsDeviceName.contains(name); });
}

/// Two cores draw a battle 30 times a second at Medium, and nearly twice as often at Low.
constexpr int CORES_FOR_MEDIUM_IN_SOFTWARE = 4;

}  // namespace

int QualityLevels::Optimal(const DeviceFacts& device) {
    if (HasAtMost(device, 2048, 1400)) return LOWEST;
    if (HasAtMost(device, 3072, 1600)) return LOW;
    if (DrawsInSoftware(device) && device.processorCount < CORES_FOR_MEDIUM_IN_SOFTWARE) return LOW;
    if (HasAtMost(device, 4096, 1800) || DrawsInSoftware(device)) return MEDIUM;
    return IsFitForUltra(device) ? ULTRA : HIGH;
}

// The limit may lie above the default: 4096 MB at 2500 MHz starts at MEDIUM but may go up to HIGH.
int QualityLevels::HighestAllowed(const DeviceFacts& device) {
    if (HasAtMost(device, 3072, 1600)) return LOW;
    return HasAtMost(device, 4096, 1800) ? HIGH : ULTRA;
}

bool QualityLevels::IsFitForUltra(const DeviceFacts& device) { return !HasAtMost(device, 6144, 2000); }
