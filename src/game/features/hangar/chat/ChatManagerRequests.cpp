#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/pages/FriendChatPage.h"
#include "game/features/loading/Waiting.h"
#include "game/features/social/Refusals.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network::ServerSystem;
using engine::Json;
using Novaru::Core::Analysis::Log;
using Novaru::Http::Error;

static std::string WireName(NV::Models::ChatRoom room) { return engine::ToLowerAscii(engine::NameOf(room)); }

// ---- loading

/// While the chat is closed and a page other than the main menu is open, only the first load cycle runs.
bool ChatManager::BeginLoadCycle() {
    if (!_chatController) return false;
    const bool isElsewhere = GUIPager::ActivePage() && GUIPager::ActivePageName() != GUIPager::MAIN_MENU;
    if (isElsewhere && !_chatController->Owner().IsActiveInScene() && !std::exchange(_firstInvocation, false))
        return false;
    FriendsManager::Instance->UpdateFriends();
    return true;
}

void ChatManager::LoadChatMessages() {
    if (!BeginLoadCycle()) return;
    LoadPublicMessages();
    if (_profileInfo->Clan()) LoadClanMessages();
    LoadFriendsMessages();
}

engine::Flow ChatManager::LoadPublicMessages() {
    const auto answer = co_await Fetch(PublicLoad());
    _isClicked = false;
    if (answer) {
        ChatDataLoaded(answer->Data(), ChatRoom::Unspecified);
        if (_chatController->OpenRoom() != ChatRoom::Friends) UpdateChatParameterArea();
        co_return;
    }
    const Error error = answer.error().ServerError();
    const std::string line = "Can't load chat data. Error: " + engine::ToText(error);
    if (error == Error::PLAYER_EULA_NOT_ACCEPTED) engine::LogWarning("{}", line);
    else Log::Error(line, true);
}

engine::Flow ChatManager::LoadClanMessages() {
    const int clanChanges = _clanChanges;
    const auto answer = co_await Fetch(ClanLoad());
    if (answer && clanChanges == _clanChanges) ChatDataLoaded(answer->Data(), ChatRoom::Clan);
}

engine::Flow ChatManager::LoadFriendsMessages() { co_await LoadFriendsMessages_Async(); }

/// The load at the hangar's start, which adds one line a frame.
engine::Flow ChatManager::LoadChatMessages_Async() {
    if (!BeginLoadCycle()) co_return;
    LoadPublicMessages_Async();
    if (_profileInfo->Clan()) co_await LoadClanMessages_Async();
    co_await LoadFriendsMessages_Async();
}

engine::Flow ChatManager::LoadPublicMessages_Async() {
    if (const auto answer = co_await Fetch(PublicLoad())) {
        co_await ChatDataLoaded_Async(answer->Data(), ChatRoom::Unspecified);
        UpdateChatParameterArea();
    }
    _isClicked = false;
}

engine::Task<> ChatManager::LoadClanMessages_Async() {
    const int clanChanges = _clanChanges;
    const auto answer = co_await Fetch(ClanLoad());
    if (answer && clanChanges == _clanChanges) co_await ChatDataLoaded_Async(answer->Data(), ChatRoom::Clan);
}

engine::Task<> ChatManager::LoadFriendsMessages_Async() {
    const engine::Ref<FriendChatPage> conversation = _chatController->OpenConversation();
    if (const auto answer = co_await Fetch(FriendsLoad())) FriendsDataLoaded(answer->Data(), conversation);
}

// ---- the requests of a load, and their answers

void ChatManager::AddLastId(Fields& fields, ChatRoom room, std::string name) const {
    const ChatPage* page = _chatController->PageOf(room);
    if (page && page->LastId()) fields.emplace_back(std::move(name), std::to_string(*page->LastId()));
}

ChatManager::Load ChatManager::PublicLoad() const {
    Load load{"/chat/getMessages", {}};
    for (const ChatRoom room : engine::ValuesOf<ChatRoom>()) AddLastId(load.fields, room, WireName(room));
    return load;
}

ChatManager::Load ChatManager::ClanLoad() const {
    Load load{"/chat/getClanMessages", {}};
    AddLastId(load.fields, ChatRoom::Clan, "clan");
    return load;
}

ChatManager::Load ChatManager::FriendsLoad() const {
    Load load{"/chat/getFriendsMessages", {}};
    if (const FriendChatPage* conversation = _chatController->OpenConversation()) {
        load.fields.emplace_back("playerId", std::to_string(conversation->Friend().Id));
        AddLastId(load.fields, ChatRoom::Friend, "lastMessageId");
    }
    return load;
}

/// `conversation` is the private page that was open when the request was sent. A page that was opened since does not
/// take the answer, which would raise its last id past messages that it has never shown.
void ChatManager::FriendsDataLoaded(const Json& answer, engine::Ref<FriendChatPage> conversation) {
    if (conversation.IsUnset()) ChatDataLoaded(answer, ChatRoom::Friends);
    if (conversation) ChatDataLoaded(answer, ChatRoom::Friend);
    else UpdateBadges(ChatRoom::Friend);
}

engine::Task<ChatManager::Answer> ChatManager::Fetch(Load load) {
    ++_loadsUnderWay;
    const engine::Finally done([this] { --_loadsUnderWay; });
    co_return co_await Ask(std::move(load));
}

engine::Task<ChatManager::Answer> ChatManager::Ask(Load load) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, load.path);
    for (const auto& [name, value] : load.fields) request.AddField(name, value);
    return _networkProcessor->Ask(request, UntilDestroyed());
}

// ---- sending

engine::Flow ChatManager::SendChatMessage(std::string text, ChatRoom room) {
    const bool isForClan = room == ChatRoom::Clan;
    const int clanChanges = _clanChanges;
    const auto answer = co_await Send(
        {isForClan ? "/chat/setClanMessage" : "/chat/setMessage", {{"room", WireName(room)}, {"message", text}}}, room);
    if (answer && (!isForClan || clanChanges == _clanChanges)) ChatDataLoaded(answer->Data(), room);
}

engine::Flow ChatManager::SendFriendMessage(NV::Models::Player player, std::string text) {
    engine::LogWarning("Sending message of {} characters to friend {}", engine::ToCharacters(text).size(), player.Id);
    const engine::Ref<FriendChatPage> conversation = _chatController->OpenConversation();
    const auto answer = co_await Send(
        {"/chat/setFriendMessage", {{"playerId", std::to_string(player.Id)}, {"message", text}}}, ChatRoom::Friend);
    if (!answer) co_return;
    _myLastMessage = text;
    _myLastChatId = player.Id;
    FriendsDataLoaded(answer->Data(), conversation);
}

/// Tells the player why the server has refused the message.
engine::Task<ChatManager::Answer> ChatManager::Send(Load message, ChatRoom room) {
    AddLastId(message.fields, room, "lastMessageId");
    const Waiting waiting;
    const Answer answer = co_await Ask(std::move(message));
    if (answer) co_return answer;
    Log::Error("Can't send message to our server. Error: " + engine::ToText(answer.error().ServerError()), true);
    const char* invalid = room == ChatRoom::Friend ? "lblChatOnlyFriends" : "lblRequestRefused";
    Refusals::Tell(answer.error(), {{Error::INTERNAL_INVALID_CHAT_MESSAGE, "lblChatMessageRefused"},
                                    {Error::PLAYER_NOT_IN_CLAN, "lblChatNotInClan"},
                                    {Error::INTERNAL_INVALID_PARAMETERS, invalid}});
    co_return answer;
}
