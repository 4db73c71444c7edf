#pragma once
#include "realtime/nakama/emulation/INakamaEmulationLayer.h"

namespace Nakama::Realtime::Emulation::Name {

/// The name server, answered inside the client: it lists the configured regions and accepts every login.
class NameServerEmulation final : public INakamaEmulationLayer {
public:
    explicit NameServerEmulation(NakamaPeer& peer) : _peer(peer) {}

    void OnConnect() override;
    void OnDisconnect() override;
    bool OnSendOperation(const realtime::OperationRequest& request) override;

private:
    void OpAuthenticate(const realtime::Parameters& parameters);
    void OpGetRegions();

    NakamaPeer& _peer;
};

}  // namespace Nakama::Realtime::Emulation::Name
