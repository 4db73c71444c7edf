/*
 * Takes the client from the lobby at the master server into a room at a game server, and carries
 * the events sent there. A room is asked for in two steps: AskForRoom sends the request to the
 * master, whose answer gives OnRoomChosen the room's name and the game server's address, and
 * EnterRoom then asks that server, whose answer lets OnRoomEntered build the room.
 * `_entryOperation` keeps the first request through both steps, so that a refusal reaches the
 * matching event. `_state` decides what may be sent and which late answers still count.
 */
#include "realtime/Client.h"

// The client's lobby, and its way into and out of a room.
namespace realtime {

using enum ClientState;

namespace {

Parameters RequestFor(const std::string& name, const std::vector<std::string>& expectedUsers) {
    return {{parameter::ROOM_NAME, name}, {parameter::EXPECTED_USERS, ToArray(expectedUsers)}};
}

/// False if the options name a reserved property.
bool AddOptions(Parameters& request, const RoomOptions& options) {
    Table properties = options.customRoomProperties;
    // Checked while the table holds only the game's own entries. The reserved ones join the same
    // table below, so a custom key can't stand in for the player limit or the open flag.
    if (std::ranges::any_of(properties, IsReserved, &Table::Entry::first)) return false;
    properties.Set(property::MAX_PLAYERS, options.maxPlayers);
    properties.Set(property::IS_OPEN, options.isOpen);
    properties.Set(property::IS_VISIBLE, options.isVisible);
    request.Set(parameter::PROPERTIES, std::move(properties));
    request.Set(parameter::LISTED_PROPERTIES, ToArray(options.customRoomPropertiesForLobby));
    request.Set(parameter::EMPTY_ROOM_TTL, options.emptyRoomTtl);
    request.Set(parameter::PUBLISH_USER_ID, options.publishUserId);
    return true;
}

// A missing entry counts as closed, with 0 players and a limit of 0. Reserved keys stay out of the
// custom properties.
RoomInfo ReadRoomInfo(const std::string& name, const Table& entry) {
    RoomInfo info{.name = name,
                  .isOpen = ValueOr(entry, property::IS_OPEN, false),
                  .playerCount = ValueOr(entry, property::PLAYER_COUNT, 0),
                  .maxPlayers = ValueOr(entry, property::MAX_PLAYERS, 0),
                  .removedFromList = ValueOr(entry, property::IS_REMOVED, false)};
    for (auto& [key, value] : ReadableEntries(entry))
        if (!IsReserved(key)) info.customProperties.Set(key, std::move(value));
    return info;
}

}  // namespace

// JoiningLobby counts too, so a room can be asked for before the lobby has answered. Joining
// doesn't, which blocks a second request while the first is pending.
bool Client::IsAtMaster() const {
    return _state == ConnectedToMasterServer || _state == JoiningLobby || _state == JoinedLobby;
}

bool Client::JoinLobby() {
    if (!IsAtMaster() || !_peer->SendOperation(operation::JOIN_LOBBY, {})) return false;
    _state = JoiningLobby;
    return true;
}

bool Client::LeaveLobby() { return InLobby() && _peer->SendOperation(operation::LEAVE_LOBBY, {}); }

void Client::OnLobbyAnswer(const OperationResponse& response) {
    const bool isJoin = response.code == operation::JOIN_LOBBY;
    // Drops an answer that the state has overtaken: if a room was asked for during JoiningLobby,
    // the state is Joining by now, and the lobby's answer must not set it back.
    if (_state != (isJoin ? JoiningLobby : JoinedLobby)) return;
    if (isJoin && response.returnCode == result::OK) {
        _state = JoinedLobby;
        return onJoinedLobby.Raise();
    }
    _state = ConnectedToMasterServer;
    if (isJoin) engine::LogWarning("The lobby could not be joined: {}", response.debugMessage);
    else onLeftLobby.Raise();
}

void Client::OnRoomList(const EventData& event) {
    const auto* entries = Find<Table>(event.parameters, parameter::ROOMS);
    // A list that arrives after the client has left the lobby or asked for a room is dropped.
    if (!entries || !InLobby()) return;
    std::vector<RoomInfo> rooms;
    for (const auto& [key, value] : *entries) {
        const auto* name = std::get_if<std::string>(&key);
        // An entry without a string key or a table value is skipped, and the others are still
        // reported.
        if (const auto* entry = value.As<Table>(); name && entry) rooms.push_back(ReadRoomInfo(*name, *entry));
    }
    onRoomListUpdate.Raise(rooms);
}

bool Client::CreateRoom(const std::string& name, const RoomOptions& options,
                        const std::vector<std::string>& expectedUsers) {
    Parameters request = RequestFor(name, expectedUsers);
    return AddOptions(request, options) && AskForRoom(operation::CREATE_ROOM, std::move(request));
}

bool Client::JoinRoom(const std::string& name, const std::vector<std::string>& expectedUsers) {
    return !name.empty() && AskForRoom(operation::JOIN_ROOM, RequestFor(name, expectedUsers));
}

bool Client::JoinOrCreateRoom(const std::string& name, const RoomOptions& options,
                              const std::vector<std::string>& expectedUsers) {
    Parameters request = RequestFor(name, expectedUsers);
    request.Set(parameter::JOIN_MODE, std::to_underlying(JoinMode::JoinOrCreate));
    // The options are checked before the request is moved into AskForRoom; `&&` guarantees that
    // order, and a reserved property means that nothing is sent.
    return !name.empty() && AddOptions(request, options) && AskForRoom(operation::JOIN_ROOM, std::move(request));
}

bool Client::JoinRandomRoom(const Table& expectedProperties) {
    return AskForRoom(operation::JOIN_RANDOM_ROOM, {{parameter::PROPERTIES, expectedProperties}});
}

bool Client::AskForRoom(std::uint8_t code, Parameters request) {
    if (!IsAtMaster()) return false;
    // The master gets just the user id; the full properties follow in EnterRoom.
    request.Set(parameter::PLAYER_PROPERTIES, Table{{property::USER_ID, _localPlayer->UserId()}});
    if (!_peer->SendOperation(code, WithSessionToken(std::move(request)))) return false;
    // Set only after the peer has taken the operation, so that a false result leaves the client at
    // the master, free to try again.
    _entryOperation = code;
    _state = Joining;
    return true;
}

Parameters Client::WithSessionToken(Parameters request) const {
    // The function is called for each request, so the master and the game server each get the
    // token that is current at that moment.
    if (sessionToken && !OfflineMode()) request.Set(parameter::SESSION_TOKEN, sessionToken());
    return request;
}

void Client::OnRoomChosen(const OperationResponse& response) {
    if (response.returnCode != result::OK) {
        // Set before the refusal is raised, so that a handler can ask for another room at once,
        // such as creating one after a failed random join. A client that was in the lobby no
        // longer counts as being there.
        _state = ConnectedToMasterServer;
        return ReportRefusal(response);
    }
    _chosenRoomName = ValueOr(response.parameters, parameter::ROOM_NAME, std::string());
    _gameServerAddress = ValueOr(response.parameters, parameter::ADDRESS, std::string());
    MoveOn(DisconnectingFromMasterServer);
}

void Client::EnterRoom() {
    _state = Joining;
    // After a random join, the room is known by name, so JOIN_ROOM is sent here. `_entryOperation`
    // keeps its value, and a refusal still goes to onJoinRandomFailed.
    const auto code = _entryOperation == operation::CREATE_ROOM ? operation::CREATE_ROOM : operation::JOIN_ROOM;
    const Parameters request{{parameter::ROOM_NAME, _chosenRoomName},
                             {parameter::PLAYER_PROPERTIES, _localPlayer->PropertiesForEntry()}};
    if (!_peer->SendOperation(code, WithSessionToken(request))) EndConnection(DisconnectCause::ConnectionLost);
}

void Client::OnRoomEntered(const OperationResponse& response) {
    const int actor = ValueOr(response.parameters, parameter::ACTOR, 0);
    // A valid actor number lies between 1 and ACTOR_LIMIT - 1; anything else counts as a failed
    // entry. The response is kept because the client must first return to the master.
    if (response.returnCode != result::OK || actor <= 0 || actor >= ACTOR_LIMIT) {
        _refusalAtGameServer = response;
        return MoveOn(DisconnectingFromGameServer);
    }

    _localPlayer->_actorNumber = actor;
    _room = engine::MakeOwned<Room>(*this, response.parameters);
    _state = Joined;
    // The rejoin, if there was one, is complete. With the goal left at LastRoom, a later refusal
    // would end the connection in ReportRefusal.
    _goal = Goal::Master;
    _lastRoomName = _room->Name();
    FollowServer();
    // Needs the actor number, the room and the Joined state from above: outside a room, Write
    // would only record the changes again.
    _localPlayer->SendChangesSinceEntry();
    if (ValueOr(response.parameters, parameter::IS_CREATOR, false)) onCreatedRoom.Raise();
    // A handler of onCreatedRoom may already have left the room; the state is then Leaving, and
    // the join is not reported.
    if (InRoom()) onJoinedRoom.Raise();
}

void Client::ReportRefusal(const OperationResponse& response) {
    if (_goal == Goal::LastRoom) EndConnection(DisconnectCause::Refused);
    Refusal& refusal = _entryOperation == operation::CREATE_ROOM ? onCreateRoomFailed
                       : _entryOperation == operation::JOIN_ROOM ? onJoinRoomFailed
                                                                 : onJoinRandomFailed;
    refusal.Raise(response.returnCode, response.debugMessage);
}

bool Client::LeaveRoom() {
    if (!InRoom()) return false;
    SendAllOutgoingCommands();
    if (!_peer->SendOperation(operation::LEAVE, {})) return false;
    _state = Leaving;
    // A room left on purpose is not one to rejoin. `_room` itself stays until CloseRoom.
    _lastRoomName.clear();
    return true;
}

bool Client::CloseRoom() {
    if (!_room) return false;
    _room = nullptr;
    _localPlayer->_actorNumber = Player::NO_ACTOR;
    return true;
}

engine::Ref<Room> Client::CurrentRoom() const { return _room.AsRef(); }

engine::Ref<Player> Client::MasterClient() const { return _room ? _room->GetPlayer(_room->MasterClientId()) : nullptr; }

bool Client::RaiseEvent(std::uint8_t code, Value content, const RaiseEventOptions& options) {
    if (code < event::FIRST_RESERVED) return SendEvent(code, std::move(content), options, false);
    engine::LogError("The event code {} is reserved.", code);
    return false;
}

bool Client::RaiseObjectEvent(std::uint8_t code, Value content, const RaiseEventOptions& options, bool isBuffered) {
    return code >= event::CREATE_OBJECT && code <= event::STREAMS &&
           SendEvent(code, std::move(content), options, isBuffered);
}

bool Client::RaiseStreams(Array& content) {
    if (!InRoom()) return false;
    Value& data = _streamRequest.parameters.Set(parameter::DATA, std::move(content));
    const bool isSent = _peer->Send(_streamRequest);
    // Hands the array back whether or not the sending succeeded, so the caller can fill the same
    // memory again.
    content = std::move(std::get<Array>(data));
    return isSent;
}

bool Client::CloseConnection(const Player& player) {
    return IsMasterClient() && !player.IsLocal() && SendEvent(event::CLOSE_CONNECTION, player.ActorNumber(), {}, false);
}

bool Client::SendEvent(std::uint8_t code, Value content, const RaiseEventOptions& options, bool isBuffered) {
    if (!InRoom()) return false;
    Parameters request;
    request.Set(parameter::EVENT_CODE, code);
    request.Set(parameter::DATA, std::move(content));
    // Defaults are left out: a plain event to the others carries just its code and content.
    if (options.receivers != Receivers::Others)
        request.Set(parameter::RECEIVERS, std::to_underlying(options.receivers));
    if (const auto& actors = options.targetActors; !actors.empty())
        request.Set(parameter::TARGET_ACTORS, Array(actors.begin(), actors.end()));
    if (isBuffered) request.Set(parameter::IS_BUFFERED, true);
    return _peer->SendOperation(operation::RAISE_EVENT, std::move(request));
}

}  // namespace realtime
