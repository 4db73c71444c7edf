#pragma once
#include "game/state/network/legacy/Manager.h"

namespace Novaru::Core::Network::Temp {

/// The older request layer for code that holds no service: `NetworkManager()->RateThisGame(onDone, onFailed)`.
class NetworkManager {
public:
    ::Http::Manager* operator->() const { return ::Http::Manager::Instance.operator->(); }
};

}  // namespace Novaru::Core::Network::Temp
