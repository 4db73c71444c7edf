#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/ReadAllMessagesButton.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/hangar/chat/pages/ClanChatPage.h"
#include "game/features/hangar/chat/pages/FriendsChatPage.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/config/ServerClock.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using namespace NV::Models;
using engine::Json;

namespace {

/// The clan's room and the friends' rooms come in answers of their own.
Chat ReadChat(const JsonPrefs& answer, ChatRoom room) {
    if (room == ChatRoom::Friend) return {room, std::make_shared<FriendRoom>(answer), 0};
    if (room == ChatRoom::Friends) return {room, std::make_shared<FriendsRoom>(answer), 0};
    if (room == ChatRoom::Clan) return {room, std::make_shared<ClansRoom>(answer), 0};
    Chat chat(answer);
    std::erase_if(chat.Rooms, [](const auto& entry) { return entry.first >= ChatRoom::Clan; });
    return chat;
}

template <class Kind> const Kind* RoomIn(const Chat& chat, ChatRoom room) {
    const auto found = chat.Rooms.find(room);
    return found == chat.Rooms.end() ? nullptr : dynamic_cast<const Kind*>(found->second.get());
}

}  // namespace

void ChatController::ChatDataReceived(const Json& answer, ChatRoom room) {
    const Chat chat = BeginAnswer(answer, room);
    bool hasNewMessages = false;
    for (const auto& [kind, record] : chat.Rooms)
        if (ChatPage* page = PageOf(kind)) hasNewMessages |= page->TakeMessages(*record);
    FinishAnswer(chat, hasNewMessages);
}

engine::Task<> ChatController::ChatDataReceived_Async(Json answer, ChatRoom room) {
    const Chat chat = BeginAnswer(answer, room);
    const engine::Ref<ChatPage> clanPage = PageOf(ChatRoom::Clan);
    bool hasNewMessages = false;
    for (const auto& [kind, record] : chat.Rooms) {
        const engine::Ref<ChatPage> page = PageOf(kind);
        for (const Message& message : record->Messages) {
            co_await engine::NextFrame();
            if (!page || !page->AddIfNew(message)) continue;  // a poll may have overtaken this answer
            hasNewMessages = true;
            UpdatePage();
        }
    }
    if (room != ChatRoom::Clan || clanPage) FinishAnswer(chat, hasNewMessages);
}

Chat ChatController::BeginAnswer(const Json& answer, ChatRoom room) {
    const Chat chat = ReadChat(JsonPrefs(answer), room);
    for (const auto& [kind, record] : chat.Rooms) record->type = kind;
    InitChatRooms(chat, room);
    if (chat.Ban > 0) ShowBannedForMessage(chat.Ban - std::llround(ServerClock::CorrectedCurrentTimeStamp().seconds));
    return chat;
}

void ChatController::FinishAnswer(const Chat& chat, bool hasNewMessages) {
    for (const auto& [kind, record] : chat.Rooms)
        if (ChatPage* page = PageOf(kind)) page->SetLoaded();
    TakeRequests(chat);
    FollowConversation(chat);
    ChatManager::Instance->CheckNewMessage();
    _readAllMessagesButton->SetActiveButton(ChatManager::Instance->IsShowIndicator());
    UpdatePage();
    if (hasNewMessages && Owner().IsActiveInScene()) AudioDispatcher::PlayClip(_clickSound);
    if (_currentChatPage) _currentChatPage->RefreshSquadInviteButtons();
}

void ChatController::TakeRequests(const Chat& chat) {
    if (const auto* clan = RoomIn<ClansRoom>(chat, ChatRoom::Clan)) {
        auto& page = dynamic_cast<ClanChatPage&>(*_chatRooms.at(ChatRoom::Clan));
        for (const RequestToJoinClan& request : clan->ClanJoinRequests) page.AddRequestToJoinClan(request);
        _clanRequests = int(clan->ClanJoinRequests.size());
    }
    if (const auto* friends = RoomIn<FriendsRoom>(chat, ChatRoom::Friends))
        _friendsRequests = int(friends->AddAsFriendRequests.size());
}

/// The overview is not loaded during a conversation, so its line takes the last message from here.
void ChatController::FollowConversation(const Chat& chat) {
    const auto* room = RoomIn<FriendRoom>(chat, ChatRoom::Friend);
    if (!room || room->Messages.empty()) return;
    if (OpenConversation()) ChatManager::Instance->FriendMessages().UpdateListIdFriend(*room);
    if (auto* line = FriendsPage() ? FriendsPage()->LineOf(room->friendId) : nullptr)
        line->Init(Message::Create(line->Player(), room->Messages.back().Content, room->Messages.back().CreateTime,
                                   room->Messages.back().Id));
}

/// Every answer reports the ban, with less time left, so no second box opens while one is shown.
engine::Flow ChatController::ShowBannedForMessage(std::int64_t seconds) {
    if (std::exchange(_isBanShown, true)) co_return;
    const std::string time = Clock::GetTimerString(std::max<std::int64_t>(seconds, 0), false);
    const engine::Finally isRead([this] { _isBanShown = false; });
    co_await MessageBox::ShowUntilRead(Localizer::Instance->GetText("ChatBannedFor", time));
}
