#pragma once
#include "engine/data/Json.h"
#include "engine/storage/Files.h"

namespace engine {

/// Reads a file that somebody may have edited. Throws with its name, and with the line of a mistake.
Json ReadJsonFile(const Path& file);
/// The same for a settings file, which must hold an object.
Json ReadSettingsFile(const Path& file);

}  // namespace engine
