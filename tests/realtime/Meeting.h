#pragma once
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"
#include "realtime/offline/OfflinePeer.h"
#include "realtime/offline/OfflineServer.h"
#include "support/Stage.h"

/// A client that notes its callbacks.
struct Attendee : realtime::Client {
    Attendee() {
        using engine::On;
        using realtime::Player;
        const auto note = [this](std::string word) { return On(this, [this, word] { Note(word); }); };
        const auto notePlayer = [this](std::string word) {
            return On(this, [this, word](Player& player) { Note(fmt::format("{} {}", word, player.ActorNumber())); });
        };
        onConnectedToMaster.Add(note("connected"));
        onDisconnected.Add(On(this, [this](realtime::DisconnectCause cause) { Note(engine::NameOf(cause)); }));
        onJoinedLobby.Add(note("lobby"));
        onCreatedRoom.Add(note("created"));
        onJoinedRoom.Add(note("joined"));
        onLeftRoom.Add(note("out"));
        onRoomPropertiesUpdate.Add(note("properties"));
        onPlayerEnteredRoom.Add(notePlayer("entered"));
        onPlayerLeftRoom.Add(notePlayer("left"));
        onMasterClientSwitched.Add(notePlayer("master"));
        for (Refusal* each : {&onCreateRoomFailed, &onJoinRoomFailed, &onJoinRandomFailed})
            each->Add(On(this, [this](int code, const std::string&) { refusal = code; }));
        onEvent.Add(On(this, [this](const realtime::EventData& event) {
            Note(fmt::format("event {} from {}", event.code, event.sender));
            content = event.CustomData();
        }));
        onRoomListUpdate.Add(
            On(this, [this](const std::vector<realtime::RoomInfo>& rooms) { lists.push_back(rooms); }));
    }
    void Note(std::string_view word) { heard += fmt::format("{};", word); }
    /// What it has heard since it was last asked.
    std::string Heard() { return std::exchange(heard, ""); }
    int Number(const std::string& key) const { return ValueOr(CurrentRoom()->CustomProperties(), key, -1); }

    std::string heard;
    int refusal = 0;
    realtime::Value content;
    std::vector<std::vector<realtime::RoomInfo>> lists;
};

/// Several clients on one set of rooms. A user's session token is his id, reversed.
struct Meeting : testing::Test, Stage {
    using Stage::Run;

    Attendee& Connected(const std::string& user) {
        auto& client = services.Create<Attendee>();
        client.SetPeer(client.NetworkBackend(), std::make_unique<realtime::OfflinePeer>(client, server));
        client.LocalPlayer().SetUserId(user);
        client.sessionToken = [user] { return std::string(user.rbegin(), user.rend()); };
        client.ConnectUsingSettings();
        Settle();
        EXPECT_EQ(client.Heard(), "connected;");
        return client;
    }
    /// Lets a client enter the room, and has everybody forget what he has heard.
    Attendee& Enter(Attendee& client, const realtime::RoomOptions& options = {}) {
        client.JoinOrCreateRoom("room", options);
        Settle();
        EXPECT_TRUE(client.InRoom());
        entered.push_back(&client);
        for (Attendee* each : entered) each->heard.clear();
        return client;
    }
    Attendee& InRoom(const std::string& user, const realtime::RoomOptions& options = {}) {
        return Enter(Connected(user), options);
    }
    /// The return code with which the client is refused, or 0 if he gets in.
    int Try(Attendee& client, const std::string& room) {
        client.refusal = 0;
        client.JoinRoom(room);
        Settle();
        return client.refusal;
    }
    void Settle() { RunFrames(5); }

    std::shared_ptr<realtime::OfflineServer> server = std::make_shared<realtime::OfflineServer>(
        realtime::RoomLimits{.objects = 4}, [](const std::string& user, const std::string& token) {
            return std::ranges::equal(user, std::views::reverse(token));
        });
    std::vector<Attendee*> entered;
};
