#pragma once
#include "realtime/nakama/emulation/NakamaLobbyService.h"

namespace Nakama::Realtime::Emulation::Master {

/// The master server: it forwards the lobby's operations and the choice of a room to the room server's procedure.
class MasterServerEmulation final : public INakamaEmulationLayer {
public:
    MasterServerEmulation(NakamaPeer& peer, NakamaConnectionManager& connectionManager)
        : _peer(peer), _connectionManager(connectionManager), _lobbyService(peer, connectionManager) {}

    void OnConnect() override;
    void OnDisconnect() override;
    bool OnSendOperation(const realtime::OperationRequest& request) override;

private:
    void Forward(realtime::OperationRequest request);

    NakamaPeer& _peer;
    NakamaConnectionManager& _connectionManager;
    NakamaLobbyService _lobbyService;
};

}  // namespace Nakama::Realtime::Emulation::Master
