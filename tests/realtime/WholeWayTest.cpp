#include "TestDrone.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Guest.h"

using namespace realtime;

namespace {
TestDrone& DroneOf(const NetworkObjects& objects, int viewId) {
    return *objects.Find(viewId)->Owner().Get<TestDrone>();
}
}  // namespace

TEST(RealtimeOverSockets, ThreeClientsShareARoomLoseItsMasterAndALateJoinerFindsItAsItStands) {
    Game game;
    game.Play("menu");
    Guest ann(game, "Ann"), bob(game, "Bob"), late(game, "Late");
    auto& annsObjects = game.services.Create<NetworkObjects>(ann.client);
    auto& latesObjects = game.services.Create<NetworkObjects>(late.client);
    auto& client = game.Get<Client>();
    auto& objects = game.Get<NetworkObjects>();

    // Ann opens a room; the game finds it in the lobby, and Bob follows.
    ann.Create("harbour", {.customRoomProperties = {{"mp", 701}}, .customRoomPropertiesForLobby = {"mp"}});
    const glm::quat upright{1, 0, 0, 0};
    const int bot = annsObjects.InstantiateRoomObject("Network/Drone", {}, upright)->Get<NetworkView>()->ViewId();
    const int own = annsObjects.Instantiate("Network/Drone", {}, upright)->Get<NetworkView>()->ViewId();
    client.LocalPlayer().SetUserId(std::to_string(game.Get<ProfileInfo>().profileId));
    client.onConnectedToMaster.Add(engine::On([&] { client.JoinLobby(); }));
    client.onRoomListUpdate.Add(engine::On([&](const std::vector<RoomInfo>& rooms) {
        if (!rooms.empty() && ValueOr(rooms[0].customProperties, "mp", 0) == 701) client.JoinRoom(rooms[0].name);
    }));
    ASSERT_TRUE(client.ConnectUsingSettings());
    game.RunUntil([&] { return client.InRoom(); }, 2);
    bob.Join("harbour");

    // They share properties, events, calls, streams and the clock.
    ann.client.CurrentRoom()->SetCustomProperties({{"stake", 5}});
    client.LocalPlayer().SetCustomProperties({{"hl", 80}});
    client.RaiseEvent(1, glm::vec3(1, 2, 3));
    annsObjects.Find(bot)->Call("Land", CallTarget::AllBuffered, {3, glm::vec2(0, 4)});
    DroneOf(annsObjects, bot).height = 6;
    game.Run(1);
    EXPECT_EQ(ValueOr(client.CurrentRoom()->CustomProperties(), "stake", 0), 5);
    ASSERT_EQ(bob.Got(1).size(), 1u);
    EXPECT_EQ(bob.Got(1)[0].sender, 2);
    EXPECT_EQ(DroneOf(objects, bot).notes, "100001 of 0 with 0;made;land 3 4;");
    EXPECT_EQ(DroneOf(objects, bot).height, 6);
    EXPECT_NEAR(client.Time(), bob.client.Time(), 0.05);

    // Ann vanishes: the game has her role and the room's object, and her own is gone.
    ann.Faults().isCut = true;
    game.RunUntil([&] { return client.IsMasterClient(); }, 2);
    EXPECT_TRUE(objects.Find(bot)->IsMine() && !objects.Find(own));
    DroneOf(objects, bot).height = 9;

    late.Join("harbour");
    game.Run(0.5);
    const Room& room = *late.client.CurrentRoom();
    EXPECT_EQ(std::tuple(room.MasterClientId(), room.PlayerCount(), ValueOr(room.CustomProperties(), "stake", 0)),
              std::tuple(2, 3, 5));
    EXPECT_EQ(ValueOr(room.GetPlayer(2)->CustomProperties(), "hl", 0), 80);
    EXPECT_EQ(DroneOf(latesObjects, bot).notes, "100001 of 0 with 0;made;land 3 4;");
    EXPECT_EQ(DroneOf(latesObjects, bot).height, 9);
    EXPECT_FALSE(latesObjects.Find(own));
    EXPECT_EQ(ann.disconnectCause, DisconnectCause::ConnectionLost);
}
