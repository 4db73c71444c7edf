#pragma once
#include <cstdint>

#include "engine/storage/Files.h"

namespace platform {

/// Where the game keeps files that it can get again, such as downloaded pictures.
engine::Path TemporaryFolder();
/// Deletes the oldest files until the rest fit. A file that cannot be deleted stays.
void TrimTemporaryFolder(std::uintmax_t mostBytes = 20 << 20);

}  // namespace platform
