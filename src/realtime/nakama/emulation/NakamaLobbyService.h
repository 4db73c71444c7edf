#pragma once
#include "realtime/nakama/emulation/INakamaEmulationLayer.h"

namespace Nakama::Realtime::Emulation::Master {

/// Joins and leaves the lobby, and meanwhile turns the socket's stream into the events of the room list.
class NakamaLobbyService {
public:
    NakamaLobbyService(NakamaPeer& peer, NakamaConnectionManager& connectionManager)
        : _peer(peer), _connectionManager(connectionManager) {}

    void JoinLobby(realtime::OperationRequest request);
    void LeaveLobby(realtime::OperationRequest request);
    /// Does not tell the server: the room operation that follows takes the player out of the lobby there.
    void LeaveLobbyImplicitly();
    void Reset();

private:
    void OnReceivedLobbyStreamState(std::string_view state);

    NakamaPeer& _peer;
    NakamaConnectionManager& _connectionManager;
    bool _isInLobby = false;
};

}  // namespace Nakama::Realtime::Emulation::Master
