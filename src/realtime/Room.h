#pragma once
#include "realtime/Player.h"
#include "realtime/wire/Messages.h"

namespace realtime {

/// The room that the client is in. A `Ref` to it reads as none once the client has left.
class Room final : public PropertyHolder {
public:
    /// From the server's answer to the entry.
    Room(Client& client, const Parameters& entry);

    const std::string& Name() const { return _name; }
    int MaxPlayers() const;
    bool IsOpen() const;
    bool IsVisible() const;
    /// False unless this client is the master.
    bool SetIsOpen(bool isOpen);
    bool SetIsVisible(bool isVisible);

    int PlayerCount() const { return int(_others.size()) + 1; }
    /// All players, also the local one, in the order of their actor numbers.
    std::vector<engine::Ref<Player>> Players() const;
    std::vector<engine::Ref<Player>> OtherPlayers() const;
    engine::Ref<Player> GetPlayer(int actorNumber) const;

    int MasterClientId() const { return _masterClientId; }
    /// Makes another player the master client; only the present master may do that. The role changes, on this client
    /// too, when the server has confirmed it.
    bool SetMasterClient(const Player& player);

private:
    friend class Client;
    friend class LocalPlayer;

    /// A write that the server has not answered yet.
    struct UnconfirmedWrite {
        int actor;
        std::vector<Key> keys;
    };

    bool Write(const Table& changes) override { return Write(THE_ROOM, changes); }
    bool Write(int actor, const Table& changes);
    void OnWriteAnswered(const OperationResponse& response);
    void TakeFromServer(int actor, const Table& changes);
    bool IsUnconfirmed(int actor, const Key& key) const;
    PropertyHolder* HolderOf(int actor);
    void Announce(int actor, const Table& changes);

    void OnEvent(EventData& event);
    Player* AddPlayer(int actor, const Table& properties);
    void RemovePlayer(int actor, int master);
    void SwitchMaster(int actor);

    std::string _name;
    int _masterClientId = 0;
    std::map<int, engine::Owned<Player>> _others;
    std::deque<UnconfirmedWrite> _unconfirmed;
};

}  // namespace realtime
