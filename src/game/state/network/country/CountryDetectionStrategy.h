#pragma once
#include <span>

#include "engine/Engine.h"
#include "platform/Build.h"

namespace Novaru::Core::Network {

namespace CountryCodeHelper {
/// Whether the code is exactly two letters.
bool IsValidCountryCode(std::string_view code);
}  // namespace CountryCodeHelper

/// One source of the player's country on the device.
struct CountryDetectionStrategy {
    /// The strategies of all platforms, in order of priority.
    static std::span<const CountryDetectionStrategy> All();

    /// The code in capitals. None on another platform, and after a failure, which is logged.
    std::optional<std::string> TryDetect() const;

    std::string_view Name;
    int Priority;                            ///< the lowest is tried first
    std::optional<platform::Target> Target;  ///< none: every platform
    std::string (*Source)();
    bool IsChecked;  ///< whether to reject a code that is not two letters
    std::string_view FailureText;
    std::string_view InvalidCodeText = {};
};

}  // namespace Novaru::Core::Network
