#pragma once
#include "engine/storage/Files.h"

namespace engine::Profiler {

/// For the rest of the run, writes a line for each frame: its number, and the microseconds that it took until it was
/// drawn. Only the first call counts. Throws if the file cannot be written.
void LogTo(const Path& file);

}  // namespace engine::Profiler
