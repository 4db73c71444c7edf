#pragma once

#include <string_view>

/// The packages that the player has installed in the stand-in app store. They are names in a file of the data folder.
namespace platform::InstalledApps {
bool Contains(std::string_view packageName);
void Add(std::string_view packageName);
}  // namespace platform::InstalledApps
