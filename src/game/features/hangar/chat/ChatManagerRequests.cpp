#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/pages/FriendChatPage.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/social/Refusals.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network::ServerSystem;
using engine::Json;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Http::Error;

static std::string WireName(NV::Models::ChatRoom room) { return engine::ToLowerAscii(engine::NameOf(room)); }

// ---- loading

/// While the window is hidden behind another page than the main menu, only the first cycle runs.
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

void ChatManager::LoadPublicMessages() {
    const auto onAnswer = [this](const Json& answer) {
        _isClicked = false;
        ChatDataLoaded(answer, ChatRoom::Unspecified);
        if (_chatController->OpenRoom() != ChatRoom::Friends) UpdateChatParameterArea();
    };
    const auto onFailure = [this](const NetworkError& error) {
        _isClicked = false;
        const std::string line = "Can't load chat data. Error: " + engine::ToText(error.ServerError());
        if (error.ServerError() == Error::PLAYER_EULA_NOT_ACCEPTED) engine::LogWarning("{}", line);
        else Log::Error(line, true);
    };
    Enqueue(PublicLoad(), On(this, onAnswer), On(this, onFailure));
}

void ChatManager::LoadClanMessages() { Enqueue(ClanLoad(), ClanAnswerHandler()); }

void ChatManager::LoadFriendsMessages() { Enqueue(FriendsLoad(), FriendsAnswerHandler()); }

/// The load at the hangar's start, which adds one line a frame.
engine::Flow ChatManager::LoadChatMessages_Async() {
    if (!BeginLoadCycle()) co_return;
    LoadPublicMessages_Async();
    if (_profileInfo->Clan()) co_await LoadClanMessages_Async();
    co_await LoadFriendsMessages_Async();
}

engine::Flow ChatManager::LoadPublicMessages_Async() {
    if (const auto answer = co_await Fetch(PublicLoad())) {
        co_await ChatDataLoaded_Async(*answer, ChatRoom::Unspecified);
        UpdateChatParameterArea();
    }
    _isClicked = false;
}

engine::Task<> ChatManager::LoadClanMessages_Async() {
    const int clanChanges = _clanChanges;
    const auto answer = co_await Fetch(ClanLoad());
    if (answer && clanChanges == _clanChanges) co_await ChatDataLoaded_Async(*answer, ChatRoom::Clan);
}

engine::Task<> ChatManager::LoadFriendsMessages_Async() {
    const Answered handle = FriendsAnswerHandler();
    if (const auto answer = co_await Fetch(FriendsLoad())) handle(*answer);
}

// ---- what a load asks, and who gets its answer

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

ChatManager::Answered ChatManager::ClanAnswerHandler() {
    return On(this, [this, clanChanges = _clanChanges](const Json& answer) {
        if (clanChanges == _clanChanges) ChatDataLoaded(answer, ChatRoom::Clan);
    });
}

/// A private page takes only the answers that were asked for it. Any other would raise its last id past messages
/// that it has never shown.
ChatManager::Answered ChatManager::FriendsAnswerHandler() {
    const engine::Ref<FriendChatPage> conversation = _chatController->OpenConversation();
    return On(this, [this, conversation, isOverview = !conversation](const Json& answer) {
        if (isOverview) ChatDataLoaded(answer, ChatRoom::Friends);
        if (conversation) ChatDataLoaded(answer, ChatRoom::Friend);
        else UpdateBadges(ChatRoom::Friend);
    });
}

void ChatManager::Enqueue(const Load& load, const Answered& onAnswer, const Failed& onFailure) {
    const auto answered = [this, onAnswer](const Json& answer) {
        --_loadsUnderWay;
        onAnswer(answer);
    };
    const auto failed = [this, onFailure](const NetworkError& error) {
        --_loadsUnderWay;
        onFailure(error);
    };
    ++_loadsUnderWay;
    Post(load.path, load.fields, On(this, answered), On(this, failed));
}

/// The answer; none if the request has failed.
engine::Task<std::optional<Json>> ChatManager::Fetch(Load load) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, load.path);
    for (const auto& [name, value] : load.fields) request.AddField(name, value);
    ++_loadsUnderWay;
    const engine::Finally done([this] { --_loadsUnderWay; });
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    co_return answer ? std::optional(answer->Data()) : std::nullopt;
}

// ---- sending

void ChatManager::SendChatMessage(const std::string& text, ChatRoom room) {
    const Fields fields{{"room", WireName(room)}, {"message", text}};
    if (room == ChatRoom::Clan) return Send("/chat/setClanMessage", fields, room, ClanAnswerHandler());
    Send("/chat/setMessage", fields, room,
         On(this, [this, room](const Json& answer) { ChatDataLoaded(answer, room); }));
}

void ChatManager::SendFriendMessage(const NV::Models::Player& player, const std::string& text) {
    engine::LogWarning("Sending message of {} characters to friend {}", engine::ToCharacters(text).size(), player.Id);
    const auto onAnswer = [this, friendId = player.Id, text, handle = FriendsAnswerHandler()](const Json& answer) {
        _myLastMessage = text;
        _myLastChatId = friendId;
        handle(answer);
    };
    Send("/chat/setFriendMessage", {{"playerId", std::to_string(player.Id)}, {"message", text}}, ChatRoom::Friend,
         On(this, onAnswer));
}

void ChatManager::Send(std::string path, Fields fields, ChatRoom room, const Answered& onAnswer) {
    const auto answered = [onAnswer](const Json& answer) {
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
        onAnswer(answer);
    };
    const auto failed = [room](const NetworkError& error) {
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
        Log::Error("Can't send message to our server. Error: " + engine::ToText(error.ServerError()), true);
        const char* invalid = room == ChatRoom::Friend ? "lblChatOnlyFriends" : "lblRequestRefused";
        Refusals::Tell(error, {{Error::INTERNAL_INVALID_CHAT_MESSAGE, "lblChatMessageRefused"},
                               {Error::PLAYER_NOT_IN_CLAN, "lblChatNotInClan"},
                               {Error::INTERNAL_INVALID_PARAMETERS, invalid}});
    };
    AddLastId(fields, room, "lastMessageId");
    NovaruSplashScreen::SetActiveWaitingIndicator(true);
    Post(std::move(path), fields, On(this, answered), On(this, failed));
}

void ChatManager::Post(std::string path, const Fields& fields, const Answered& onAnswer, const Failed& onFailure) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::move(path));
    for (const auto& [name, value] : fields) request.AddField(name, value);
    const auto answered = [onAnswer](const NetworkResponse& answer) { onAnswer(answer.Data()); };
    _networkProcessor->EnqueueRequest(request, On(this, answered), onFailure, UntilDestroyed());
}
