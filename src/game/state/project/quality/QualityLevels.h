#pragma once

namespace platform {
struct DeviceFacts;
}

/// The numbers of the engine's quality levels, and which of them a device can handle.
namespace QualityLevels {

constexpr int LOWEST = 0, LOW = 1, MEDIUM = 2, HIGH = 3, ULTRA = 4;

/// In the preferences: the level, and 1 once the player has chosen it.
constexpr auto GRAPHICS_LEVEL_KEY = "GraphicsLevel", USER_CHANGED_QUALITY_KEY = "UserChangedQuality";

/// The default quality level for a device whose player has never chosen one.
int Optimal(const platform::DeviceFacts& device);
int HighestAllowed(const platform::DeviceFacts& device);
bool IsFitForUltra(const platform::DeviceFacts& device);

}  // namespace QualityLevels
