#pragma once
#include <string>

#include "engine/data/Json.h"

namespace backend {

class World;

/// Throws for a name that the model does not have: "the settings' "server.rooms" has no "player"".
void RequireNamesOf(const engine::Json& model, const engine::Json& settings, const std::string& name);

/// Throws unless each value has the kind of the one that it is laid over, and names the first that has not:
/// "server.options.GameData.maxPlayers needs a number". What the model does not have may be anything.
void RequireKindsOf(const engine::Json& model, const engine::Json& settings, const std::string& name);

/// Throws for two items of the options with one key where clients need each once: they would read no further, and so
/// know no maps.
void RequireDistinct(const engine::Json& options);

/// Throws if a new player would find no soldier of his own, or no map that is open to him.
void RequirePlayable(World& world);

}  // namespace backend
