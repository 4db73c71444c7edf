/*
 * Sorts the client's operations into those answered on the spot, those that change the lobby and
 * those forwarded as a remote procedure call, whose response goes to the peer's queue. Lobby state
 * is reset on connect and on disconnect, so no session starts with the membership of the last one.
 */
#include "realtime/nakama/emulation/MasterServerEmulation.h"

#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime::Emulation::Master {

using namespace realtime;

void MasterServerEmulation::OnConnect() {
    _lobbyService.Reset();
    _peer.ReportConnect();
}

void MasterServerEmulation::OnDisconnect() {
    _lobbyService.Reset();
    _peer.ReportDisconnect();
}

bool MasterServerEmulation::OnSendOperation(const OperationRequest& request) {
    _peer.Trace("MasterServer OnSendOperation: {}", request);
    switch (request.code) {
        case operation::JOIN_RANDOM_ROOM:
        case operation::JOIN_ROOM:
        // Room operations first drop the lobby's flag and stream listener, then fall through to be
        // forwarded under their own code.
        case operation::CREATE_ROOM: _lobbyService.LeaveLobbyImplicitly(); [[fallthrough]];
        case operation::GET_GAME_LIST:
        case operation::FIND_FRIENDS: Forward(request); return true;
        case operation::LEAVE_LOBBY: _lobbyService.LeaveLobby(request); return true;
        case operation::JOIN_LOBBY: _lobbyService.JoinLobby(request); return true;
        case operation::AUTHENTICATE:
            engine::LogInfo("MasterServerEmulation: Faking successful auth response.");
            _peer.EnqueueResponse({operation::AUTHENTICATE});
            return true;
        default:
            if (_peer.Logs(DebugLevel::Warning))
                engine::LogWarning("MasterServerEmulation: Unhandled {}", ToString(request));
            return false;
    }
}

// The request is a copy, so its parameters can be moved into the call while the caller's stays
// intact.
void MasterServerEmulation::Forward(OperationRequest request) {
    _connectionManager.CallMasterRPCAsync(request.code, std::move(request.parameters),
                                          std::bind_front(&NakamaPeer::EnqueueResponse, &_peer));
}

}  // namespace Nakama::Realtime::Emulation::Master
