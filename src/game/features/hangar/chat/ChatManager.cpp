#include "game/features/hangar/chat/ChatManager.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/ChatButton.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/hangar/chat/pages/FriendChatPage.h"
#include "game/features/hangar/chat/pages/FriendsChatPage.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::Json;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;

COMPONENT(ChatManager, _windowTemplate, _windowContainer, _chatToggleButton);

static constexpr std::string_view PAGE = "Chat";
static constexpr int NO_BADGE = -10;

void ChatManager::OnWake() {
    Instance = this;
    IFriendsChat::Current = this;
    if (!_windowTemplate || !_windowContainer) {
        Log::Error("The chat window template must be assigned in the ChatManager of the hangar controller");
        return Log::Error("The window container must be assigned in the ChatManager of the hangar controller");
    }
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&ChatManager::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<ClanChangedMessage>().Subscribe(On<&ChatManager::OnClanChanged>(this));
    _messageBrokerGlobal->Receive<AccountChangedMessage>().Subscribe(
        On(this, [] { *CachedRequestsFriendsNumber = *CachedRequestsTeamNumber = 0; }));
    _messageBrokerHangar->Receive<RightPanelButtonsMessage>().Subscribe(On<&ChatManager::OnRightPanelButton>(this));
    _friendMessageManager.emplace();
}

void ChatManager::OnStart() { _chatToggleButton->SetActivated(bool(_chatController)); }

void ChatManager::AddButtons() { Listen<&ChatManager::OnFriendsButtonClicked>("btnFriends"); }

void ChatManager::OnHangarStarted() {
    if (!_chatController) {
        const auto hide = [](engine::SceneObject& window) { window.SetActive(false); };
        _chatController = _windowTemplate.CopyTo(*_windowContainer, hide).Get<ChatController>();
    }
    _chatController->Owner().SetActive(false);
    if (!_profileInfo->Clan()) _chatController->InitClanChatRoom(nullptr);
    _chatToggleButton->Owner().Get<ChatButton>()->ShowAlsoOn(*_chatController);
    _chatToggleButton->SetActivated(true);
    LoadChatMessages_Async();
}

void ChatManager::OnClanChanged() {
    if (!_chatController) return;
    ++_clanChanges;
    _chatController->RemoveChatRoom(ChatRoom::Clan);
    if (_profileInfo->Clan()) {
        LoadClanMessages();
        return;
    }
    _chatController->InitClanChatRoom(nullptr);
    UpdateBadges(ChatRoom::Clan);
}

// ---- opening

void ChatManager::OnRightPanelButton(const RightPanelButtonsMessage& message) {
    if (message.Button == RightPanelButtonsMessage::ButtonType::btnChat) OnChatButtonClicked();
}

void ChatManager::OnChatButtonClicked() {
    if (_isClicked) return;
    if (_chatController) _chatController->SwitchToPublicChatTab();
    _isClicked = OpenWindow();
}

void ChatManager::OnFriendsButtonClicked() {
    if (!_chatController) return;
    _chatController->InitFriendsTab();
    _chatController->SwitchToFriendsTab();
    OpenWindow();
}

bool ChatManager::OpenWindow() {
    Play(Sound::Common);
    if (!_chatController || (RightPanel::Instance && RightPanel::Instance->IsSwiping())) return false;
    GUIPager::SetActivePage(PAGE, {.ShowBlackAlphaLayer = true});
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{int(VoiceEventKey::ChatEnter)});
    _chatController->Owner().SetActive(true);
    LoadChatMessages();
    return true;
}

bool ChatManager::IsFriendChatPageShown() const {
    return _chatController && _chatController->OpenRoom() == ChatRoom::Friend;
}

bool ChatManager::IsFriendsRoomShown() const {
    if (!_chatController || GUIPager::ActivePageName() != PAGE) return false;
    return IsFriendChatPageShown() || _chatController->OpenRoom() == ChatRoom::Friends;
}

void ChatManager::SwitchToFriendsTab() {
    if (_chatController) _chatController->SwitchToFriendsTab();
}

bool ChatManager::CheckRequest(int playerId) const {
    return _chatController && _chatController->CheckRequest(playerId);
}

// ---- answers and badges

void ChatManager::ChatDataLoaded(const Json& answer, ChatRoom room) {
    _chatController->ChatDataReceived(answer, room);
    UpdateBadges(room);
}

engine::Task<> ChatManager::ChatDataLoaded_Async(Json answer, ChatRoom room) {
    co_await _chatController->ChatDataReceived_Async(answer, room);
    UpdateBadges(room);
}

/// Open friendship requests take precedence over the mark for an unread message.
void ChatManager::UpdateBadges(ChatRoom room) {
    const auto valueFor = [](int count) { return count > 0 ? count : NO_BADGE; };
    if (room == ChatRoom::Clan) {
        *CachedRequestsTeamNumber = _chatController->ClanRequests();
        RequestsTeamNumberUpdated->Raise(valueFor(*CachedRequestsTeamNumber));
    } else if (room == ChatRoom::Friends) {
        *CachedRequestsFriendsNumber = _chatController->FriendsRequests();
        RequestsFriendsNumberUpdated->Raise(valueFor(*CachedRequestsFriendsNumber));
    } else if (room == ChatRoom::Friend && *CachedRequestsFriendsNumber <= 0) {
        CheckNewMessage();
        RequestsFriendsNumberUpdated->Raise(_isShowIndicator ? NumericIndicator::ATTENTION : NO_BADGE);
    }
}

void ChatManager::CheckNewMessage() {
    _isShowIndicator = false;
    const FriendsChatPage* page = _chatController ? _chatController->FriendsPage() : nullptr;
    if (!page) return;
    for (ChatItemMessageFriendsPage* line : page->FriendLines()) {
        if (!line->IsUnseen()) continue;
        if (IsSeenNow(*line)) {
            line->MarkAsSeen();
            engine::Preferences::Current().Save();
        } else {
            line->PaintMessage(true);
            _isShowIndicator = true;
        }
    }
}

/// Whether the player has the conversation in front of them, or has written the line's message.
bool ChatManager::IsSeenNow(const ChatItemMessage& line) {
    const NV::Models::Message& message = line.Message();
    if (message.Sender.Id == _myLastChatId && message.Content == _myLastMessage) {
        _myLastChatId = -1;
        _myLastMessage = " ";
        return true;
    }
    const FriendChatPage* conversation = _chatController->OpenConversation();
    return GUIPager::ActivePageName() == PAGE && conversation && conversation->Friend().Id == message.Sender.Id;
}

void ChatManager::UpdateChatParameterArea() { _chatController->UpdatePage(); }
