#include "realtime/rooms/Rooms.h"

#include "realtime/wire/ObjectEvents.h"
#include "support/Fuzz.h"

using namespace realtime;

namespace {
/// Rooms whose sessions send what no honest client would. Whatever they answer must be readable.
struct BareRooms : RoomOutlet {
    explicit BareRooms(RoomLimits limits = {}, RoomRules rules = {.fixedKeys = {"lv"}})
        : rooms(*this, limits, {}, std::move(rules)) {}

    void SendToMatch(SessionId session, const SharedBytes& message) override {
        got[session].push_back(DeserializeMessage(*message));
    }
    void SendToLobby(SessionId session, const SharedBytes& event, bool) override { SendToMatch(session, event); }
    void Expel(SessionId, std::string_view) override {}
    std::optional<int> PingOf(SessionId session) const override {
        return session == 1 ? std::optional(80) : std::nullopt;
    }

    int Choose(SessionId session, const std::string& room, const std::string& userId = "",
               const std::vector<std::string>& expectedUsers = {}) {
        const Parameters request{{parameter::ROOM_NAME, room},
                                 {parameter::PLAYER_PROPERTIES, Table{{property::USER_ID, userId}}},
                                 {parameter::EMPTY_ROOM_TTL, 300'000},
                                 {parameter::EXPECTED_USERS, ToArray(expectedUsers)},
                                 {parameter::LISTED_PROPERTIES, ToArray({"mp"})},
                                 {parameter::JOIN_MODE, std::to_underlying(JoinMode::JoinOrCreate)}};
        return rooms.HandleMasterOperation(session, {operation::JOIN_ROOM, request}).returnCode;
    }
    int Enter(SessionId session, const std::string& room, const std::string& userId = "") {
        if (const int refusal = Choose(session, room, userId)) return refusal;
        const Table player{{property::USER_ID, userId}};
        rooms.HandleMatchOperation(session, {operation::JOIN_ROOM, {{parameter::PLAYER_PROPERTIES, player}}});
        return result::OK;
    }

    int ActorOf(SessionId session) {
        return ValueOr(std::get<OperationResponse>(got[session].front()).parameters, parameter::ACTOR, 0);
    }

    std::map<SessionId, std::vector<Message>> got;
    Rooms rooms;
};

OperationRequest Write(int actor, Table changes) {
    return {operation::SET_PROPERTIES, {{parameter::ACTOR, actor}, {parameter::PROPERTIES, std::move(changes)}}};
}

OperationRequest Raise(std::uint8_t code, Value content) {
    return {operation::RAISE_EVENT,
            {{parameter::EVENT_CODE, code}, {parameter::DATA, std::move(content)}, {parameter::IS_BUFFERED, true}}};
}

std::string Seed(const std::vector<OperationRequest>& requests) {
    std::vector<SharedBytes> messages;
    messages.reserve(requests.size());
    for (const OperationRequest& request : requests) messages.push_back(Share(request));
    const Bytes bytes = SerializeMessageArray(messages);
    return {bytes.begin(), bytes.end()};
}

std::string LifeOfAnObject() {
    Array streams = StreamUpdates::Begin(1);
    StreamUpdates::Add(streams, 100'001, 0, {glm::vec3(1), glm::quat(), Bytes{1}});
    return Seed({Raise(event::CREATE_OBJECT, ObjectCreation{100'001, 2, 1, false, "Drone"}.ToValue()),
                 Raise(event::REMOTE_CALL, RemoteCall{100'002, "Land", {UnreadCustom{3, {1}}}}.ToValue()),
                 Raise(event::STREAMS, streams), Raise(event::HAND_OVER, HandOver{100'001, 2}.ToValue()),
                 Raise(event::DESTROY_OBJECT, 100'001)});
}

std::string LifeOfAMaster() {
    return Seed({Write(THE_ROOM, {{"mp", 1}, {property::IS_OPEN, true}}),
                 Write(1, {{"hl", Value()}}),
                 Raise(event::CLOSE_CONNECTION, 2),
                 Write(THE_ROOM, {{property::MASTER, 2}}),
                 {operation::CREATE_ROOM, {{parameter::EXPECTED_USERS, ToArray({"ann"})}}},
                 {operation::FIND_FRIENDS, {{parameter::USER_IDS, ToArray({"ann"})}}},
                 {operation::JOIN_RANDOM_ROOM}});
}

struct RealtimeRooms : testing::Test, BareRooms {
    RealtimeRooms() : BareRooms({}, {.fixedKeys = {"lv"}, .pingKeys = {"ping"}}) {}
};
}  // namespace

TEST_F(RealtimeRooms, WhatAMemberMayNotDoReachesNobody) {
    Enter(1, "room");
    Enter(2, "room");
    Value deep;
    for (int level = 0; level < 12; ++level) deep = Array(1, deep);
    const OperationRequest forgeries[] = {Write(1, {{"hl", 0}}),
                                          Write(2, {{property::USER_ID, std::string("ann")}}),
                                          Write(THE_ROOM, {{property::IS_OPEN, false}}),
                                          Write(THE_ROOM, {{property::MASTER, 2}}),
                                          Write(THE_ROOM, {{"mp", Bytes(1000)}}),
                                          Write(THE_ROOM, {{"deep", deep}}),
                                          Write(THE_ROOM, {{"lv", 1}}),
                                          Write(THE_ROOM, {{"many", Array(50'000)}}),
                                          Raise(event::CLOSE_CONNECTION, 1),
                                          Raise(event::PLAYER_LEFT, 1),
                                          Raise(1, Bytes(200'000))};
    got.clear();
    for (const OperationRequest& forgery : forgeries) rooms.HandleMatchOperation(2, forgery);
    Choose(3, "room");
    rooms.HandleMatchOperation(3, Raise(1, 1));
    EXPECT_TRUE(got[1].empty());
}

TEST_F(RealtimeRooms, OneMemberCannotUseUpWhatTheOthersNeed) {
    Enter(1, "room");
    Enter(2, "room");
    for (int number = 0; number < 300; ++number) {
        const std::string key = std::to_string(number);
        const int viewId = 2 * VIEW_IDS_PER_ACTOR + number;
        const auto junk = [&](std::size_t size) { return Table{{key, Bytes(size)}}; };
        for (const int holder : {THE_ROOM, 2})
            for (const std::size_t size : {4000, 400, 4}) rooms.HandleMatchOperation(2, Write(holder, junk(size)));
        rooms.HandleMatchOperation(2,
                                   Raise(event::CREATE_OBJECT, ObjectCreation{viewId, 1, 2, false, "Mine"}.ToValue()));
        for (const int object : {100'001, viewId})
            rooms.HandleMatchOperation(2, Raise(event::REMOTE_CALL, RemoteCall{object, key, {Bytes(400)}}.ToValue()));
    }

    ASSERT_EQ(Enter(3, "room"), result::OK);
    got.clear();
    rooms.HandleMatchOperation(3, Write(3, {{"hl", 100}, {"st", std::string(2000, 's')}}));
    rooms.HandleMatchOperation(1, Write(THE_ROOM, {{"ts", Bytes(2000)}}));
    for (int number = 0; number < 20; ++number) {
        const ObjectCreation soldier{3 * VIEW_IDS_PER_ACTOR + number, 1, 3, false, "Soldier", {}, {}, {Bytes(300)}};
        rooms.HandleMatchOperation(3, Raise(event::CREATE_OBJECT, soldier.ToValue()));
    }
    EXPECT_EQ(got[2].size(), 22u);
}

TEST_F(RealtimeRooms, AMembersObjectsGoWithHimWhoeverHeGivesThemTo) {
    Enter(1, "room");
    for (SessionId visit = 2; visit < 7; ++visit) {
        Enter(visit, "room");
        for (int number = 0; number < 500; ++number) {
            const int viewId = int(visit) * VIEW_IDS_PER_ACTOR + number;
            const ObjectCreation smallest{viewId, 1, int(visit), false};
            rooms.HandleMatchOperation(visit, Raise(event::CREATE_OBJECT, smallest.ToValue()));
            rooms.HandleMatchOperation(visit, Raise(event::HAND_OVER, HandOver{viewId, 1}.ToValue()));
        }
        rooms.LeaveMatch(visit);
    }

    Enter(7, "room");
    got.clear();
    const ObjectCreation grenade{7 * VIEW_IDS_PER_ACTOR, 1, 7, false, "Grenade"};
    rooms.HandleMatchOperation(7, Raise(event::CREATE_OBJECT, grenade.ToValue()));
    EXPECT_EQ(got[1].size(), 1u);
}

TEST_F(RealtimeRooms, APlaceIsHeldForTenSecondsAndARoomThatNobodyEntersGoes) {
    for (SessionId session = 1; session <= 16; ++session) EXPECT_EQ(Choose(session, "room"), result::OK);
    rooms.Advance(9.5);
    EXPECT_EQ(Choose(17, "room"), result::ROOM_FULL);
    EXPECT_TRUE(rooms.JoinMatch(1, "room"));
    EXPECT_FALSE(rooms.JoinMatch(17, "room"));
    rooms.Advance(10);
    EXPECT_FALSE(rooms.JoinMatch(1, "room"));
    EXPECT_EQ(rooms.RoomCount(), 0u);
}

TEST_F(RealtimeRooms, PlayersWhoAskForTheSameNewRoomWithinTwoSecondsShareIt) {
    SessionId last = 0;
    const auto roomFor = [&](int map, double now, const std::string& name = "") {
        rooms.Advance(now);
        const Table properties{{"mp", map}, {property::MAX_PLAYERS, 3}, {property::IS_VISIBLE, false}};
        const Parameters request{{parameter::ROOM_NAME, name},
                                 {parameter::PROPERTIES, properties},
                                 {parameter::LISTED_PROPERTIES, ToArray({"mp"})}};
        const auto answer = rooms.HandleMasterOperation(++last, {operation::CREATE_ROOM, request});
        rooms.HandleMatchOperation(last, {operation::CREATE_ROOM, request});
        return ValueOr(answer.parameters, parameter::ROOM_NAME, std::string());
    };
    const std::string first = roomFor(1, 10);
    rooms.HandleMatchOperation(last, Write(THE_ROOM, {{"mp", 7}}));
    EXPECT_EQ(roomFor(1, 10.4), first);
    EXPECT_NE(roomFor(2, 10.4), first) << "another map";
    EXPECT_EQ(roomFor(1, 10.4, "own"), "own");
    EXPECT_EQ(roomFor(1, 12), first);
    const std::string second = roomFor(1, 12);
    EXPECT_NE(second, first) << "it is full";
    EXPECT_EQ(roomFor(1, 13.9), second);
    EXPECT_NE(roomFor(1, 14.1), second) << "it is too old";
}

TEST_F(RealtimeRooms, TwoDevicesOfAnAccountThatBeginTogetherGetARoomEach) {
    const Parameters request{{parameter::PLAYER_PROPERTIES, Table{{property::USER_ID, std::string("ann")}}},
                             {parameter::PROPERTIES, Table{{"mp", 1}}},
                             {parameter::LISTED_PROPERTIES, ToArray({"mp"})}};
    for (const SessionId session : {1, 2}) rooms.HandleMasterOperation(session, {operation::CREATE_ROOM, request});
    for (const SessionId session : {1, 2}) rooms.HandleMatchOperation(session, {operation::CREATE_ROOM, request});
    EXPECT_TRUE(got[1].size() == 1 && got[2].size() == 1 && rooms.RoomCount() == 2);
}

TEST_F(RealtimeRooms, AnEmptyRoomIsNotListedAndEndsSoon) {
    const auto listed = [&] {
        const auto list = rooms.HandleMasterOperation(9, {operation::GET_GAME_LIST}).parameters;
        return ValueOr(list, parameter::ROOMS, Table()).size();
    };
    Enter(1, "room", "ann");
    EXPECT_EQ(listed(), 1u);
    rooms.LeaveMatch(1);
    EXPECT_EQ(listed(), 0u);
    EXPECT_EQ(rooms.RoomCount(), 1u);
    rooms.Advance(5);
    EXPECT_EQ(rooms.RoomCount(), 0u);
}

TEST_F(RealtimeRooms, GiveNumbersAgainOnceAllAreUsedAndAUserHisFormerOne) {
    Enter(1, "room", "ann");
    SessionId session = 1;
    const auto visit = [&](const std::string& user) {
        EXPECT_EQ(Enter(++session, "room", user), result::OK);
        rooms.Disconnect(session);
        return ActorOf(session);
    };
    EXPECT_EQ(visit("bob"), 2);
    for (int number = 3; number < ACTOR_LIMIT; ++number) EXPECT_EQ(visit("cat"), number);
    EXPECT_EQ(visit("dan"), 2);
    EXPECT_EQ(visit("bob"), 3);
    EXPECT_EQ(visit("dan"), 2);
}

TEST_F(RealtimeRooms, AGameCannotCallItsLineFasterThanItIs) {
    Enter(1, "room");
    Enter(2, "room");
    const auto seen = [&](SessionId writer, int claim) {
        const SessionId other = 3 - writer;
        got[other].clear();
        rooms.HandleMatchOperation(writer, Write(int(writer), {{"ping", claim}}));
        const auto& change = std::get<EventData>(got[other].at(0)).parameters;
        return ValueOr(ValueOr(change, parameter::PROPERTIES, Table()), "ping", -1);
    };
    EXPECT_EQ(seen(1, 0), 80);
    EXPECT_EQ(seen(1, 10'000), 10'000);
    EXPECT_EQ(seen(2, 0), -1) << "nobody has measured it";
}

TEST_F(RealtimeRooms, TellTheLobbyAtOnceWhoGetsInAndTheRestLater) {
    rooms.Advance(1);
    rooms.HandleMasterOperation(9, {operation::JOIN_LOBBY});
    const auto news = [&](double now) {
        got[9].clear();
        rooms.Advance(now);
        return got[9].size();
    };
    EXPECT_EQ(news(1.1), 1u);
    Enter(1, "room");
    EXPECT_EQ(news(1.2), 1u);
    const auto write = [&](Key key, Value value) { rooms.HandleMatchOperation(1, Write(THE_ROOM, {{key, value}})); };
    write("mp", 1);
    EXPECT_EQ(news(1.5), 0u);
    write(property::IS_OPEN, false);
    EXPECT_EQ(news(1.6), 1u);
    write("mp", 2);
    EXPECT_EQ(news(4.5), 0u);
    EXPECT_EQ(news(4.7), 1u);
    EXPECT_EQ(news(9), 0u);
}

TEST(FullServer, HasAnEmptyRoomMakeWayForAnother) {
    BareRooms server({.rooms = 3});
    for (SessionId session = 1; session <= 3; ++session) server.Enter(session, fmt::format("room {}", session));
    EXPECT_EQ(server.Choose(4, "new"), result::LIMIT_REACHED);
    for (const SessionId session : {2, 1}) server.rooms.LeaveMatch(session);
    EXPECT_EQ(server.Choose(4, "new"), result::OK);
    EXPECT_EQ(server.rooms.RoomCount(), 3u);
    EXPECT_EQ(server.Choose(5, "newer"), result::OK);
    EXPECT_EQ(server.Choose(6, "newest"), result::LIMIT_REACHED);
}

TEST(RoomsOfSquads, HoldPlacesOnlyForTheirMates) {
    BareRooms server({.players = 3}, {.companionsOf = [](auto&) { return std::vector<std::string>{"bob"}; }});
    EXPECT_EQ(server.Choose(1, "room", "ann", {"bob", "nobody", "nobody else"}), result::OK);
    EXPECT_EQ(server.Choose(2, "room", "cat"), result::OK);
    EXPECT_EQ(server.Choose(3, "room", "dan"), result::ROOM_FULL);
    EXPECT_EQ(server.Choose(3, "room", "bob"), result::OK);
}

FUZZ(RealtimeMessages, Rooms, LifeOfAnObject(), LifeOfAMaster()) {
    std::vector<Message> messages;
    try {
        messages = DeserializeMessageArray(Bytes(input.begin(), input.end())).value_or(messages);
    } catch (const UnreadableBytes&) {
        return;
    }

    constexpr SessionId HOSTILE = 1, BYSTANDER = 9;
    BareRooms server;
    server.Enter(HOSTILE, "room");
    server.Enter(2, "room");
    server.Enter(BYSTANDER, "another room");
    for (const Message& message : messages) {
        const auto* request = std::get_if<OperationRequest>(&message);
        if (!request) continue;
        if (request->code < operation::SET_PROPERTIES) server.rooms.HandleMasterOperation(HOSTILE, *request);
        else server.rooms.HandleMatchOperation(HOSTILE, *request);
    }
    server.Enter(3, "room");
    server.rooms.Disconnect(HOSTILE);
    server.rooms.Advance(1);
    EXPECT_EQ(server.got[BYSTANDER].size(), 1u);
}
