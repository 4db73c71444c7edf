#include "game/features/social/friends/FriendsManager.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Clock.h"
#include "game/common/logging/Log.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/friends/FriendsViews.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IGameScene.h"
#include "game/state/project/ProjectPresets.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace NV::Models;
using engine::Json;
using engine::On;
using Novaru::Core::Analysis::Log;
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
    Refresh(_refresh.Token());
    _nextFriendsUpdateTime = GameData::CurrentTimeStamp() + _friendsUpdateInterval;
}

engine::Flow FriendsManager::Refresh(engine::CancelToken token) {
    const Answer answer = co_await Send("/statistics/friends", std::nullopt, token);
    if (answer) Apply(answer->Data());
    else engine::LogInfo("Friends update failed");
}

engine::Task<bool> FriendsManager::AddToFriends(Player player) {
    if (player.Id == _profileInfo->profileId) co_return false;
    if (IFriendsChat::Current && IFriendsChat::Current->CheckRequest(player.Id)) {
        AcceptOpenRequest(player);
        ForceUpdateFriends();
        co_return true;
    }
    const Answer answer = co_await SendAction("/player/addFriend", player.Id);
    if (answer) {
        ShowRequestSent(player.NickName);
        co_return true;
    }
    const bool isRefused = answer.error().ServerError() == Novaru::Http::Error::INTERNAL_INVALID_PARAMETERS;
    Inform(isRefused ? "lblRequestToAddAsFriendRefused" : "lblRequestToAddAsFriendFailed");
    co_return false;
}

/// Used when the other player has already asked for the friendship: accepts his request instead of sending another.
engine::Flow FriendsManager::AcceptOpenRequest(Player player) {
    if (co_await AcceptFriendshipRequest(player.Id))
        Inform("ChatAcceptedRequestToAddAsFriend", ForeignNames::ForMessage(player.NickName));
    else Inform("lblChatRequestNotAnswered");
}

engine::Task<bool> FriendsManager::AddToFriendsFake(std::string nickName) {
    co_await engine::Seconds(engine::Random::Current().Range(BOT_SHORTEST_WAIT, BOT_LONGEST_WAIT));
    const bool hasFailed = engine::Random::Current().Value() < BOT_FAILURE_SHARE;
    if (hasFailed) Inform("lblRequestToAddAsFriendFailed");
    else ShowRequestSent(nickName);
    co_return !hasFailed;
}

void FriendsManager::ShowRequestSent(const std::string& nickName) const {
    Inform("ChatSentRequestToAddAsFriend", ForeignNames::ForMessage(nickName),
           Clock::GetTimerString(std::int64_t(_friendsUpdateInterval), true, true));
}

engine::Task<bool> FriendsManager::AcceptFriendshipRequest(int playerId) {
    return AnswerRequest("/player/acceptFriend", "accept", playerId);
}

engine::Task<bool> FriendsManager::DeclineFriendshipRequest(int playerId) {
    return AnswerRequest("/player/declineFriend", "reject", playerId);
}

engine::Task<bool> FriendsManager::AnswerRequest(std::string path, std::string verb, int playerId) {
    const Answer answer = co_await SendAction(path, playerId);
    if (!answer)
        Log::Error(fmt::format("Can't {} request to add as friend. Error: {}", verb,
                               engine::NameOf(answer.error().ServerError())));
    co_return answer.has_value();
}

engine::Task<bool> FriendsManager::RemoveFromFriends(int playerId) {
    const ScoresFriend* entry = _friends.Find(playerId);
    const std::string chatMark = entry ? ChatMarkKey(*entry) : "";
    const bool isRemoved = (co_await SendAction("/player/removeFriend", playerId)).has_value();
    if (!isRemoved) Inform("lblRemoveFriendFailed");
    else if (!chatMark.empty()) engine::Preferences::Current().DeleteKey(chatMark);
    co_return isRemoved;
}

/// Actions are never cancelled. When several run at once, only the last list that arrives is applied.
engine::Task<FriendsManager::Answer> FriendsManager::SendAction(std::string path, int playerId) {
    std::optional<Waiting> waiting;
    if (!IGameScene::Battle) waiting.emplace();
    ++_actionsUnderWay;
    const Answer answer = co_await Send(path, playerId, engine::CancelToken(*this));
    if (answer) _newestActionAnswer = answer->Data();
    if (--_actionsUnderWay == 0) {
        if (const auto newest = std::exchange(_newestActionAnswer, std::nullopt)) Apply(*newest);
    }
    co_return answer;
}

engine::Task<FriendsManager::Answer> FriendsManager::Send(std::string path, std::optional<int> playerId,
                                                          engine::CancelToken token) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, path);
    if (playerId) request.AddField("playerId", std::to_string(*playerId));
    if (!_social.empty() && socialFriendsUids && !socialFriendsUids->empty()) {
        request.AddField("friends", Json::ArrayOf(*socialFriendsUids).ToText());
        request.AddField("social", _social);
    }
    return _networkProcessor->Ask(request, token);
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
        if (entry.Is(FriendStatus::STATUS_ACCEPTED) || entry.Id == _profileInfo->profileId) _friendsScoresData.Add(row);
    }
    _refill.Cancel();
    RefillPage(_friendsScoresData, _refill.Token());
}

/// Adds one row per frame, so that a long list does not make the game stutter. It ends with the page, or when a newer
/// list arrives.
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
