#pragma once
#include <expected>

#include "game/state/network/requests/NetworkError.h"
#include "game/state/network/requests/NetworkResponse.h"

namespace Novaru::Core::Network::ServerSystem {

/// The result of `INetworkProcessor::Ask`: the server's answer, or the reason why there is none.
using NetworkAnswer = std::expected<NetworkResponse, NetworkError>;

}  // namespace Novaru::Core::Network::ServerSystem
