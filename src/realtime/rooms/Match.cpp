#include "realtime/rooms/Match.h"

namespace realtime {
namespace {

/// Leaves room for the levels that entry answers and lobby lists wrap around a property.
constexpr int MAX_PROPERTY_DEPTH = 8;
constexpr std::size_t MAX_LISTED_KEYS = 32;

bool IsShallow(const Value& value, int levelsLeft = MAX_PROPERTY_DEPTH) {
    if (levelsLeft == 0) return false;
    const auto isShallow = [&](const Value& inner) { return IsShallow(inner, levelsLeft - 1); };
    if (const auto* array = value.As<Array>()) return std::ranges::all_of(*array, isShallow);
    if (const auto* table = value.As<Table>()) return std::ranges::all_of(*table, isShallow, &Table::Entry::second);
    return true;
}

bool IsRoomEntry(const Table::Entry& entry) {
    const auto& [key, value] = entry;
    const bool isFlag = key == Key(property::IS_OPEN) || key == Key(property::IS_VISIBLE);
    return !IsReserved(key) || (isFlag && value.As<bool>());
}

bool IsPlayerEntry(const Table::Entry& entry) {
    const auto& [key, value] = entry;
    return !IsReserved(key) || (key == Key(property::NICKNAME) && value.As<std::string>());
}

bool IsIdOf(const std::string& userId, const Value* value) {
    const int* id = value ? value->As<int>() : nullptr;
    return id && std::to_string(*id) == userId;
}

/// The present values of the keys that a refused write named.
Table StandingValues(const Properties& properties, const Table& changes) {
    Table standing;
    for (const auto& change : changes) {
        const Value* value = properties.Find(change.first);
        standing.Set(change.first, value ? *value : Value());
    }
    return standing;
}

}  // namespace

Match::Match(RoomOutlet& outlet, Lobby& lobby, const RoomLimits& limits, const RoomRules& rules, std::string id,
             std::string name)
    : _outlet(outlet), _lobby(lobby), _limits(limits), _rules(rules), _id(std::move(id)), _name(std::move(name)) {}

std::int16_t Match::Configure(const std::string& userId, const Parameters& request, double now) {
    constexpr double MILLISECOND = 0.001;
    Table properties = ValueOr(request, parameter::PROPERTIES, Table());
    const int maxPlayers = ValueOr(properties, property::MAX_PLAYERS, 0);
    properties.erase(property::MAX_PLAYERS);
    if (!_rules.ownIdKey.empty() && !IsIdOf(userId, properties.Find(_rules.ownIdKey)))
        properties.erase(_rules.ownIdKey);
    _maxPlayers = maxPlayers > 0 && !IsCommon() ? std::min(maxPlayers, _limits.players) : _limits.players;
    _mostUsers = _maxPlayers;
    if (_rules.placesForBots) _mostUsers = std::clamp(_maxPlayers - _rules.placesForBots(properties), 1, _maxPlayers);
    _emptyLifetime =
        std::clamp(ValueOr(request, parameter::EMPTY_ROOM_TTL, 0) * MILLISECOND, 0., _limits.longestEmptyLifetime);
    _publishesUserIds = IsCommon() || ValueOr(request, parameter::PUBLISH_USER_ID, false);

    _listedKeys = TextsOf(request, parameter::LISTED_PROPERTIES);
    const auto isTooLong = [&](const std::string& key) { return key.size() > _limits.nameLength; };
    if (_listedKeys.size() > MAX_LISTED_KEYS || std::ranges::any_of(_listedKeys, isTooLong))
        return result::LIMIT_REACHED;
    const auto outcome = ChangeRoom(properties, _limits.propertyBytes);
    if (ValueOr(request, parameter::ROOM_NAME, std::string()).empty()) _madeFor = Listed(_properties);
    _madeAt = now;
    return outcome;
}

std::int16_t Match::HoldPlaces(SessionId session, const std::string& userId,
                               const std::vector<std::string>& expectedUsers, double now) {
    if (!Flag(property::IS_OPEN) && !IsCommon()) return result::ROOM_CLOSED;
    if (!HasPlacesFor(userId, expectedUsers)) return result::ROOM_FULL;
    _places[session] = {userId, now + _limits.secondsToEnter};
    for (const std::string& user : expectedUsers)
        if (!user.empty() && !_members.WithUser(user))
            _expectedUntil.try_emplace(user, now + _limits.secondsForExpectedUsers);
    return result::OK;
}

/// A user takes one place, whether he is expected, on his way, inside or all of these.
bool Match::HasPlacesFor(const std::string& userId, const std::vector<std::string>& expectedUsers) const {
    std::set<std::string_view> users(expectedUsers.begin(), expectedUsers.end());
    int nameless = 0;
    const auto count = [&](const std::string& user) {
        if (user.empty()) ++nameless;
        else users.insert(user);
    };
    count(userId);
    for (const Member& member : _members.all) count(member.userId);
    for (const auto& [session, place] : _places) count(place.userId);
    for (const auto& [user, until] : _expectedUntil) count(user);
    return int(users.size()) + nameless <= _mostUsers;
}

bool Match::Suits(const std::string& userId, const Table& expectedProperties) const {
    if (!Flag(property::IS_OPEN) || !Flag(property::IS_VISIBLE) || !HasPlacesFor(userId, {})) return false;
    const Table listed = Listed(_properties);
    return std::ranges::all_of(expectedProperties, [&](const Table::Entry& expected) {
        const Value* value = listed.Find(expected.first);
        return value && *value == expected.second;
    });
}

bool Match::CanReplace(const Match& newer, const std::string& userId,
                       const std::vector<std::string>& expectedUsers) const {
    constexpr double SECONDS_TOGETHER = 2;
    const auto isHis = [&](const auto& place) { return !userId.empty() && place.second.userId == userId; };
    return !_madeFor.empty() && _madeFor == newer._madeFor && newer._madeAt - _madeAt <= SECONDS_TOGETHER &&
           Flag(property::IS_OPEN) && HasPlacesFor(userId, expectedUsers) && !IsDeserted() &&
           std::ranges::none_of(_places, isHis);  // with another device, which he would throw out
}

std::string Match::TokenOf(const std::string& userId) const {
    const auto member = std::ranges::find(_members.all, userId, &Member::userId);
    return userId.empty() || member == _members.all.end() ? "" : member->sessionToken;
}

std::vector<std::string> Match::VisibleUsers() const {
    std::vector<std::string> users;
    if (Flag(property::IS_VISIBLE)) std::ranges::transform(_members.all, std::back_inserter(users), &Member::userId);
    return users;
}

std::int16_t Match::Enter(SessionId session, const std::string& userId, const OperationRequest& request, double now) {
    const auto place = _places.find(session);
    if (place == _places.end()) return result::ROOM_NOT_FOUND;
    if (place->second.userId != userId) return result::UNKNOWN_USER;

    Table brought = ValueOr(request.parameters, parameter::PLAYER_PROPERTIES, Table());
    brought.erase(property::USER_ID);
    if (!std::ranges::all_of(brought, IsPlayerEntry)) return result::INVALID_REQUEST;
    Properties properties;
    const auto outcome =
        Change(properties, WithMeasuredPings(session, std::move(brought)), _limits.propertyBytesOfAPlayer);
    if (outcome != result::OK) return outcome;

    if (const Member* olderSelf = _members.WithUser(userId))
        Expel(olderSelf->session, "the user has entered the room again", now);
    _places.erase(session);
    _expectedUntil.erase(userId);
    const bool isCreator = _lastActor == 0;
    const Member& newcomer =
        _members.all.emplace_back(Member{NumberFor(userId), session, userId, std::move(properties),
                                         ValueOr(request.parameters, parameter::SESSION_TOKEN, std::string())});
    if (_members.master == Members::NOBODY) _members.master = newcomer.actor;

    _members.Send(newcomer, Share(Welcome(newcomer, request.code, isCreator)));
    _objects.Replay(newcomer);
    const Parameters entered{{parameter::PLAYER_PROPERTIES, PublicProperties(newcomer)}};
    _members.Broadcast(Share(EventData{event::PLAYER_ENTERED, newcomer.actor, entered}), newcomer.actor);
    UpdateLobby();
    return result::OK;
}

/// Once all numbers have been given, those of who have left are given again: his own to a user who returns, or else the
/// one that has been free for longest.
int Match::NumberFor(const std::string& userId) {
    if (_lastActor + 1 < ACTOR_LIMIT) return ++_lastActor;
    auto former = std::ranges::find(_formerActors, userId, &std::pair<int, std::string>::second);
    if (former == _formerActors.end()) former = _formerActors.begin();
    const int number = former->first;
    _formerActors.erase(former);
    return number;
}

/// Of several who were sent to a new room, the first to enter counts as its creator, since he is its first master.
OperationResponse Match::Welcome(const Member& newcomer, std::uint8_t code, bool isCreator) const {
    Array players;
    for (const Member& member : _members.all) {
        if (member.actor == newcomer.actor) continue;
        players.emplace_back(
            Table{{parameter::ACTOR, member.actor}, {parameter::PROPERTIES, PublicProperties(member)}});
    }
    Table properties = _properties.ToTable();
    properties.Set(property::MAX_PLAYERS, _maxPlayers);
    return {.code = code,
            .parameters = {{parameter::ROOM_NAME, _name},
                           {parameter::ACTOR, newcomer.actor},
                           {parameter::MASTER, _members.master},
                           {parameter::IS_CREATOR, isCreator},
                           {parameter::PROPERTIES, std::move(properties)},
                           {parameter::PLAYERS, std::move(players)}}};
}

Table Match::PublicProperties(const Member& member) const {
    Table properties = member.properties.ToTable();
    if (_publishesUserIds) properties.Set(property::USER_ID, member.userId);
    return properties;
}

void Match::Remove(SessionId session, double now) {
    _places.erase(session);
    const Member* member = _members.WithSession(session);
    if (!member) return;
    DropOwnIdOf(*member);
    const int actor = member->actor;
    const std::string userId = member->userId;
    _formerActors.emplace_back(actor, userId);
    _propertyBytes -= member->properties.Size();
    std::erase_if(_members.all, [&](const Member& each) { return each.actor == actor; });
    if (_members.master == actor) _members.master = _members.all.empty() ? Members::NOBODY : _members.all.front().actor;
    _emptyUntil = now + _emptyLifetime;

    _objects.ReleaseAllOf(actor);
    _members.Broadcast(Share(EventData{event::PLAYER_LEFT, actor, {{parameter::MASTER, _members.master}}}));
    UpdateLobby();
    if (_rules.onLeft) _rules.onLeft(userId, _id);
}

void Match::Expel(SessionId session, std::string_view reason, double now) {
    Remove(session, now);
    _outlet.Expel(session, reason);
}

bool Match::CanWaitFor(SessionId session) const {
    const auto member = std::ranges::find(_members.all, session, &Member::session);
    return member != _members.all.end() && (member->actor != _members.master || _members.all.size() == 1);
}

bool Match::Expire(double now) {
    std::erase_if(_places, [&](const auto& place) { return place.second.until <= now; });
    std::erase_if(_expectedUntil, [&](const auto& expected) { return expected.second <= now; });
    return _members.all.empty() && _places.empty() && now >= _emptyUntil;
}

void Match::RaiseEvent(SessionId session, const Parameters& request, double now) {
    const Member* sender = _members.WithSession(session);
    const auto* code = Find<std::uint8_t>(request, parameter::EVENT_CODE);
    const Value* content = request.Find(parameter::DATA);
    if (!sender || !code || !content) return;

    if (*code < event::FIRST_RESERVED) {
        const SharedBytes bytes = Share(EventData{*code, sender->actor, {{parameter::DATA, *content}}});
        if (bytes->size() > _limits.eventBytes) return;
        if (_rules.onMasterEvent && sender->actor == _members.master)
            _rules.onMasterEvent(_id, sender->userId, _members.UsersNamedBy(request), *content);
        _members.Relay(*sender, request, bytes);
    } else if (*code == event::CLOSE_CONNECTION) {
        const Member* target = content->As<int>() ? _members.WithActor(*content->As<int>()) : nullptr;
        if (!target || sender->actor != _members.master || IsCommon()) return;
        _members.Send(*target, Share(EventData{*code, sender->actor, {{parameter::DATA, target->actor}}}));
        Expel(target->session, "the master has closed it", now);
    } else {
        _objects.Handle(*sender, *code, *content, request);
    }
}

/// Every write is answered, so that its writer knows when it is confirmed. A refusal carries the values that stand.
void Match::SetProperties(SessionId session, const Parameters& request) {
    Member* writer = _members.WithSession(session);
    if (!writer) return;
    const int actor = ValueOr(request, parameter::ACTOR, THE_ROOM);
    Table changes = ValueOr(request, parameter::PROPERTIES, Table());
    if (actor != THE_ROOM) changes = WithMeasuredPings(session, std::move(changes));
    const auto* master = actor == THE_ROOM ? Find<int>(changes, property::MASTER) : nullptr;

    OperationResponse response{operation::SET_PROPERTIES, result::NOT_ALLOWED};
    if (master) response.returnCode = NameMaster(*writer, *master);
    else if (actor == THE_ROOM) response.returnCode = WriteRoom(*writer, changes);
    else if (actor == writer->actor && std::ranges::all_of(changes, IsPlayerEntry))
        response.returnCode = Change(writer->properties, changes, _limits.propertyBytesOfAPlayer);

    if (!master && response.returnCode == result::OK) {
        const Parameters changed{{parameter::ACTOR, actor}, {parameter::PROPERTIES, changes}};
        _members.Broadcast(Share(EventData{event::PROPERTIES_CHANGED, writer->actor, changed}), writer->actor);
    } else if (!master) {
        const Properties& properties = actor == THE_ROOM ? _properties : writer->properties;
        response.parameters.Set(parameter::PROPERTIES, StandingValues(properties, changes));
    }
    _members.Send(*writer, Share(response));
}

/// A game may call its line slower than it is, but not faster: the player with the fastest becomes the master.
Table Match::WithMeasuredPings(SessionId session, Table changes) const {
    for (const std::string& key : _rules.pingKeys) {
        Value* claim = changes.Find(key);
        const int* milliseconds = claim ? claim->As<int>() : nullptr;
        if (!milliseconds) continue;
        const std::optional<int> measured = _outlet.PingOf(session);
        *claim = measured ? Value(std::max(*milliseconds, *measured)) : Value();
    }
    return changes;
}

bool Match::MayWriteOwnId(const Member& writer, const Table& changes) const {
    const Value* id = _rules.ownIdKey.empty() ? nullptr : changes.Find(_rules.ownIdKey);
    return !id || IsIdOf(writer.userId, id->IsNull() ? _properties.Find(_rules.ownIdKey) : id);
}

void Match::DropOwnIdOf(const Member& leaver) {
    if (_rules.ownIdKey.empty() || !IsIdOf(leaver.userId, _properties.Find(_rules.ownIdKey))) return;
    const Table changes{{_rules.ownIdKey, Value()}};
    Change(_properties, changes, _limits.propertyBytes);
    const Parameters changed{{parameter::ACTOR, THE_ROOM}, {parameter::PROPERTIES, changes}};
    _members.Broadcast(Share(EventData{event::PROPERTIES_CHANGED, leaver.actor, changed}), leaver.actor);
}

/// Half of the room's space is the master's alone, so that no other member can keep him from writing.
std::int16_t Match::WriteRoom(const Member& writer, const Table& changes) {
    const auto isFixed = [&](const std::string& key) { return changes.contains(key); };
    if (!MayWriteOwnId(writer, changes) || std::ranges::any_of(_rules.fixedKeys, isFixed)) return result::NOT_ALLOWED;
    if (writer.actor == _members.master) return ChangeRoom(changes, _limits.propertyBytes);
    const auto mayWrite = [&](const Table::Entry& change) { return MayWriteAsMember(writer, change); };
    return std::ranges::all_of(changes, mayWrite) ? ChangeRoom(changes, _limits.propertyBytes / 2)
                                                  : result::NOT_ALLOWED;
}

bool Match::MayWriteAsMember(const Member& writer, const Table::Entry& change) const {
    const auto& [key, value] = change;
    if (IsReserved(key)) return false;
    if (key == Key(_rules.ownIdKey)) return value.IsNull() || !_rules.mayMark || _rules.mayMark(writer.userId);
    const Value* allowed = _rules.memberWrites ? _rules.memberWrites->Find(key) : &value;
    return allowed && *allowed == value;
}

std::int16_t Match::NameMaster(const Member& writer, int actor) {
    if (writer.actor != _members.master || !_members.WithActor(actor)) return result::NOT_ALLOWED;
    _members.master = actor;
    _members.Broadcast(Share(EventData{event::MASTER_SWITCHED, writer.actor, {{parameter::MASTER, actor}}}));
    return result::OK;
}

std::int16_t Match::ChangeRoom(const Table& changes, std::size_t most) {
    if (!std::ranges::all_of(changes, IsRoomEntry)) return result::INVALID_REQUEST;
    const Table listedChanges = Listed(changes);
    if (!listedChanges.empty()) {
        Table listed = Listed(_properties);
        Merge(listed, listedChanges);
        if (Properties::SizeOf(listed) > _limits.listedBytes) return result::LIMIT_REACHED;
    }

    const auto outcome = Change(_properties, changes, most);
    if (!listedChanges.empty() || std::ranges::any_of(changes, IsReserved, &Table::Entry::first)) UpdateLobby();
    return outcome;
}

/// Refuses what makes these properties larger than `most`, or all of them together too large.
std::int16_t Match::Change(Properties& properties, const Table& changes, std::size_t most) {
    const auto isShallow = [](const Table::Entry& change) { return IsShallow(change.second); };
    if (Serialize(changes).size() > _limits.eventBytes || !std::ranges::all_of(changes, isShallow))
        return result::LIMIT_REACHED;
    const std::size_t before = properties.Size(), after = properties.SizeWith(changes);
    const std::size_t ofAll = _propertyBytes - before + after;
    if (ofAll > _limits.propertyBytes || (after > before && after > most)) return result::LIMIT_REACHED;
    _propertyBytes = ofAll;
    properties.Apply(changes);
    return result::OK;
}

bool Match::Flag(std::uint8_t key) const {
    const Value* value = _properties.Find(key);
    const bool* flag = value ? value->As<bool>() : nullptr;
    return !flag || *flag;
}

template <class Holder> Table Match::Listed(const Holder& properties) const {
    Table listed;
    for (const std::string& key : _listedKeys)
        if (const Value* value = properties.Find(key)) listed.Set(key, *value);
    return listed;
}

void Match::UpdateLobby() {
    constexpr int FEW = 4;  // a game may count on some places that it keeps for bots, so the last ones all matter
    if (_members.all.empty() || !Flag(property::IS_VISIBLE)) return _lobby.Hide(_name);
    const int players = int(_members.all.size());
    const Value* mark = _rules.ownIdKey.empty() ? nullptr : _properties.Find(_rules.ownIdKey);
    const Door door{Flag(property::IS_OPEN), std::min(_maxPlayers - players, FEW), mark ? *mark : Value()};

    Table entry = Listed(_properties);
    entry.Set(property::IS_OPEN, door.isOpen);
    entry.Set(property::PLAYER_COUNT, players);
    entry.Set(property::MAX_PLAYERS, _maxPlayers);
    _lobby.Show(_name, std::move(entry), std::exchange(_door, door) != door);
}

}  // namespace realtime
