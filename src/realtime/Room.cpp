/*
 * Keeps this client's copy of the room and its players. Own writes change the copy at once and
 * wait in _unconfirmed for their answers, while values from the server pass through
 * TakeFromServer, which leaves out keys that an own write still holds. Answers are matched to
 * writes by order alone, so each SET_PROPERTIES sent from here must add exactly one entry to that
 * queue. The game hears of changes through the client's events.
 */
#include "realtime/Room.h"

#include "realtime/Client.h"

namespace realtime {

Room::Room(Client& client, const Parameters& entry)
    : PropertyHolder(client),
      _name(ValueOr(entry, parameter::ROOM_NAME, std::string())),
      _masterClientId(ValueOr(entry, parameter::MASTER, 0)) {
    // Applied directly and not through TakeFromServer, so the state found at entry raises no
    // callbacks.
    Apply(ReadableEntries(ValueOr(entry, parameter::PROPERTIES, Table())));
    // The local player must have his actor number by now: AddPlayer then skips him if the list
    // names him, and he stays out of _others.
    for (const Value& element : ValueOr(entry, parameter::PLAYERS, Array()))
        if (const auto* player = element.As<Table>())
            AddPlayer(ValueOr(*player, parameter::ACTOR, 0), ValueOr(*player, parameter::PROPERTIES, Table()));
}

int Room::MaxPlayers() const { return ValueOr(_reserved, property::MAX_PLAYERS, 0); }
bool Room::IsOpen() const { return ValueOr(_reserved, property::IS_OPEN, true); }
bool Room::IsVisible() const { return ValueOr(_reserved, property::IS_VISIBLE, true); }

bool Room::SetIsOpen(bool isOpen) {
    // Asking for the value that already holds succeeds without sending anything.
    return _client->IsMasterClient() && (isOpen == IsOpen() || Write({{property::IS_OPEN, isOpen}}));
}

bool Room::SetIsVisible(bool isVisible) {
    return _client->IsMasterClient() && (isVisible == IsVisible() || Write({{property::IS_VISIBLE, isVisible}}));
}

std::vector<engine::Ref<Player>> Room::Players() const {
    auto players = OtherPlayers();
    players.emplace_back(&_client->LocalPlayer());
    std::ranges::sort(players, {}, [](const engine::Ref<Player>& player) { return player->ActorNumber(); });
    return players;
}

std::vector<engine::Ref<Player>> Room::OtherPlayers() const {
    std::vector<engine::Ref<Player>> players;
    players.reserve(_others.size());
    for (const auto& [actor, player] : _others) players.push_back(player.AsRef());
    return players;
}

engine::Ref<Player> Room::GetPlayer(int actorNumber) const {
    // The local player is not in _others and has to be compared separately.
    if (Player& own = _client->LocalPlayer(); own.ActorNumber() == actorNumber) return &own;
    const auto found = _others.find(actorNumber);
    return found == _others.end() ? nullptr : found->second.Get();
}

bool Room::SetMasterClient(const Player& player) {
    if (!_client->InRoom() || !_client->IsMasterClient() || player.IsLocal()) return false;
    const Table changes{{property::MASTER, player.ActorNumber()}};
    if (!_client->_peer->SendOperation(operation::SET_PROPERTIES, {{parameter::PROPERTIES, changes}})) return false;
    // The entry has no keys, so it holds back no values from the server. It is there to keep the
    // queue in step with the answers.
    _unconfirmed.push_back({THE_ROOM, {}});
    return true;
}

bool Room::Write(int actor, const Table& changes) {
    if (!_client->InRoom()) return false;
    Parameters request{{parameter::ACTOR, actor}, {parameter::PROPERTIES, changes}};
    // Nothing has been changed yet, so a request that was not accepted leaves no trace.
    if (!_client->_peer->SendOperation(operation::SET_PROPERTIES, std::move(request))) return false;

    auto& keys = _unconfirmed.emplace_back(UnconfirmedWrite{actor, {}}).keys;
    for (const auto& change : changes) keys.push_back(change.first);
    HolderOf(actor)->Apply(changes);
    // The callback comes later, when the room may be gone, so the action holds a Ref and its own
    // copy of the changes.
    _client->Post([room = engine::Ref<Room>(this), actor, changes] {
        if (room) room->Announce(actor, changes);
    });
    return true;
}

void Room::OnWriteAnswered(const OperationResponse& response) {
    if (_unconfirmed.empty()) return;
    const int actor = _unconfirmed.front().actor;
    // Removed before the server's values are taken, or the refused write would itself mark its
    // keys as unconfirmed and keep the wrong values. If "score" was set to 5 and then to 6 and the
    // first write is refused, the second still shields the key and 6 stays.
    _unconfirmed.pop_front();
    if (response.returnCode == result::OK) return;
    engine::LogWarning("The room server refused a write of properties (return code {}).", response.returnCode);
    TakeFromServer(actor, ValueOr(response.parameters, parameter::PROPERTIES, Table()));
}

/// An own write that is still on its way will reach the server after these values, so they are out of date.
void Room::TakeFromServer(int actor, const Table& changes) {
    Table news;
    for (const auto& [key, value] : changes)
        if (!IsUnconfirmed(actor, key)) news.Set(key, value);
    news = ReadableEntries(std::move(news));

    PropertyHolder* holder = HolderOf(actor);
    // The player may have left in the meantime, in which case his values are dropped.
    if (!holder || news.empty()) return;
    holder->Apply(news);
    Announce(actor, news);
}

bool Room::IsUnconfirmed(int actor, const Key& key) const {
    return std::ranges::any_of(_unconfirmed, [&](const UnconfirmedWrite& write) {
        return write.actor == actor && std::ranges::find(write.keys, key) != write.keys.end();
    });
}

PropertyHolder* Room::HolderOf(int actor) {
    if (actor == THE_ROOM) return this;
    return GetPlayer(actor).Get();
}

/// The game hears only of its own keys.
void Room::Announce(int actor, const Table& changes) {
    Table custom;
    for (const auto& [key, value] : changes)
        if (!IsReserved(key)) custom.Set(key, value);
    if (custom.empty()) return;
    if (actor == THE_ROOM) _client->onRoomPropertiesUpdate.Raise(custom);
    else if (const auto player = GetPlayer(actor)) _client->onPlayerPropertiesUpdate.Raise(*player, custom);
}

void Room::OnEvent(EventData& event) {
    const Parameters& parameters = event.parameters;
    switch (event.code) {
        case event::PLAYER_ENTERED:
            // AddPlayer returns null for a player who is already known, so a repeated event is not
            // announced again.
            if (Player* player = AddPlayer(event.sender, ValueOr(parameters, parameter::PLAYER_PROPERTIES, Table())))
                _client->onPlayerEnteredRoom.Raise(*player);
            return;
        case event::PLAYER_LEFT: return RemovePlayer(event.sender, ValueOr(parameters, parameter::MASTER, 0));
        case event::MASTER_SWITCHED: return SwitchMaster(ValueOr(parameters, parameter::MASTER, 0));
        case event::PROPERTIES_CHANGED:
            // An event without an actor concerns the room itself.
            return TakeFromServer(ValueOr(parameters, parameter::ACTOR, THE_ROOM),
                                  ValueOr(parameters, parameter::PROPERTIES, Table()));
        default:
            Value* content = event.parameters.Find(parameter::DATA);
            // An event without content, or with custom types that cannot be read, is dropped
            // before the game sees it.
            if (!content || !TryReadCustomTypes(*content)) return;
            (event.code < event::FIRST_RESERVED ? _client->onEvent : _client->onObjectEvent).Raise(event);
    }
}

Player* Room::AddPlayer(int actor, const Table& properties) {
    if (actor <= 0 || GetPlayer(actor)) return nullptr;
    Player& player = *(_others[actor] = engine::MakeOwned<Player>(*_client, actor));
    static_cast<PropertyHolder&>(player).Apply(ReadableEntries(properties));
    return &player;
}

void Room::RemovePlayer(int actor, int master) {
    // Extracting takes the player off the list but keeps him alive until the end of this method,
    // so the callback can still read him.
    const auto leaver = _others.extract(actor);
    if (leaver.empty()) return;
    // The new master is announced before the departure. If 2 was master and leaves with 3 named as
    // successor, the game hears of 3 first and then of 2 leaving.
    SwitchMaster(master);
    // A handler of the master switch may have ended this room, and then _client must not be used.
    if (!IsDestroyed()) _client->onPlayerLeftRoom.Raise(*leaver.mapped());
}

void Room::SwitchMaster(int actor) {
    const auto master = GetPlayer(actor);
    // An unknown actor, such as the 0 of an event that names no master, leaves the role as it is.
    // Naming the present master raises nothing.
    if (master && std::exchange(_masterClientId, actor) != actor) _client->onMasterClientSwitched.Raise(*master);
}

}  // namespace realtime
