#pragma once
#include <expected>

#include "game/state/network/requests/NetworkError.h"
#include "game/state/network/requests/NetworkResponse.h"

namespace Novaru::Core::Network::ServerSystem {

/// What `INetworkProcessor::Ask` gives: the server's answer, or the reason why there is none.
using NetworkAnswer = std::expected<NetworkResponse, NetworkError>;

}  // namespace Novaru::Core::Network::ServerSystem
