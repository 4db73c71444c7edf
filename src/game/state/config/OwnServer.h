#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Single.h"

/// The game's own server, if it has started one.
namespace OwnServer {

/// Goes by this machine's date, which the network may set while the game runs.
inline engine::PerRun<std::function<std::int64_t()>> UnixTime;

}  // namespace OwnServer
