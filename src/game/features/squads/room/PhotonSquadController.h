#pragma once
#include "game/features/squads/model/SquadController.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/features/wire/SendData.h"

class RealtimeConnector;
namespace realtime {
class Client;
struct EventData;
}  // namespace realtime

namespace PhotonSquad {

class PhotonSquadControllerState;

/// Keeps the squad in step with its other members through a hidden room, and follows it into battle. It is a state
/// machine: each State has an object that reacts to the realtime client. A lone player passes the states too, since
/// they connect for the map page. The commands between the members are in PhotonSquadCommands.cpp.
class PhotonSquadController : public SquadController<PhotonPlayerModel> {
public:
    static constexpr int RECONNECT_COUNT = 10;
    static constexpr double RECONNECT_SECONDS_INTERVAL = 3;

    using SquadController::SquadController;

    State CurrentState() const { return _currentState; }
    void SetState(State state);
    /// The squad has gone to a battle together, so a member who is not in its room may still be fighting.
    bool SquadPlayersInBattle() const { return _squadPlayersInBattle; }
    const std::string& SquadRoomName() const { return _squadRoomName; }

    /// A captain tells the player to go. The member is removed when he does.
    void KickPlayer(int id) override;
    void CreateSquad() override;
    void JoinSquad(engine::Owned<Model> squad) override;
    void LeaveSquad() override;
    /// In a battle, the leave waits for its end.
    void LeaveSquadWithReason(LeaveReasons reason) override;
    void StartBattle(BattleStart battle) override;
    void OnBattleEnded() override;

    void Reconnect();
    /// Reports that the realtime service cannot be reached.
    void Error() { OnError.Raise(_currentState); }
    void SendCommandToOthers(Command command, realtime::Value data = {}) { Send(command, std::move(data), false); }
    void SendCommandToAll(Command command, realtime::Value data = {}) { Send(command, std::move(data), true); }

    // ---- for the state objects
    realtime::Client& Client() const { return *_client; }
    RealtimeConnector& Connector() const { return *_connector; }
    /// The local player counts, too.
    bool IsInCurrentRoom(int playerId) const;
    /// Gives the local realtime player the values of MyPlayer.
    void PublishMyPlayer();
    /// Removes a member from the squad; a captain kicks him first.
    void DropPlayer(int id);
    /// Ends SquadPlayersInBattle once every member is in the room again.
    void NoteWhoIsBack();
    /// Drops a member who has left the room, unless he comes back in time. It goes on through changes of the state.
    engine::Flow WaitPlayerReconnect(int id, engine::CancelToken whileInSquad);

    engine::Event<State> OnStateChangedEvent, OnError;
    engine::Event<int> OnPlayerNotEnoughFuel;

protected:
    void OnInjected() override;
    engine::Owned<Model> CreateNewSquadModel() override;
    void LinkSquad(Model& squad) override;
    virtual std::string GetRoomName(const PhotonPlayerModel& captain) const;

private:
    engine::Owned<PhotonSquadControllerState> MakeState(State state);
    void OnPlayerUpdated(const Player& player);

    void Send(Command command, realtime::Value data, bool isForMeToo);
    void OnEvent(const realtime::EventData& event);
    void ObeyMember(const SendData& message);
    void ObeyCaptain(const SendData& message);
    void GoToBattle(const realtime::Value& data);

    engine::Inject<realtime::Client> _client;
    engine::Inject<RealtimeConnector> _connector;
    State _currentState = State::NotInSquadState;
    engine::Owned<PhotonSquadControllerState> _state;  // none until the first change
    std::string _squadRoomName;
    bool _squadPlayersInBattle = false;
    std::optional<LeaveReasons> _leaveAfterBattleAction;
};

}  // namespace PhotonSquad
