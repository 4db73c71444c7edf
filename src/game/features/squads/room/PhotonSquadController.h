#pragma once
#include "game/features/squads/SquadTerms.h"
#include "game/features/squads/SquadView.h"
#include "game/features/squads/room/SquadModel.h"
#include "game/features/squads/server/PlatoonRequests.h"
#include "game/features/wire/SendData.h"

class HttpInviteController;
class RealtimeConnector;
namespace realtime {
class Client;
struct EventData;
}  // namespace realtime

namespace PhotonSquad {

class PhotonSquadControllerState;

/// Holds the local player's squad, and shows it on a view if there is one. The game server decides who belongs to it:
/// see PhotonSquadServer.cpp. The members keep in step through a hidden room, with the commands of
/// PhotonSquadCommands.cpp, and go into battle together. For that the controller is a state machine: each State has an
/// object that reacts to the realtime client. A lone player passes the states too, since they connect for the map page.
class PhotonSquadController : public engine::Service {
public:
    using Player = SquadModel::Player;

    static constexpr int RECONNECT_COUNT = 10;
    static constexpr double RECONNECT_SECONDS_INTERVAL = 3;

    PhotonSquadController(Player myPlayer, HttpInviteController& inviteController,
                          PlatoonRequests::Processor& networkProcessor);

    /// The same record in every squad.
    const Player& MyPlayer() const { return _myPlayer; }
    /// Empty outside a squad.
    engine::Ref<SquadModel> Squad() const { return _squad.AsRef(); }
    bool InSquad() const { return bool(_squad); }
    bool IsCaptain() const { return InSquad() && _squad->Captain() && *_squad->Captain() == *_myPlayer; }
    void SetSquadView(engine::Ref<SquadView> view);

    State CurrentState() const { return _currentState; }
    void SetState(State state);
    /// The squad has gone to a battle together, so a member who is not in its room may still be fighting.
    bool SquadPlayersInBattle() const { return _squadPlayersInBattle; }
    /// The name of the hidden room of a squad with CurrentSquadID.
    std::string GetRoomName() const { return fmt::format("squad_{0}", CurrentSquadID); }
    /// The room of the squad that the player is in.
    const std::string& SquadRoomName() const { return _squadRoomName; }

    /// A squad of only its captain.
    static engine::Owned<SquadModel> CreateNewSquadModel(const Player& captain);

    // ---- actions that are reported to the game server
    /// The member is removed when he leaves.
    engine::Flow KickPlayer(int id);
    void CreateSquad() { CreateSquadWithAction({}); }
    /// `action` runs when the server has answered, even with an error.
    engine::Flow CreateSquadWithAction(engine::Callback<> action);
    /// The model already holds its captain and MyPlayer. The player is declined unless the server's last report lists
    /// him, and if he has left for a battle meanwhile.
    void JoinSquad(engine::Owned<SquadModel> squad);
    void LeaveSquad();
    /// In a battle, the leave waits for its end.
    void LeaveSquadWithReason(LeaveReasons reason);
    /// Has the game server report who is in the squad.
    engine::Task<> AskForMembers();
    /// Takes the "Platoons" of a profile update, of which only the first counts.
    void HandleSquadInfoUpdate(const engine::Json& platoons);

    // ---- the way into battle and back
    void StartBattle(BattleStart battle);
    void OnBattleEnded();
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
    engine::Event<LeaveReasons> OnLeaveWithReasonEvent;
    engine::Event<BattleStart> OnBattleStarted;
    /// A member is out who could not say so himself, since his game was closed in a battle.
    engine::Event<const Player&> OnPlayerLost;

    /// The server's id of the current squad, or of the one that it reported last.
    int CurrentSquadID = 0;

protected:
    void OnInjected() override;

private:
    engine::Owned<PhotonSquadControllerState> MakeState(State state);

    // These change the squad on this client only, and send nothing to the game server.
    void BeginOwnSquad();
    void Enter(engine::Owned<SquadModel> squad);
    void Leave();

    void LinkSquad(SquadModel& squad);
    void RecalculateViewValidState();
    void OnPlayerUpdated(const Player& player);

    bool IsListed(int playerId) const { return std::ranges::count(_serverList, playerId) > 0; }
    engine::Flow Withdraw(bool isOwner);

    void Send(Command command, realtime::Value data, bool isForMeToo);
    void OnEvent(const realtime::EventData& event);
    void ObeyMember(const SendData& message);
    void ObeyCaptain(const SendData& message);
    void GoToBattle(const realtime::Value& data);

    engine::Inject<realtime::Client> _client;
    engine::Inject<RealtimeConnector> _connector;
    Player _myPlayer;
    engine::Owned<SquadModel> _squad;
    engine::Ref<SquadView> _squadView;
    State _currentState = State::NotInSquadState;
    engine::Owned<PhotonSquadControllerState> _state;  // none until the first change
    std::string _squadRoomName;
    bool _squadPlayersInBattle = false;
    std::optional<LeaveReasons> _leaveAfterBattleAction;

    engine::Ref<HttpInviteController> _inviteController;
    PlatoonRequests _requests;
    std::vector<int> _serverList;     // the members whom the server has reported last
    bool _requestInProgress = false;  // a creation, or a withdrawal from a platoon that the server still reports
    bool _needRemoveSquad = true;     // the client has no squad that the server may keep
    bool _hasHadSquad = false;        // in this run
    int _kickedPlayerId = 0;
};

}  // namespace PhotonSquad
using HttpPhotonSquadController = PhotonSquad::PhotonSquadController;
