/*
 * Keeps the client's lobby membership and ties the socket's stream listener to it. Joining sets
 * the flag and the listener before the server is asked, and a refusal takes both back. While the
 * listener is attached, each stream state is decoded and queued at the peer as an event.
 */
#include "realtime/nakama/emulation/NakamaLobbyService.h"

#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime::Emulation::Master {

using namespace realtime;

void NakamaLobbyService::JoinLobby(OperationRequest request) {
    // The flag is set before the server answers, so a second join is answered as a success without
    // another call, even while the first is still open.
    if (std::exchange(_isInLobby, true)) {
        engine::LogWarning("NakamaLobbyService: Already in a lobby.");
        return _peer.EnqueueResponse({request.code});
    }
    engine::LogInfo("NakamaLobbyService: Joining lobby. Registering stream listeners.");
    // Listening starts before the call, so that a state sent ahead of its response is not missed.
    if (NakamaSocket* socket = _connectionManager.Socket())
        socket->onStreamState = std::bind_front(&NakamaLobbyService::OnReceivedLobbyStreamState, this);
    _connectionManager.CallMasterRPCAsync(request.code, std::move(request.parameters),
                                          [this](OperationResponse response) {
                                              if (response.returnCode != result::OK) Reset();
                                              _peer.EnqueueResponse(std::move(response));
                                          });
}

void NakamaLobbyService::LeaveLobby(OperationRequest request) {
    if (!_isInLobby) return;
    engine::LogInfo("NakamaLobbyService: Leaving Lobby.");
    // The listener goes before the call, so room list events stop at once, whatever the server
    // answers.
    Reset();
    _connectionManager.CallMasterRPCAsync(request.code, std::move(request.parameters),
                                          std::bind_front(&NakamaPeer::EnqueueResponse, &_peer));
}

void NakamaLobbyService::LeaveLobbyImplicitly() {
    if (_isInLobby) engine::LogInfo("NakamaLobbyService: Leaving lobby implicitly to join/create a room.");
    Reset();
}

void NakamaLobbyService::Reset() {
    _isInLobby = false;
    if (NakamaSocket* socket = _connectionManager.Socket()) socket->onStreamState = nullptr;
}

void NakamaLobbyService::OnReceivedLobbyStreamState(std::string_view state) {
    // The stream carries one serialized message as Base64 text, and a message of a different kind
    // is logged and dropped.
    Message message = DeserializeMessage(FromBase64(state));
    auto* event = std::get_if<EventData>(&message);
    if (!event) return engine::LogError("NakamaLobbyService: Failed to deserialize EventData from stream state.");
    _peer.Trace("NakamaLobbyService: Received lobby stream state: {}", *event);
    _peer.EnqueueEvent(std::move(*event));
}

}  // namespace Nakama::Realtime::Emulation::Master
