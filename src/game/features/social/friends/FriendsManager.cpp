#include "game/features/social/friends/FriendsManager.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Clock.h"
#include "game/common/logging/Log.h"
#include "game/features/social/friends/FriendsViews.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectPresets.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace NV::Models;
using engine::Json;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Network::NetworkError;
using Novaru::MessageBox::Inform;

COMPONENT(FriendsManager);

namespace {

constexpr float BOT_SHORTEST_WAIT = 0.5f, BOT_LONGEST_WAIT = 1;
constexpr double BOT_FAILURE_SHARE = 0.1;

}  // namespace

std::string FriendsManager::ChatMarkKey(const Player& player) {
    return fmt::format("ChatWith{}({})", player.Id, player.NickName);
}

void FriendsManager::OnInjected() {
    _friendsUpdateInterval = _projectPresets->FriendsUpdateInterval();
    if (!Instance) Instance = this;
}

void FriendsManager::OnWake() {
    FollowSocialNetwork();
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::AccountChangedMessage>().Subscribe(
        On<&FriendsManager::ForgetFriends>(this));
}

void FriendsManager::ForgetFriends() {
    _refresh.Cancel();
    _refill.Cancel();
    _friends.clear();
    _friendsScoresData = {};
    _newestActionAnswer.reset();
    _nextFriendsUpdateTime = {};
}

engine::Flow FriendsManager::FollowSocialNetwork() {
    co_await engine::Until([] { return bool(SocialSettings::Instance); });
    GetFriends();
    SocialSettings::LoginSucceed->Add(On<&FriendsManager::GetFriends>(this));
    SocialSettings::LogoutSucceed->Add(On<&FriendsManager::GetFriends>(this));
}

void FriendsManager::GetFriends() {
    socialFriendsUids = SocialSettings::GetSocialService().GetFriendsAppUsersIds();
    if (socialFriendsUids && !socialFriendsUids->empty())
        _social = engine::ToLowerAscii(engine::NameOf(SocialSettings::Platform()));
    ForceUpdateFriends();
}

Player FriendsManager::LocalPlayer() const {
    if (const Player* listed = _friends.Find(_profileInfo->profileId)) return *listed;
    Player player{.Id = _profileInfo->profileId,
                  .NickName = _profileInfo->PlayerName(),
                  .Score = _profileInfo->Experience(),
                  .IsVip = _profileInfo->IsPlayerVIP(),
                  .Clan = _profileInfo->Clan()};
    if (SocialSettings::Instance)
        player.Social = Social{SocialSettings::Platform(), SocialSettings::GetSocialService().Uid()};
    return player;
}

bool FriendsManager::CheckIfAlreadyFriends(int playerId) const {
    const ScoresFriend* entry = _friends.Find(playerId);
    return entry && entry->Is(FriendStatus::STATUS_ACCEPTED);
}

bool FriendsManager::IsSocialFriend(const Player& player) const {
    return player.Social && socialFriendsUids && std::ranges::count(*socialFriendsUids, player.Social->Uid) > 0;
}

bool FriendsManager::IsAlreadyFriends(const Player& player, IPlayerMenu& menu) const {
    const bool isBlacklisted = IChatBlacklist::Current && IChatBlacklist::Current->IsBlacklisted(player.Id);
    const bool isOffered = !IsSocialFriend(player) && player.Id != _profileInfo->profileId && !isBlacklisted;
    const bool isInFriendsRoom = IFriendsChat::Current && IFriendsChat::Current->IsFriendsRoomShown();
    menu.SetMenuItemShown("AddRemoveFriends", isOffered);
    menu.SetMenuItemShown("SendMessage", isOffered && !isInFriendsRoom);
    return CheckIfAlreadyFriends(player.Id);
}

void FriendsManager::UpdateFriends() {
    if (_nextFriendsUpdateTime < GameData::CurrentTimeStamp()) ForceUpdateFriends();
}

void FriendsManager::ForceUpdateFriends() {
    if (!_gameData->ServerDataReceived()) return;
    _refresh.Cancel();
    Send("/statistics/friends", std::nullopt, On<&FriendsManager::Apply>(this),
         On([] { engine::LogInfo("Friends update failed"); }), _refresh.Token());
    _nextFriendsUpdateTime = GameData::CurrentTimeStamp() + _friendsUpdateInterval;
}

void FriendsManager::AddToFriends(const Player& player, const Done& onSuccess, const Done& onFailure) {
    if (player.Id == _profileInfo->profileId) return;
    const std::string nickName = player.NickName;
    if (IFriendsChat::Current && IFriendsChat::Current->CheckRequest(player.Id)) {
        const auto accepted = [nickName] {
            Inform("ChatAcceptedRequestToAddAsFriend", ForeignNames::ForMessage(nickName));
        };
        AcceptFriendshipRequest(player.Id, On(this, accepted), On([] { Inform("lblChatRequestNotAnswered"); }));
        ForceUpdateFriends();
        return onSuccess();
    }
    const auto sent = [this, nickName, onSuccess] {
        onSuccess();
        ShowRequestSent(nickName);
    };
    const auto failed = [onFailure](const std::string& error) {
        const bool isRefused = error == engine::NameOf(Novaru::Http::Error::INTERNAL_INVALID_PARAMETERS);
        Inform(isRefused ? "lblRequestToAddAsFriendRefused" : "lblRequestToAddAsFriendFailed");
        onFailure();
    };
    SendAction("/player/addFriend", player.Id, On(this, sent), On(this, failed));
}

engine::Flow FriendsManager::AddToFriendsFake(std::string nickName, Done onSuccess, Done onFailure) {
    co_await engine::Seconds(engine::Random::Current().Range(BOT_SHORTEST_WAIT, BOT_LONGEST_WAIT));
    if (engine::Random::Current().Value() < BOT_FAILURE_SHARE) {
        onFailure();
        Inform("lblRequestToAddAsFriendFailed");
    } else {
        onSuccess();
        ShowRequestSent(nickName);
    }
}

void FriendsManager::ShowRequestSent(const std::string& nickName) const {
    Inform("ChatSentRequestToAddAsFriend", ForeignNames::ForMessage(nickName),
           Clock::GetTimerString(std::int64_t(_friendsUpdateInterval), true, true));
}

void FriendsManager::AcceptFriendshipRequest(int playerId, const Done& onSuccess, const Done& onFailure) {
    AnswerRequest("/player/acceptFriend", "accept", playerId, onSuccess, onFailure);
}

void FriendsManager::DeclineFriendshipRequest(int playerId, const Done& onSuccess, const Done& onFailure) {
    AnswerRequest("/player/declineFriend", "reject", playerId, onSuccess, onFailure);
}

void FriendsManager::AnswerRequest(std::string_view path, std::string_view verb, int playerId, const Done& onSuccess,
                                   const Done& onFailure) {
    const std::string complaint = fmt::format("Can't {} request to add as friend. Error: ", verb);
    const auto failed = [complaint, onFailure](const std::string& error) {
        Log::Error(complaint + error);
        onFailure();
    };
    SendAction(path, playerId, onSuccess, On(this, failed));
}

void FriendsManager::RemoveFromFriends(int playerId, const Done& onSuccess) {
    const ScoresFriend* entry = _friends.Find(playerId);
    const auto removed = [chatMark = entry ? ChatMarkKey(*entry) : "", onSuccess] {
        if (!chatMark.empty()) engine::Preferences::Current().DeleteKey(chatMark);
        onSuccess();
    };
    SendAction("/player/removeFriend", playerId, On(this, removed), On([] { Inform("lblRemoveFriendFailed"); }));
}

/// Nothing cancels an action. Of several under way at once, only the last list that arrives is applied.
void FriendsManager::SendAction(std::string_view path, int playerId, const Done& onSuccess, const Failed& onFailure) {
    const auto finish = [this] {
        if (--_actionsUnderWay > 0) return;
        if (const auto answer = std::exchange(_newestActionAnswer, std::nullopt)) Apply(*answer);
    };
    const auto answered = [this, finish, onSuccess](const Json& answer) {
        _newestActionAnswer = answer;
        finish();
        onSuccess();
    };
    const auto failed = [finish, onFailure](const std::string& error) {
        finish();
        onFailure(error);
    };
    ++_actionsUnderWay;
    Send(path, playerId, On(this, answered), On(this, failed), engine::CancelToken(*this));
}

void FriendsManager::Send(std::string_view path, std::optional<int> playerId, const Answered& onAnswer,
                          const Failed& onFailure, const engine::CancelToken& token) {
    const auto addFields = [&](auto& form) {
        if (playerId) form.AddField("playerId", std::to_string(*playerId));
        if (_social.empty() || !socialFriendsUids || socialFriendsUids->empty()) return;
        form.AddField("friends", Json::ArrayOf(*socialFriendsUids).ToText());
        form.AddField("social", _social);
    };
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::string(path));
    addFields(request);
    _networkProcessor->EnqueueRequest(
        request, On([onAnswer](const NetworkResponse& answer) { onAnswer(answer.Data()); }),
        On([onFailure](const NetworkError& error) { onFailure(std::string(engine::NameOf(error.ServerError()))); }),
        token);
}

void FriendsManager::Apply(const Json& answer) {
    if (!IFriendsPage::Current || !answer.Has("status") || !answer.Has("stats")) return;
    const int status = JsonPrefs(answer).ValueInt("status");
    if (status == 0) Log::Error("Failed to update friends list or no friends");
    if (status != 1) return;

    _newestActionAnswer.reset();
    _friends.clear();
    _friendsScoresData = Json::Array();
    for (const Json& row : answer["stats"].Items()) {
        if (!row.IsObject()) continue;
        const ScoresFriend entry{JsonPrefs(row)};
        if (_friends.contains(entry.Id)) continue;
        _friends.Add(entry.Id, entry);
        _friendsScoresData.Add(row);
    }
    _refill.Cancel();
    RefillPage(_friendsScoresData, _refill.Token());
}

/// Adds one row a frame, so that a long list stalls none. It ends with the page, or when a newer list arrives.
engine::Flow FriendsManager::RefillPage(Json rows, [[maybe_unused]] engine::CancelToken token) {
    const engine::Ref<IFriendsPage> page = IFriendsPage::Current;
    page->ClearFriends();
    for (const Json& row : rows.Items()) {
        page->AddFriend(row);
        co_await engine::NextFrame();
        if (!page) co_return;
    }
    page->RepositionFriends();
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::FriendsScoresHighlightedItemsReadyMessage{});
}
