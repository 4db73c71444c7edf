/*
 * Joins the Nakama match that stands for a room and carries the room's operations through it,
 * while authentication is answered on the spot. A join is asynchronous: its reply sets
 * `_currentMatch`, attaches the handler for match data and tunnels the original room request by
 * itself. Until then, properties and events only collect in the message processor's queue, which
 * Service flushes once a match is set. Leaving flushes that queue, leaves the match and then wipes
 * the shared state, in this order.
 */
#include "realtime/nakama/emulation/GameServerEmulation.h"

#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime::Emulation::Game {

using namespace realtime;
using engine::LogError;
using engine::LogInfo;

void GameServerEmulation::OnConnect() { _peer.ReportConnect(); }

void GameServerEmulation::OnDisconnect() {
    _peer.ReportDisconnect();
    LeaveMatch();
}

void GameServerEmulation::Cleanup() {
    _currentMatch.clear();
    _pendingJoin = 0;
    _messageProcessor.ClearQueue();
    _pingService.Reset();
    // Detaches the handler bound in OnMatchJoined, so that data still arriving from the old match
    // is not processed.
    if (NakamaSocket* socket = _connectionManager.Socket()) socket->onMatchData = nullptr;
}

void GameServerEmulation::Service() {
    NakamaSocket* socket = _connectionManager.Socket();
    if (socket && !_currentMatch.empty()) _messageProcessor.FlushQueueAsync(*socket);
    _pingService.Service();
}

bool GameServerEmulation::OnSendOperation(const OperationRequest& request) {
    switch (request.code) {
        case operation::JOIN_ROOM:
        case operation::CREATE_ROOM: JoinNakamaMatchAsync(request); return true;
        case operation::AUTHENTICATE:
            LogInfo("GameServerEmulation: Faking successful auth response on GameServer.");
            _peer.EnqueueResponse({operation::AUTHENTICATE});
            return true;
        case operation::SET_PROPERTIES:
        case operation::RAISE_EVENT: _messageProcessor.Enqueue(request); return true;
        case operation::LEAVE:
            LeaveMatch();
            _peer.EnqueueResponse({operation::LEAVE});
            return true;
        default:
            if (_peer.Logs(DebugLevel::Error)) LogError("GameServerEmulation: Unhandled {}", ToString(request));
            return false;
    }
}

void GameServerEmulation::JoinNakamaMatchAsync(OperationRequest request) {
    // Taking the id also clears it, so a later join without a new one falls back to ROOM_NAME
    // instead of re-entering the old match.
    std::string id = std::exchange(NextMatchId, "");
    if (id.empty()) id = ValueOr(request.parameters, parameter::ROOM_NAME, std::string());
    if (id.empty()) {
        LogError("GameServerEmulation: OpJoinGame received without a RoomName or MatchID in Data.");
        return HandleJoinError("Missing RoomName or MatchID parameter.");
    }
    NakamaSocket* socket = _connectionManager.Socket();
    if (!socket) return HandleJoinError("There is no connection.");

    LogInfo("GameServerEmulation: OpJoinGame received. Joining Nakama match '{}'...", id);
    // If join 1 is given up, Cleanup sets `_pendingJoin` to 0 and the next join makes it 2. The
    // late reply to join 1 then matches neither value and is dropped.
    _pendingJoin = ++_lastJoin;
    socket->JoinMatch(id, [this, join = _pendingJoin, request = std::move(request)](const Reply& reply) {
        if (join != _pendingJoin || (!reply && reply.error().isCancelled)) return;
        _pendingJoin = 0;
        if (reply) OnMatchJoined(*reply, request);
        else HandleJoinError(reply.error().message);
    });
}

void GameServerEmulation::OnMatchJoined(const std::string& matchId, const OperationRequest& request) {
    LogInfo("GameServerEmulation: Successfully joined Nakama match '{}'. Waiting for server events.", matchId);
    _currentMatch = matchId;
    NakamaSocket& socket = *_connectionManager.Socket();
    // The handler is in place before the request is tunneled, so the answer to that request cannot
    // arrive unheard.
    socket.onMatchData = std::bind_front(&MessageProcessor::Process, &_messageProcessor);
    _messageProcessor.TunnelSingleOperationAsync(socket, request);
}

void GameServerEmulation::HandleJoinError(const std::string& failure) {
    LogError("GameServerEmulation: Failed to join Nakama match: {}", failure);
    _peer.EnqueueResponse({operation::JOIN_ROOM, result::ROOM_NOT_FOUND, failure});
}

/// What is queued belongs to this match, so it leaves first.
void GameServerEmulation::LeaveMatch() {
    Service();
    NakamaSocket* socket = _connectionManager.Socket();
    // A join without a reply yet is left too, because it may still succeed on the server.
    if (socket && (!_currentMatch.empty() || _pendingJoin != 0)) socket->LeaveMatch();
    Cleanup();
}

}  // namespace Nakama::Realtime::Emulation::Game
