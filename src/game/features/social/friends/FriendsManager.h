#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/social/friends/ScoresFriend.h"
#include "game/state/config/ServerClock.h"
#include "game/state/network/requests/NetworkAnswer.h"

class GameData;
class IPlayerMenu;
class ProfileInfo;
class ProjectPresets;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Keeps the friends list in step with the game server, and asks for, accepts, declines and ends friendships.
/// Every request is answered with the whole list, which replaces the table and refills the friends page.
class FriendsManager : public engine::Component {
public:
    using Table = engine::OrderedMap<int, NV::Models::ScoresFriend>;

    static inline engine::Ref<FriendsManager> Instance;

    /// The preference that marks how far the chat with that friend has been read.
    static std::string ChatMarkKey(const NV::Models::Player& player);

    /// By player id, in the server's order: the player, their friends, and those whom they have asked.
    const Table& Friends() const { return _friends; }
    /// The objects of the last answer, one for each entry of the table; null before the first answer.
    const engine::Json& FriendsScoresData() const { return _friendsScoresData; }
    /// The player's own entry of the table, else a record made from the profile.
    NV::Models::Player LocalPlayer() const;
    bool CheckIfAlreadyFriends(int playerId) const;
    /// Whether the player's social identity is among `socialFriendsUids`.
    bool IsSocialFriend(const NV::Models::Player& player) const;
    /// Like CheckIfAlreadyFriends; also shows or hides the menu's items "AddRemoveFriends" and "SendMessage".
    bool IsAlreadyFriends(const NV::Models::Player& player, IPlayerMenu& menu) const;

    /// Refreshes the list if the update interval has passed.
    void UpdateFriends();
    void ForceUpdateFriends();

    // ---- these send a request, and give whether the server has accepted it; they need not be awaited
    engine::Task<bool> AddToFriends(NV::Models::Player player);
    /// Pretends to ask a bot, which has no account.
    engine::Task<bool> AddToFriendsFake(std::string nickName);
    engine::Task<bool> AcceptFriendshipRequest(int playerId);
    engine::Task<bool> DeclineFriendshipRequest(int playerId);
    engine::Task<bool> RemoveFromFriends(int playerId);

    /// The social network's ids of the player's friends who play; empty if the network has not reported them.
    std::optional<std::vector<std::string>> socialFriendsUids = std::vector<std::string>();

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    using Answer = Novaru::Core::Network::ServerSystem::NetworkAnswer;

    engine::Flow FollowSocialNetwork();
    void ForgetFriends();
    void GetFriends();
    engine::Flow Refresh(engine::CancelToken token);
    engine::Flow AcceptOpenRequest(NV::Models::Player player);
    engine::Task<bool> AnswerRequest(std::string path, std::string verb, int playerId);
    engine::Task<Answer> SendAction(std::string path, int playerId);
    engine::Task<Answer> Send(std::string path, std::optional<int> playerId, engine::CancelToken token);
    void Apply(const engine::Json& answer);
    engine::Flow RefillPage(engine::Json rows, engine::CancelToken token);
    void ShowRequestSent(const std::string& nickName) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ProjectPresets> _projectPresets;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;

    Table _friends;
    engine::Json _friendsScoresData;
    std::string _social;
    float _friendsUpdateInterval = 0;
    GameTimeStamp _nextFriendsUpdateTime;
    int _actionsUnderWay = 0;
    std::optional<engine::Json> _newestActionAnswer;  // applied when the last running action has ended
    engine::CancelSource _refresh, _refill;
};
