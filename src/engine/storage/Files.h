#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using Path = std::filesystem::path;

/// Where this user's programs keep their data.
Path UserDataFolder();
/// All its bytes; none if it cannot be read.
std::optional<std::string> ReadFile(const Path& path);
/// Writes a file that only the user can read, and creates its folder. If the process is killed meanwhile, the old file
/// stays as it was. Throws if it fails.
void WriteFile(const Path& path, std::string_view bytes);

}  // namespace engine
