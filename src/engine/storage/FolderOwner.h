#pragma once
#include "engine/storage/Files.h"

namespace engine {

/// The first file below the folder that another user has written, such as root after a start with sudo. To go on
/// without it would begin anew, and what root writes there the owner could not read later.
std::optional<Path> FindForeignFile(const Path& folder);
/// A line that says whose it is, and how it can be given back.
std::string ExplainForeignFile(const Path& file, const Path& folder);

}  // namespace engine
