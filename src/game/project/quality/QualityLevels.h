#pragma once

namespace platform {
struct DeviceFacts;
}

/// The numbers of the engine's quality levels, and which of them a device can bear.
namespace QualityLevels {

constexpr int LOWEST = 0, LOW = 1, MEDIUM = 2, HIGH = 3, ULTRA = 4;

/// What a player who has never chosen gets.
int Optimal(const platform::DeviceFacts& device);
int HighestAllowed(const platform::DeviceFacts& device);
bool IsFitForUltra(const platform::DeviceFacts& device);

}  // namespace QualityLevels
