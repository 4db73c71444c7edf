#include "realtime/rooms/Rooms.h"

#include "realtime/rooms/Match.h"

namespace realtime {
namespace {

constexpr double SWEEP_INTERVAL = 0.1;

const char* ReasonFor(std::int16_t returnCode) {
    switch (returnCode) {
        case result::ROOM_NOT_FOUND: return "The room does not exist.";
        case result::ROOM_FULL: return "The room is full.";
        case result::ROOM_CLOSED: return "The room is closed.";
        case result::ROOM_EXISTS: return "A room of that name exists already.";
        case result::NO_MATCHING_ROOM: return "No room matches.";
        case result::UNKNOWN_USER: return "The user id and the session token do not belong together.";
        case result::NOT_ALLOWED: return "The room is not for this user.";
        case result::LIMIT_REACHED: return "The request is beyond the server's limits.";
        default: return "The request is not valid.";
    }
}

OperationResponse Refusal(const OperationRequest& request, std::int16_t returnCode) {
    return {request.code, returnCode, ReasonFor(returnCode)};
}

}  // namespace

Rooms::Rooms(RoomOutlet& outlet, RoomLimits limits, UserCheck isGenuine, RoomRules rules)
    : _outlet(outlet), _limits(limits), _isGenuine(std::move(isGenuine)), _rules(std::move(rules)) {}

Rooms::~Rooms() = default;

void Rooms::Advance(double now) {
    _now = now;
    if (now >= _nextSweep) Sweep();
    _lobby.SendNews(now);
}

void Rooms::Sweep() {
    _nextSweep = _now + SWEEP_INTERVAL;
    for (auto next = _matches.begin(); next != _matches.end();) RemoveIfOver(*next++->second);
}

void Rooms::RemoveIfOver(Match& match) {
    if (match.Expire(_now)) Remove(match);
}

void Rooms::Remove(Match& match) {
    _lobby.Hide(match.Name());
    std::erase_if(_matchOfSession, [&](const auto& entry) { return entry.second == &match; });
    _matches.erase(_matches.find(match.Name()));
}

OperationResponse Rooms::HandleMasterOperation(SessionId session, const OperationRequest& request) {
    switch (request.code) {
        case operation::JOIN_LOBBY: _lobby.Join(session); return {request.code};
        case operation::LEAVE_LOBBY: _lobby.Leave(session); return {request.code};
        case operation::GET_GAME_LIST:
            return {.code = request.code, .parameters = {{parameter::ROOMS, _lobby.FirstPage()}}};
        case operation::FIND_FRIENDS: return FindFriends(request.parameters);
        case operation::CREATE_ROOM:
        case operation::JOIN_ROOM:
        case operation::JOIN_RANDOM_ROOM: return ChooseRoom(session, request);
        default: return Refusal(request, result::INVALID_REQUEST);
    }
}

OperationResponse Rooms::ChooseRoom(SessionId session, const OperationRequest& request) {
    Disconnect(session);  // a session is in one lobby or one room
    const Parameters& parameters = request.parameters;
    const auto userId = GenuineUser(parameters);
    if (!userId) return Refusal(request, result::UNKNOWN_USER);

    std::string name = ValueOr(parameters, parameter::ROOM_NAME, std::string());
    std::vector<std::string> expectedUsers = TextsOf(parameters, parameter::EXPECTED_USERS);
    const auto isTooLong = [&](const std::string& text) { return text.size() > _limits.nameLength; };
    if (isTooLong(name) || isTooLong(*userId) || std::ranges::any_of(expectedUsers, isTooLong))
        return Refusal(request, result::LIMIT_REACHED);
    if (_rules.companionsOf && !expectedUsers.empty()) {
        const std::vector<std::string> companions = _rules.companionsOf(*userId);
        std::erase_if(expectedUsers, [&](const auto& user) { return std::ranges::count(companions, user) == 0; });
    }

    const bool takesAny = request.code == operation::JOIN_RANDOM_ROOM,
               mustCreate = request.code == operation::CREATE_ROOM;
    const auto mode = JoinMode(ValueOr(parameters, parameter::JOIN_MODE, std::to_underlying(JoinMode::Join)));
    Match* match = takesAny ? FindRandom(*userId, parameters) : FindNamed(name);
    if (_rules.mayEnter && !_rules.mayEnter(*userId, match ? match->Name() : name))
        return Refusal(request, result::NOT_ALLOWED);
    if (match && mustCreate) return Refusal(request, result::ROOM_EXISTS);
    if (match && IsThereOnOtherDevice(*match, *userId, parameters)) return Refusal(request, result::ROOM_FULL);
    if (!match) {
        if (takesAny) return Refusal(request, result::NO_MATCHING_ROOM);
        if (!mustCreate && mode != JoinMode::JoinOrCreate) return Refusal(request, result::ROOM_NOT_FOUND);
        if (const auto outcome = Create(name, *userId, expectedUsers, parameters); outcome != result::OK)
            return Refusal(request, outcome);
        match = _matches.at(name).get();
    }

    if (const auto outcome = match->HoldPlaces(session, *userId, expectedUsers, _now); outcome != result::OK) {
        RemoveIfOver(*match);
        return Refusal(request, outcome);
    }
    _matchOfSession[session] = match;
    return {.code = request.code,
            .parameters = {{parameter::ROOM_NAME, match->Name()},
                           {parameter::ADDRESS, std::string(GAME_SERVER_ADDRESS)},
                           {parameter::DATA, Table{{parameter::MATCH_ID, match->Id()}}}}};
}

/// A room without a name is given one. Players who ask for such a room together find no other one listed, so the later
/// get the name of the first one's room.
std::int16_t Rooms::Create(std::string& name, const std::string& userId, const std::vector<std::string>& expectedUsers,
                           const Parameters& request) {
    const bool isUnnamed = name.empty();
    if (isUnnamed) name = UnusedName();
    auto match =
        std::make_unique<Match>(_outlet, _lobby, _limits, _rules, fmt::format("match-{}", ++_lastMatchNumber), name);
    if (const auto outcome = match->Configure(userId, request, _now); outcome != result::OK) return outcome;

    const auto twin = std::ranges::find_if(_matches, [&](const auto& entry) {
        return entry.second->CanReplace(*match, userId, expectedUsers) &&
               !IsThereOnOtherDevice(*entry.second, userId, request);
    });
    if (isUnnamed && twin != _matches.end()) {
        name = twin->first;
        return result::OK;
    }
    if (_matches.size() >= _limits.rooms && !RemoveOldestDeserted()) return result::LIMIT_REACHED;
    _matches[name] = std::move(match);
    return result::OK;
}

/// False if somebody is in each room or on his way.
bool Rooms::RemoveOldestDeserted() {
    Match* oldest = nullptr;
    for (const auto& [name, match] : _matches)
        if (match->IsDeserted() && (!oldest || match->MadeAt() < oldest->MadeAt())) oldest = match.get();
    if (oldest) Remove(*oldest);
    return oldest != nullptr;
}

std::string Rooms::UnusedName() {
    while (true)
        if (auto name = fmt::format("room-{}", ++_lastMatchNumber); !_matches.contains(name)) return name;
}

Match* Rooms::FindNamed(const std::string& name) {
    if (const auto found = _matches.find(name); found != _matches.end()) RemoveIfOver(*found->second);
    const auto found = _matches.find(name);
    return found == _matches.end() ? nullptr : found->second.get();
}

Match* Rooms::FindRandom(const std::string& userId, const Parameters& request) const {
    const Table expected = ValueOr(request, parameter::PROPERTIES, Table());
    if (Serialize(expected).size() > 2 * _limits.listedBytes) return nullptr;
    for (const auto& [name, match] : _matches)
        if (match->Suits(userId, expected)) return match.get();
    return nullptr;
}

/// Names the visible room of each user who is in one.
OperationResponse Rooms::FindFriends(const Parameters& request) const {
    const auto asked = TextsOf(request, parameter::USER_IDS);
    const std::set<std::string> friends(asked.begin(), asked.end());
    Table roomOfUser;
    for (const auto& [name, match] : _matches)
        for (const std::string& user : match->VisibleUsers())
            if (friends.contains(user)) roomOfUser.Set(user, name);
    return {.code = operation::FIND_FRIENDS, .parameters = {{parameter::ROOMS, std::move(roomOfUser)}}};
}

/// A user's older self makes way for one who comes back with the same session, or after a restart, which has ended the
/// older one. A second device does not throw the first out.
bool Rooms::IsThereOnOtherDevice(const Match& match, const std::string& userId, const Parameters& request) const {
    const std::string former = match.TokenOf(userId);
    return !former.empty() && former != ValueOr(request, parameter::SESSION_TOKEN, std::string()) && _isGenuine &&
           _isGenuine(userId, former);
}

std::optional<std::string> Rooms::GenuineUser(const Parameters& request) const {
    const auto* player = Find<Table>(request, parameter::PLAYER_PROPERTIES);
    std::string userId = player ? ValueOr(*player, property::USER_ID, std::string()) : "";
    if (_isGenuine && !_isGenuine(userId, ValueOr(request, parameter::SESSION_TOKEN, std::string())))
        return std::nullopt;
    return userId;
}

Match* Rooms::MatchOf(SessionId session) const {
    const auto found = _matchOfSession.find(session);
    return found == _matchOfSession.end() ? nullptr : found->second;
}

bool Rooms::JoinMatch(SessionId session, std::string_view matchIdOrRoomName) {
    const Match* match = MatchOf(session);
    return match && match->HoldsPlaceFor(session) &&
           (match->Id() == matchIdOrRoomName || match->Name() == matchIdOrRoomName);
}

void Rooms::HandleMatchOperation(SessionId session, const OperationRequest& request) {
    Match* match = MatchOf(session);
    switch (request.code) {
        case operation::PING: return _outlet.SendToMatch(session, Share(OperationResponse{operation::PING}));
        case operation::CREATE_ROOM:
        case operation::JOIN_ROOM: return Enter(session, request);
        case operation::SET_PROPERTIES: return match ? match->SetProperties(session, request.parameters) : void();
        case operation::RAISE_EVENT: return match ? match->RaiseEvent(session, request.parameters, _now) : void();
        default: return;
    }
}

void Rooms::Enter(SessionId session, const OperationRequest& request) {
    Match* match = MatchOf(session);
    if (match && match->HasMember(session)) return;

    std::int16_t outcome = result::ROOM_NOT_FOUND;
    if (match) {
        const auto userId = GenuineUser(request.parameters);
        outcome = userId ? match->Enter(session, *userId, request, _now) : result::UNKNOWN_USER;
        if (outcome == result::OK && _rules.onEntered) _rules.onEntered(*userId, match->Id());
    }
    if (outcome == result::OK) return;
    LeaveMatch(session);
    _outlet.SendToMatch(session, Share(Refusal(request, outcome)));
}

void Rooms::LeaveMatch(SessionId session) {
    Match* match = MatchOf(session);
    if (!match) return;
    _matchOfSession.erase(session);
    match->Remove(session, _now);
    RemoveIfOver(*match);
}

bool Rooms::CanWaitFor(SessionId session) const {
    const Match* match = MatchOf(session);
    return match && match->CanWaitFor(session);
}

void Rooms::Disconnect(SessionId session) {
    _lobby.Leave(session);
    LeaveMatch(session);
}

}  // namespace realtime
