#pragma once

#include "engine/Engine.h"

class ProfileInfo;
class RealtimeConnector;
class SignalBus;
class SquadReadiness;
namespace Http {
class BattleServer;
}
namespace Matchmaking {
class MatchMaker;
}
namespace realtime {
class Client;
struct RoomInfo;
}  // namespace realtime
namespace Novaru::ProjectLayer::RoomInfoManager {
class RoomInfoManager;
}

/// The first half of the way into a battle: from the loaded map through the lobby into a room. If the player's unit
/// does not appear in time, a message says so and he returns to the hangar.
class RoomEntry : public engine::Component {
protected:
    void OnWake() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    engine::Flow ConnectToPhoton();
    engine::Flow SpareReturnToHangar(engine::CancelToken whileEntering);
    void StopSpareReturn() { _entering.Cancel(); }
    void GiveUp();
    void ShowCannotConnect();
    void OnRoomListReceived();
    const realtime::RoomInfo* ChooseRoom() const;
    void JoinRoom(const realtime::RoomInfo* room);
    void OnJoinRoomFailed(int code);

    engine::Inject<realtime::Client> _client;
    engine::Inject<RealtimeConnector> _connector;
    engine::Inject<Matchmaking::MatchMaker> _matchMaker;
    engine::Inject<Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager> _roomInfoManager;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<SignalBus> _signalBus;
    engine::Ref<SquadReadiness> _squad;
    engine::CancelSource _entering;
    std::set<std::string> _triedRooms;
};
