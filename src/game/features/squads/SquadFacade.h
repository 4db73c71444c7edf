#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/squads/SquadTerms.h"

class HttpInviteController;
class PhotonPlayerModel;
class ProfileInfo;
class SquadView;
struct SquadInvite;
namespace PhotonSquad {
class PhotonSquadController;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The only access to squads for the rest of the game, for the whole run. Until it is initialized, it answers as for a
/// player without a squad, and its commands do nothing. Its event handlers are in SquadFacadeWiring.cpp.
class SquadFacade {
public:
    using Player = std::shared_ptr<PhotonPlayerModel>;
    using State = PhotonSquad::State;

    static constexpr double INVITE_PAUSE_TIME = 10, PAUSE_SQUAD_CREATE_TIME = 5;

    static inline engine::Ref<PhotonSquad::PhotonSquadController> SquadController;
    static inline engine::Ref<HttpInviteController> InviteController;

    static inline engine::PerRun<engine::Event<State>> OnStateChanged, OnError;
    static inline engine::PerRun<engine::Event<LeaveReasons>> OnLeaveWithReason;
    static inline engine::PerRun<engine::Event<int>> OnPlayerNotEnoughFuel;
    static inline engine::PerRun<engine::Event<const SquadInvite&>> OnInvitedToSquad, OnInviteAccepted;
    static inline engine::PerRun<engine::Event<const PhotonPlayerModel&>> OnInviteSended;
    static inline engine::PerRun<engine::Event<>> OnCreationFailed;

    SquadFacade() = delete;
    /// Only the first call of a run has an effect.
    static void Initialize(Novaru::Exchange::IMessageBrokerGlobal& messageBrokerGlobal, ProfileInfo& profileInfo,
                           Novaru::Core::Network::ServerSystem::INetworkProcessor& networkProcessor);
    static bool IsInitilized() { return bool(SquadController); }

    // ---- questions
    static State CurrentState();
    static bool InSquad();
    static bool IsCaptain();
    static bool IsInSquadRoom();
    static bool IsAllPlayersReady();
    /// These three are null if there is no such player.
    static Player MyPlayer();
    static Player Captain();
    static Player GetPlayerByID(int playerID);
    /// The members with the local player; empty outside a squad.
    static std::vector<Player> Players();
    static std::vector<int> PlayerIds();
    static bool ContainsPlayer(int playerID) { return GetPlayerByID(playerID) != nullptr; }
    static int GetMaxGroupLevelInSquad();
    static int GetMaxBattlesCountInSquad();
    static int GetMinFuelInSquad();
    /// False for a few seconds after a squad was asked for.
    static bool ReadyToCreate() { return engine::Time().scaled > *_nextCreationTime; }
    /// True for a few seconds after the player was invited.
    static bool IsInvitePending(int playerID);

    // ---- commands
    static void CreateSquad();
    /// A captain's leaving dissolves the squad.
    static void LeaveSquad();
    static void LeaveSquadWithReason(LeaveReasons reason);
    static void KickPlayer(const PhotonPlayerModel& player);
    static void SendInviteTo(const PhotonPlayerModel& player);
    static void SetSquadView(engine::Ref<SquadView> view);
    /// Takes the squad, if there is one, into the battle.
    static void StartBattle(BattleStart battle);
    /// Tells the squad which member lacks the fuel for the chosen map.
    static void PlayerNotEnoughFuel(int playerID);
    /// Reports that the realtime service cannot be reached.
    static void ErrorConnection();
    /// Applies the squads' share of a profile update. The invites are null if it has none.
    static void HandleProfileInfoChanges(const engine::Json& platoonsInfo, bool squadSettingsIsEnabled,
                                         const engine::Json& invitesInfo);

private:
    static void AnnounceLeaving();

    static void ListenToInvites();
    static void ListenToSquad();
    static void ListenToGame();
    static void JoinSquad(const SquadInvite& invite);
    static void FollowCaptain(BattleStart battle);
    static void HandleError(State state);
    static void RefreshMyPlayer();
    static void CheckAccount();
    static void FollowPage(const std::string& previousPage, const std::string& activePage);

    static inline engine::Ref<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    static inline engine::Ref<ProfileInfo> _profileInfo;
    static inline engine::PerRun<double> _startTime;  // Unix seconds; older invitations are of an earlier run
    static inline engine::PerRun<double> _nextCreationTime;
    /// By player id: the game time until which the invitation is fresh.
    static inline engine::PerRun<std::map<int, double>> _invitedPlayers;
};
