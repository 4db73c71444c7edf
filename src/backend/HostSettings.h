#pragma once
#include <string>

#include "engine/data/Json.h"

namespace backend {

/// A client's settings in two parts.
struct SettingsParts {
    /// What anybody may set: the device, the build, flags, rules of the game at home ...
    engine::Json harmless;
    /// All else. It decides where requests, tokens and device ids go, and whom the client trusts on the way. Its keys
    /// are sorted, and empty objects left out, so that it does not depend on the order of the files it comes from.
    engine::Json way;
};
SettingsParts PartsOf(const engine::Json& settings);

/// What a host signs, so that clients know his settings from those that only name him.
std::string TextToSign(const engine::Json& settings);

/// Whose servers the settings lead to, as a client's setting "host", which `platform::Host` reads. Empty if they lead
/// to none.
engine::Json HostOf(const engine::Json& settings);

}  // namespace backend
