#include "Meeting.h"
#include "backend/rooms/RoomServer.h"
#include "realtime/types/TypeRegistry.h"

using namespace realtime;
using namespace std::string_literals;

namespace {
struct RealtimeRoom : Meeting {};

struct Colour {
    static Bytes Write(const Colour& colour) { return {colour.shade}; }
    static Colour Read(ByteView bytes) { return {ByteReader(bytes).Get<std::uint8_t>(std::endian::big)}; }
    std::uint8_t shade;
};
}  // namespace

TEST_F(RealtimeRoom, OfflineModeIsReadyAtOnceAndEndsTheConnectionBeforeIt) {
    Attendee &ann = InRoom("ann"), &bob = InRoom("bob");
    ann.SetOfflineMode(true);
    EXPECT_TRUE(ann.IsConnectedAndReady() && ann.Time() > 0);
    ASSERT_TRUE(ann.CreateRoom(""));
    EXPECT_EQ(ann.Heard(), "");
    Settle();
    EXPECT_EQ(ann.Heard(), "out;ByClient;created;joined;");
    EXPECT_EQ(bob.Heard(), "master 2;left 1;");
    EXPECT_TRUE(ann.IsMasterClient());

    engine::Time().scale = 0;
    ann.RaiseEvent(7, 1, {Receivers::All});
    Settle();
    ann.Disconnect();
    const double time = ann.Time();
    Run(1);
    EXPECT_EQ(ann.Heard(), "event 7 from 1;out;ByClient;");
    EXPECT_FALSE(ann.OfflineMode() || ann.IsConnected() || ann.CurrentRoom());
    EXPECT_NEAR(ann.Time(), time + 1, 0.1);
}

TEST_F(RealtimeRoom, ABackEndWithoutAPeerRefusesAtOnce) {
    auto& client = services.Create<Attendee>();
    EXPECT_FALSE(client.ConnectUsingSettings());
    EXPECT_FALSE(client.IsConnected());
    EXPECT_EQ(Logged("is not available"), 1);
}

TEST_F(RealtimeRoom, TheLobbyListsVisibleRoomsAndThenTheirChanges) {
    Attendee& watcher = Connected("watcher");
    watcher.JoinLobby();
    Settle();
    ASSERT_EQ(watcher.lists.size(), 1u);
    EXPECT_TRUE(watcher.lists[0].empty() && watcher.InLobby());

    Connected("shy").CreateRoom("hidden", {.isVisible = false});
    Attendee& ann = InRoom(
        "ann",
        {.maxPlayers = 4, .customRoomProperties = {{"mp", 0}, {"x", 1}}, .customRoomPropertiesForLobby = {"mp"}});
    for (int map = 1; map <= 50; ++map) {
        ann.CurrentRoom()->SetCustomProperties({{"mp", map}});
        RunFrames();
    }
    Run(3.4);  // what has no effect on who may enter is told every 3 s
    EXPECT_LE(watcher.lists.size(), 8u);
    ASSERT_EQ(watcher.lists.back().size(), 1u);
    const RoomInfo info = watcher.lists.back()[0];
    EXPECT_EQ(std::tuple(info.name, info.isOpen, info.playerCount, info.maxPlayers), std::tuple("room"s, true, 1, 4));
    EXPECT_TRUE(info.customProperties == (Table{{"mp", 50}}));

    Attendee& any = Connected("any");
    any.JoinRandomRoom({{"mp", 3}});
    Settle();
    EXPECT_EQ(any.refusal, result::NO_MATCHING_ROOM);
    any.JoinRandomRoom({{"mp", 50}});
    Settle();
    EXPECT_EQ(any.CurrentRoom()->Name(), "room");

    ann.CurrentRoom()->SetIsVisible(false);
    Run(0.4);
    EXPECT_TRUE(watcher.lists.back().at(0).removedFromList);
    EXPECT_EQ(Try(watcher, "hidden"), 0);
}

TEST_F(RealtimeRoom, EachRefusalHasItsOwnCodeAndAnExpectedUserKeepsHisPlaceForAMinute) {
    Attendee &ann = Connected("ann"), &bob = Connected("bob"), &eve = Connected("eve");
    EXPECT_EQ(Try(eve, "room"), result::ROOM_NOT_FOUND);
    ann.CreateRoom("room", {.maxPlayers = 3}, {"bob", "absent"});
    eve.CreateRoom("room");
    Settle();
    EXPECT_EQ(eve.refusal, result::ROOM_EXISTS);
    EXPECT_EQ(Try(eve, "room"), result::ROOM_FULL);
    eve.LocalPlayer().SetUserId("bob");
    EXPECT_EQ(Try(eve, "room"), result::UNKNOWN_USER);
    eve.LocalPlayer().SetUserId("eve");
    EXPECT_EQ(Try(bob, "room"), 0);

    Run(60);
    EXPECT_FALSE(bob.CurrentRoom()->SetIsOpen(false));
    ann.CurrentRoom()->SetIsOpen(false);
    Settle();
    EXPECT_FALSE(bob.CurrentRoom()->IsOpen());
    EXPECT_EQ(Try(eve, "room"), result::ROOM_CLOSED);
    ann.CurrentRoom()->SetIsOpen(true);
    Settle();
    EXPECT_EQ(Try(eve, "room"), 0);
}

TEST_F(RealtimeRoom, OfTwoWhoComeAtOnceOneCreatesAndEachSeesWhatTheOtherBrought) {
    Attendee &ann = Connected("ann"), &bob = Connected("bob");
    bob.LocalPlayer().SetNickName("Bob");
    bob.LocalPlayer().EditCustomProperties().Set("hl", 100);
    for (Attendee* each : {&ann, &bob}) each->JoinOrCreateRoom("room", {.emptyRoomTtl = 1, .publishUserId = true});
    Settle();
    EXPECT_EQ(ann.Heard(), "created;joined;entered 2;");
    EXPECT_EQ(bob.Heard(), "joined;");
    const auto seen = ann.CurrentRoom()->GetPlayer(2);
    EXPECT_EQ(std::tuple(seen->NickName(), seen->UserId(), ValueOr(seen->CustomProperties(), "hl", 0)),
              std::tuple("Bob"s, "bob"s, 100));
    EXPECT_FALSE(seen->SetCustomProperties({{"hl", 0}}));

    bob.RaiseEvent(1, {});
    bob.LeaveRoom();
    Settle();
    EXPECT_EQ(ann.Heard(), "event 1 from 2;left 2;");
    EXPECT_EQ(bob.Heard(), "out;connected;");
    EXPECT_FALSE(seen);
    EXPECT_EQ(Enter(bob).LocalPlayer().ActorNumber(), 3);

    ann.Disconnect();
    bob.Disconnect();
    Run(0.3);
    EXPECT_EQ(server->CurrentRooms().RoomCount(), 0u);
}

TEST_F(RealtimeRoom, TheMasterNamesAnotherAndClosesAConnectionWhichCanRejoin) {
    Attendee &ann = InRoom("ann"), &bob = InRoom("bob"), &eve = InRoom("eve");
    EXPECT_EQ(ann.CurrentRoom()->GetPlayer(2)->UserId(), "");
    EXPECT_FALSE(eve.CloseConnection(*eve.MasterClient()));
    ann.CurrentRoom()->SetMasterClient(*ann.CurrentRoom()->GetPlayer(3));
    ann.CloseConnection(*ann.CurrentRoom()->GetPlayer(2));  // reaches the server when she is master no more
    Settle();
    EXPECT_EQ(ann.Heard() + bob.Heard(), "master 3;master 3;");

    eve.CloseConnection(*eve.CurrentRoom()->GetPlayer(1));
    Settle();
    EXPECT_EQ(ann.Heard(), "out;ConnectionLost;");
    ASSERT_TRUE(ann.ReconnectAndRejoin());
    Settle();
    EXPECT_EQ(ann.Heard() + bob.Heard(), "joined;left 1;entered 4;");

    EXPECT_EQ(Try(Connected("eve"), "room"), 0);
    EXPECT_EQ(bob.Heard(), "master 2;left 3;entered 5;");
    EXPECT_FALSE(eve.IsConnected());

    bob.CurrentRoom()->SetIsOpen(false);
    Settle();
    eve.ReconnectAndRejoin();
    Settle();
    EXPECT_EQ(std::pair(eve.refusal, eve.State()), std::pair(int(result::ROOM_CLOSED), ClientState::Disconnected));
}

TEST_F(RealtimeRoom, WritesChangeTheOwnCopyAtOnceAndAllEndWithWhatTheServerTookLast) {
    Attendee &ann = InRoom("ann"), &bob = InRoom("bob");
    ann.CurrentRoom()->SetCustomProperties({{"stake", 1}, {"gone", 1}});
    ann.SendAllOutgoingCommands();
    bob.CurrentRoom()->SetCustomProperties({{"stake", 2}});
    EXPECT_EQ(std::tuple(ann.Number("stake"), bob.Number("stake"), bob.heard), std::tuple(1, 2, ""s));
    Settle();
    EXPECT_EQ(std::tuple(ann.Number("stake"), bob.Number("stake"), bob.Number("gone")), std::tuple(2, 2, 1));

    bob.CurrentRoom()->EditCustomProperties().Set("gone", {});
    bob.CurrentRoom()->SetCustomProperties(bob.CurrentRoom()->CustomProperties());
    EXPECT_FALSE(ann.CurrentRoom()->SetCustomProperties({{property::IS_OPEN, false}}));
    Settle();
    ann.CurrentRoom()->SetCustomProperties({{"stake", 3}, {"huge", Bytes(70'000)}});
    Settle();
    for (Attendee* each : {&ann, &bob, &InRoom("late")})
        EXPECT_TRUE(each->CurrentRoom()->CustomProperties() == (Table{{"stake", 2}}));
}

TEST_F(RealtimeRoom, EventsReachTheirReceiversAndNobodyElse) {
    Attendee &ann = InRoom("ann"), &bob = InRoom("bob"), &eve = InRoom("eve"), &outsider = Connected("outsider");
    outsider.CreateRoom("other");
    const std::pair<RaiseEventOptions, std::string> cases[] = {{{Receivers::Others}, "1 3 "},
                                                               {{Receivers::All}, "1 2 3 "},
                                                               {{Receivers::MasterClient}, "1 "},
                                                               {{.targetActors = {3, 3, 77}}, "3 "}};
    for (const auto& [options, expected] : cases) {
        bob.RaiseEvent(5, {}, options);
        Settle();
        std::string receivers;
        for (Attendee* each : {&ann, &bob, &eve, &outsider})
            if (each->Heard() == "event 5 from 2;") receivers += fmt::format("{} ", each->LocalPlayer().ActorNumber());
        EXPECT_EQ(receivers, expected);
    }
    EXPECT_FALSE(bob.RaiseEvent(event::DESTROY_OBJECT, 1));
}

TEST_F(RealtimeRoom, ValuesKeepTheirTypesAndAnUnreadableOneLosesOnlyItself) {
    TypeRegistry::Current().Register(9, Colour::Write, Colour::Read);
    Attendee &ann = InRoom("ann"), &bob = InRoom("bob");
    const Value all = Array{Value(),
                            true,
                            std::uint8_t(1),
                            1,
                            std::int64_t(1),
                            1.f,
                            1.,
                            "text"s,
                            Bytes{1, 2},
                            glm::vec2(1, 2),
                            glm::vec3(1, 2, 3),
                            glm::quat(1, 2, 3, 4),
                            Table{{"b", 1}, {"a", 2}},
                            Custom{Colour{7}}};
    ann.RaiseEvent(1, UnreadCustom{9, {}});
    ann.RaiseEvent(2, all);
    ann.CurrentRoom()->SetCustomProperties({{"bad", UnreadCustom{77, {}}}, {"good", 1}});
    Settle();
    EXPECT_EQ(bob.Heard(), "event 2 from 1;properties;");
    EXPECT_TRUE(bob.content == all);
    EXPECT_EQ(bob.content.As<Array>()->back().As<Colour>()->shade, 7);
    EXPECT_TRUE(bob.CurrentRoom()->CustomProperties() == (Table{{"good", 1}}));
}

TEST_F(RealtimeRoom, TheClockWaitsRatherThanStepBackUntilTheConnectionEnds) {
    SharedClock clock;
    clock.Follow(100);
    clock.Follow(99);
    Run(0.5);
    EXPECT_DOUBLE_EQ(clock.Now(), 100);
    Run(1);
    EXPECT_NEAR(clock.Now(), 100.5, 0.05);
    clock.Release();
    clock.Follow(5);
    EXPECT_NEAR(clock.Now(), 5, 1e-6);
}
