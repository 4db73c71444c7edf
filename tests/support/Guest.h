#pragma once
#include "backend/rooms/ConnectionFaults.h"
#include "realtime/Client.h"
#include "realtime/wire/ObjectEvents.h"
#include "support/Game.h"

/// A further player: a real client on a real socket, with an account of his own and no game behind him. The calls that
/// need the server run frames until it has answered, and throw if it refuses. All else is done through `client`.
class Guest {
public:
    Guest(Stage& stage, backend::LocalServer& server, const std::string& nickName = "Guest");
    explicit Guest(Game& game, const std::string& nickName = "Guest") : Guest(game, game.server, nickName) {}
    Guest(const Guest&) = delete;
    /// His socket closes, as if his program had ended.
    ~Guest();

    /// Goes to the master server. The calls below do that first, if need be.
    Guest& Connect();
    /// Waits for the first list.
    Guest& JoinLobby();
    Guest& Create(const std::string& room, const realtime::RoomOptions& options = {});
    Guest& Join(const std::string& room);
    Guest& Leave();

    int ActorNumber() const { return client.LocalPlayer().ActorNumber(); }
    /// Makes an object on the other clients, and returns its view id.
    int Instantiate(const std::string& templatePath, glm::vec3 position = {}, realtime::Array data = {},
                    bool isRoomObject = false);
    void Stream(int viewId, realtime::Array values);
    void Call(int viewId, const std::string& method, realtime::Array arguments = {});
    void Destroy(int viewId);

    /// The events of that code that he has got, the oldest first: the game's, or those of `realtime::event`.
    std::vector<realtime::EventData> Got(std::uint8_t code) const;
    /// What the server does to his connection. He must have asked for a room on it.
    backend::ConnectionFaults& Faults();

    realtime::Client& client;
    std::int64_t playerId = 0;
    std::string userId;
    std::map<std::string, realtime::RoomInfo> lobby;
    std::optional<realtime::DisconnectCause> disconnectCause;

private:
    void Listen();
    void Await(bool isSent, const std::function<bool()>& isDone);

    Stage& _stage;
    backend::LocalServer& _server;
    std::vector<realtime::EventData> _events;
    std::optional<std::string> _refusal;
    int _listsHeard = 0, _viewCount = 0;
};
