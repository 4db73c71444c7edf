#pragma once
#include <span>
#include <vector>

#include "engine/storage/Files.h"

namespace engine {

/// Of these files and folders, those in which another user has written, such as root after a start with sudo. To go on
/// without them would begin anew, and what root writes there the owner could not read later.
std::vector<Path> FindForeignFiles(const Path& folder, std::span<const std::string_view> names);
/// A line that says whose they are, and how they can be had.
std::string ExplainForeignFiles(const std::vector<Path>& files);

}  // namespace engine
