#pragma once
#include "realtime/wire/Messages.h"

namespace Nakama::Realtime {
class NakamaConnectionManager;
class NakamaPeer;
}  // namespace Nakama::Realtime

namespace Nakama::Realtime::Emulation {

/// One of the three servers that the peer emulates.
class INakamaEmulationLayer {
public:
    virtual void OnConnect() = 0;
    virtual void OnDisconnect() = 0;
    /// Returns whether the operation was accepted.
    virtual bool OnSendOperation(const realtime::OperationRequest& request) = 0;
    /// Called on every send tick.
    virtual void Service() {}

protected:
    ~INakamaEmulationLayer() = default;
};

}  // namespace Nakama::Realtime::Emulation
