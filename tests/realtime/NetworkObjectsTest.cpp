#include "Meeting.h"
#include "TestDrone.h"
#include "support/Fuzz.h"

using namespace realtime;

COMPONENT(TestDrone);
REMOTE_CALLS(TestDrone, Land);
OPEN_REMOTE_CALLS(TestDrone, Wave);

namespace {
constexpr const char* DRONE = "Network/Drone";
const glm::quat UPRIGHT{1, 0, 0, 0};

struct RealtimeObjects : Meeting {
    /// A client with copies of its own.
    struct Pilot {
        NetworkView& View(int id) const { return *objects.Find(id); }
        TestDrone& Drone(int id) const { return *View(id).Owner().Get<TestDrone>(); }
        std::string Notes(int id) const { return std::exchange(Drone(id).notes, ""); }
        int Launch() const { return objects.Instantiate(DRONE, {1, 2, 3}, UPRIGHT, {7})->Get<NetworkView>()->ViewId(); }

        Attendee& client;
        NetworkObjects& objects;
    };
    Pilot Join(const std::string& user) {
        Attendee& client = Connected(user);
        auto& objects = services.Create<NetworkObjects>(static_cast<Client&>(client));
        return {Enter(client), objects};
    }

    Pilot ann = Join("ann"), bob = Join("bob"), eve = Join("eve");
};
}  // namespace

TEST_F(RealtimeObjects, AnObjectKnowsItselfBeforeItWakesAndGoesBeforeItsOwner) {
    const int id = bob.Launch();
    EXPECT_EQ(bob.Notes(id), "200001 of 2 with 1;made;");
    EXPECT_EQ(bob.Launch(), id + 2);
    Settle();
    EXPECT_EQ(ann.Notes(id), "200001 of 2 with 1;made;");
    EXPECT_EQ(ann.View(id).Owner().Position(), glm::vec3(1, 2, 3));
    EXPECT_EQ(ann.View(id + 1).InstantiationId(), id);
    EXPECT_TRUE(bob.View(id).IsMine() && !ann.View(id).IsMine());

    EXPECT_FALSE(eve.objects.DestroyObject(eve.View(id + 2)));
    EXPECT_TRUE(ann.objects.DestroyObject(ann.View(id + 3)));
    Settle();
    EXPECT_FALSE(bob.objects.Find(id + 2));

    const engine::Ref<NetworkView> own = &bob.View(id), copy = &ann.View(id);
    ann.client.onPlayerLeftRoom.Add(engine::On([&] { ann.client.Note(copy ? "still there" : "gone"); }));
    bob.client.Disconnect();
    Settle();
    EXPECT_EQ(ann.client.Heard(), "left 2;gone;");
    EXPECT_TRUE(own && own->IsMine() && !own->TransferOwnership(1));
}

TEST_F(RealtimeObjects, RoomObjectsFollowTheMasterAndALateJoinerFindsThemAsTheyStand) {
    EXPECT_FALSE(bob.objects.InstantiateRoomObject(DRONE, {}, UPRIGHT));
    NetworkView& made = *ann.objects.InstantiateRoomObject(DRONE, {}, UPRIGHT)->Get<NetworkView>();
    const int id = made.ViewId();
    made.Call("Land", CallTarget::AllBuffered, {1, glm::vec2(0, 5)});
    made.Call("Wave", CallTarget::All);
    made.TransferOwnership(3);
    ann.client.Disconnect();
    Settle();
    EXPECT_TRUE(eve.View(id).IsMine() && eve.View(id).IsRoomView() && !bob.View(id).IsMine());

    const Pilot late = Join("late");
    EXPECT_EQ(late.Notes(id), "100001 of 3 with 0;made;land 1 5;");
    eve.client.Disconnect();
    Settle();
    EXPECT_TRUE(bob.View(id).IsMine() && !late.View(id).IsMine());
    bob.client.Disconnect();
    Settle();
    EXPECT_TRUE(late.View(id + 1).IsMine());
}

TEST_F(RealtimeObjects, ACallIsObeyedFromOwnerOrMasterUnlessItIsOpenToAll) {
    const int id = bob.Launch();
    Settle();
    const auto notes = [&] {
        Settle();
        return fmt::format("{}|{}|{}", ann.Notes(id), bob.Notes(id), eve.Notes(id));
    };
    notes();
    const Array place{1, glm::vec2(0, 2)};
    bob.View(id).Call("Land", CallTarget::All, place);
    EXPECT_EQ(bob.Notes(id), "land 1 2;");
    EXPECT_EQ(notes(), "land 1 2;||land 1 2;");
    ann.View(id).Call("Land", *ann.client.CurrentRoom()->GetPlayer(3), place);
    EXPECT_EQ(notes(), "||land 1 2;");

    eve.View(id).Call("Land", CallTarget::All, place);
    bob.View(id).Call("Land", CallTarget::Others, {1.5f, glm::vec2()});
    bob.View(id).Call("OnWake", CallTarget::Others);
    eve.View(id).Call("Wave", CallTarget::MasterClient);
    EXPECT_EQ(notes(), "wave;||");
}

TEST_F(RealtimeObjects, TheOwnerStreamsTwentyTimesASecondAndNeverAnEmptyUpdate) {
    const int id = bob.Launch();
    Run(1);
    EXPECT_TRUE(ann.Drone(id).times.empty());
    bob.Drone(id).height = 4;
    Run(2);
    EXPECT_EQ(ann.Drone(id).height, 4);
    EXPECT_NEAR(double(ann.Drone(id).times.size()), 39, 2);
    EXPECT_NEAR(ann.Drone(id).times.back(), ann.client.Time() - 0.07, 0.07);
    EXPECT_TRUE(bob.Drone(id).times.empty());
}

TEST_F(RealtimeObjects, AStreamLeavesInTheFrameThatWritesIt) {
    const int id = bob.Launch();
    bob.Drone(id).height = 4;
    Settle();
    const std::vector<double>& sent = ann.Drone(id).times;
    for (std::size_t known = sent.size(), frame = 0; frame < 50; known = sent.size(), ++frame) {
        RunFrames();
        if (sent.size() > known) EXPECT_LT(ann.client.Time() - sent.back(), FRAME + 1e-6);
    }
}

TEST_F(RealtimeObjects, ForgedCommandsChangeNothing) {
    const int id = bob.Launch();
    Settle();
    Array streams = StreamUpdates::Begin(1);
    StreamUpdates::Add(streams, id, 0, {9.f});
    const auto creation = [](int instantiationId, int owner, bool isRoomObject, const char* path) {
        return ObjectCreation{instantiationId, 2, owner, isRoomObject, path}.ToValue();
    };
    const std::pair<std::uint8_t, Value> forgeries[] = {
        {event::DESTROY_OBJECT, id},
        {event::HAND_OVER, HandOver{id, 3}.ToValue()},
        {event::STREAMS, streams},
        {event::CREATE_OBJECT, creation(200'011, 3, false, DRONE)},
        {event::CREATE_OBJECT, creation(300'011, 2, false, DRONE)},
        {event::CREATE_OBJECT, creation(300'021, NO_OWNER, true, DRONE)},
        {event::CREATE_OBJECT, creation(300'031, 3, false, "Network/Crate")},
        {event::CREATE_OBJECT, creation(300'041, 3, false, "Common/MessageBox")}};
    for (const auto& [code, content] : forgeries) eve.client.RaiseObjectEvent(code, content);
    Settle();
    ann.client.RaiseObjectEvent(event::HAND_OVER,
                                HandOver{id, 1}.ToValue());  // she is the master, but it is not the room's
    Settle();
    EXPECT_EQ(std::pair(ann.View(id).OwnerActorNumber(), ann.Drone(id).height), std::pair(2, 0.f));
    EXPECT_EQ(scenes.FindAll<NetworkView>().size(), 6u);
}

TEST_F(RealtimeObjects, AnObjectBeyondTheLimitIsTakenFromItsMakerToo) {
    int last = 0;
    for (int count = 0; count < 5; ++count) last = bob.Launch();
    Settle();
    EXPECT_TRUE(ann.objects.Find(last - 2));
    EXPECT_FALSE(ann.objects.Find(last) || bob.objects.Find(last));
}

namespace {
std::string WhatAServerSends() {
    const auto eventWith = [](std::uint8_t code, Parameters parameters) {
        return Share(EventData{code, 2, std::move(parameters)});
    };
    Array streams = StreamUpdates::Begin(1);
    StreamUpdates::Add(streams, 200'001, 0, {1.f});
    const Bytes bytes = SerializeMessageArray(std::array{
        eventWith(event::PLAYER_ENTERED, {{parameter::PLAYER_PROPERTIES, Table{{"hl", 1}}}}),
        eventWith(event::CREATE_OBJECT, {{parameter::DATA, ObjectCreation{200'001, 2, 2, false, DRONE}.ToValue()}}),
        eventWith(event::REMOTE_CALL, {{parameter::DATA, RemoteCall{200'001, "Wave", {}}.ToValue()}}),
        eventWith(event::STREAMS, {{parameter::DATA, streams}}),
        eventWith(event::HAND_OVER, {{parameter::DATA, HandOver{200'001, 1}.ToValue()}}),
        eventWith(event::PROPERTIES_CHANGED, {{parameter::ACTOR, 2}, {parameter::PROPERTIES, Table{{"hl", Value()}}}}),
        Share(OperationResponse{operation::SET_PROPERTIES, result::NOT_ALLOWED}),
        eventWith(event::DESTROY_OBJECT, {{parameter::DATA, 200'001}}),
        eventWith(event::PLAYER_LEFT, {{parameter::MASTER, 1}})});
    return {bytes.begin(), bytes.end()};
}
}  // namespace

FUZZ(RealtimeMessages, Client, WhatAServerSends()) {
    std::vector<Message> messages;
    try {
        messages = DeserializeMessageArray(Bytes(input.begin(), input.end())).value_or(messages);
    } catch (const UnreadableBytes&) {
        return;
    }

    Stage stage;
    auto& client = stage.services.Create<Client>();
    stage.services.Create<NetworkObjects>(client);
    client.SetOfflineMode(true);
    client.CreateRoom("room");
    stage.RunFrames();
    for (Message& message : messages) {
        if (auto* event = std::get_if<EventData>(&message)) client.OnEvent(std::move(*event));
        if (auto* response = std::get_if<OperationResponse>(&message)) client.OnOperationResponse(std::move(*response));
    }
    stage.RunFrames();
    EXPECT_TRUE(client.InRoom() && stage.errors.empty());
}
