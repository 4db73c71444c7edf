#pragma once
#include "engine/Engine.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace platform {

/// The address that the setting "networks.KEY" names, or else this path at the networks' double.
/// Empty if there is neither.
std::string NetworkAddress(std::string_view key, std::string_view pathAtDouble);

/// A network's settings file, such as "VKSettings", with the settings' section of that name laid over it.
/// None if there is no such file.
std::optional<engine::Json> LoadNetworkSettings(const std::string& name);

/// Sends a request to a social network. After 30 s without an answer it ends as a time-out.
engine::Task<engine::HttpResponse> AskNetwork(engine::HttpRequest request);

}  // namespace platform
