#pragma once

#include "realtime/types/Value.h"

class GameData;
struct EventInfo_U;
namespace Matchmaking {
class MatchMaker;
}
namespace realtime {
class Client;
class Player;
}  // namespace realtime

/// On the master: assigns joining players to teams, keeps the teams' counts in the lobby's list up to date, and closes
/// the room when it has grown old.
class RoomKeeper : public engine::Component {
protected:
    void OnWake() override;

private:
    void OnImMaster(bool isCreator);
    void OnFirstRequestToMaster(const EventInfo_U& request);
    void OnRoomPropertiesUpdate(const realtime::Table& changes);
    void OnPlayerLeft(realtime::Player& player);
    void RecalcCountryMembers();
    void WatchRoomAge();
    engine::Routine CheckIfRoomIsOld();

    engine::Inject<realtime::Client> _client;
    engine::Inject<Matchmaking::MatchMaker> _matchMaker;
    engine::Inject<GameData> _gameData;
    engine::Routine _ageWatch;
};
