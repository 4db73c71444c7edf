#pragma once
#include "realtime/Player.h"

namespace realtime {

/// This client as the other players of a room see it. It keeps its properties from room to room.
class LocalPlayer final : public Player {
public:
    /// The player of the game's own client.
    static inline engine::Ref<LocalPlayer> Instance;

    explicit LocalPlayer(Client& client) : Player(client, NO_ACTOR) {}

    void SetNickName(const std::string& nickName);
    /// Takes effect at the next room entry.
    void SetUserId(const std::string& userId);

private:
    friend class Client;

    bool Write(const Table& changes) override;
    /// The properties that the player has when he enters a room.
    Table PropertiesForEntry();
    void SendChangesSinceEntry();

    Table _changesSinceEntry;  ///< made while the room's answer was awaited
};

}  // namespace realtime
