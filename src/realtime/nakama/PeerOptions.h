#pragma once
#include "engine/Engine.h"

namespace Nakama::Realtime {

/// How much the peer logs about its traffic. Info is a line for every operation, batch and ping.
NAMED_ENUM(DebugLevel, int, Off = 0, Error = 1, Warning = 2, Info = 3);

/// The device that a peer runs on, and how much it logs.
struct PeerOptions {
    std::string nativeDeviceId;
    bool isEditor = false;
    DebugLevel debugLevel = DebugLevel::Warning;
};

/// The id with which this device logs in. It is the login's only secret, so the log shows just its length.
std::string GetOrCreateDeviceId(const PeerOptions& options);

}  // namespace Nakama::Realtime
