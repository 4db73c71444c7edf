/*
 * Takes the client from the master server through the lobby into the squad's room, and repeats
 * that path after a lost connection. Failed joins and creations are counted and retried until the
 * counters run out, and OnJoinedRoom resets everything. TryReconnect just asks for a connection at
 * intervals; the handlers do the rest of the way.
 */
#include "game/features/squads/room/SquadRoomState.h"

#include "game/common/logging/Log.h"
#include "realtime/wire/Codes.h"

using Novaru::Core::Analysis::Log;

namespace PhotonSquad {

namespace {
constexpr int FURTHER_TRIES = 4;
}

void SquadRoomState::TakeApart() {
    // The local realtime player can outlive this state, so the key is removed here rather than
    // left for the next one.
    if (_localPlayer) _localPlayer->EditCustomProperties().erase(RECONNECT_KEY);
}

// ---- the way in

void SquadRoomState::JoinSquadRoom(bool isCreationForced) {
    realtime::RoomOptions options;
    options.isVisible = false;
    options.publishUserId = true;
    // Plain creation is used on the OpenSource backend alone; elsewhere a forced call still joins
    // or creates.
    if (isCreationForced && _client.NetworkBackend() == realtime::Backend::OpenSource)
        _client.CreateRoom(_squadController.SquadRoomName(), options);
    else _client.JoinOrCreateRoom(_squadController.SquadRoomName(), options);
}

void SquadRoomState::OnJoinedRoom() {
    _reconnection.Cancel();
    // The cancelled flow does not reach its own reset of this flag.
    _reconnectingProgress = false;
    _joinRoomFailedCounter = _createRoomFailedCounter = 0;
}

void SquadRoomState::OnJoinRoomFailed(int returnCode, const std::string& message) {
    // The counter is compared before it grows, so failures one to four retry and the fifth goes
    // on.
    if (_joinRoomFailedCounter++ < FURTHER_TRIES) return JoinSquadRoom(false);
    const std::string line =
        fmt::format("Не смог зайти в комнату {{ returnCode: {0}, message: {1} }}", returnCode, message);
    if (returnCode == realtime::result::ROOM_NOT_FOUND && _client.NetworkBackend() == realtime::Backend::OpenSource) {
        Log::Warning(this, line);
        // The join counter is not reset, so another failed join comes straight back to the checks
        // above.
        return JoinSquadRoom(true);
    }
    Log::Error(line);
    _squadController.Error();
}

void SquadRoomState::OnCreateRoomFailed(int returnCode, const std::string& message) {
    if (_createRoomFailedCounter++ < FURTHER_TRIES) return JoinSquadRoom(true);
    Log::Error(fmt::format("Не смог создать комнату {{ returnCode: {0}, message: {1} }}", returnCode, message));
    _squadController.Error();
}

// ---- the way back

void SquadRoomState::OnDisconnected(realtime::DisconnectCause cause) {
    // Attempts that fail may disconnect again, and must not start a second loop.
    if (_reconnectingProgress || !_squadController.InSquad()) return;
    if (cause == realtime::DisconnectCause::ByClient) Connect();  // an earlier state has asked for it
    else TryReconnect(_reconnection.Token());
}

/// The attempts end when the client has joined the room. A connection that is lost again before does not reset their
/// number.
engine::Flow SquadRoomState::TryReconnect(engine::CancelToken) {
    _reconnectingProgress = true;
    _client.LocalPlayer().SetCustomProperties({{RECONNECT_KEY, true}});
    // Ten attempts with 3 seconds after each give about 30 seconds to get back into the room.
    for (int attempt = 1; attempt <= PhotonSquadController::RECONNECT_COUNT; ++attempt) {
        Log::Error(fmt::format("Photon connection lost. Try reconnect {0}", attempt));
        Connect();
        co_await engine::Seconds(PhotonSquadController::RECONNECT_SECONDS_INTERVAL);
    }
    _reconnectingProgress = false;
    _squadController.MyPlayer()->SetIsReady(false);
    // In a battle the squad is kept until the battle ends, as the controller postpones the leave.
    _squadController.LeaveSquadWithReason(LeaveReasons::EthernetFailed);
}

}  // namespace PhotonSquad
