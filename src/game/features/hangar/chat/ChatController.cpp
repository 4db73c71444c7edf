/*
 * Runs the chat window: it maps rooms to pages, pairs most of them with tabs, polls for messages
 * while the window is visible, and sends what the player writes. Pages are created as rooms become
 * known, and a tab change leads to RoomChanged, which swaps the visible page and the controls
 * around it. A conversation with a friend has no tab of its own and is opened through
 * OpenChatWithFriend. Sending goes by the open page, so _currentChatPage decides both what is
 * shown and who receives the text.
 */
#include "game/features/hangar/chat/ChatController.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/chat/ChatInput.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/ChatTabs.h"
#include "game/features/hangar/chat/ReadAllMessagesButton.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/hangar/chat/pages/ClanChatPage.h"
#include "game/features/hangar/chat/pages/FriendChatPage.h"
#include "game/features/hangar/chat/pages/FriendsChatPage.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/panels/TabControl.h"

using namespace Novaru::MessageBox;
using engine::On;
using NV::Models::FriendStatus;

COMPONENT(ChatController, _messagesToShow, _spacingBetweenMessages, _clickSound, _lineTemplates, _tabTemplate,
          _countryTabTemplate, _clanTabTemplate, _scrollableArea, _noPage, _bar, _inputControls, _loading, _notice,
          _tabControl, _tabsContainer, _friendsTab, _indicatorOnFriendsTab, _input, _readAllMessagesButton);

static constexpr double POLL_SECONDS = 5;

void ChatController::OnInjected() {
    Instance = this;
    _tabControl->OnTabChanged.Add(On<&ChatController::OnTabChanged>(this));
    _scrollableArea->onLengthChange.Add(On<&ChatController::ShowScrollBar>(this));
    _input->onSend.Add(On<&ChatController::SendChatMessage>(this));
    _readAllMessagesButton->SubscribeOnClick(On<&ChatController::ReadAllMessages>(this));
}

void ChatController::OnEnabled() {
    const int level = _gameData->chat.chatMinAccessLevel;
    _input->SetLeastLevel(_profileInfo->Level() < level ? std::optional(level) : std::nullopt);
    // The subscription outlives hiding the window, and Poll skips its ticks meanwhile. Only when a
    // new one starts are messages loaded at once, as its first tick comes after 5 seconds.
    if (_updateStream.IsActive()) return;
    _updateStream = engine::Interval(POLL_SECONDS).Subscribe(On<&ChatController::Poll>(this));
    ChatManager::Instance->LoadChatMessages();
}

/// A tick is skipped while the last load is under way, so that a silent server does not fill the queue.
void ChatController::Poll() {
    if (Owner().IsActiveInScene() && !ChatManager::Instance->IsLoading()) ChatManager::Instance->LoadChatMessages();
}

// ---- the pages

ChatPage* ChatController::PageOf(ChatRoom room) const {
    const auto found = _chatRooms.find(room);
    return found == _chatRooms.end() ? nullptr : found->second.Get();
}

FriendsChatPage* ChatController::FriendsPage() const {
    return dynamic_cast<FriendsChatPage*>(PageOf(ChatRoom::Friends));
}

FriendChatPage* ChatController::OpenConversation() const {
    return dynamic_cast<FriendChatPage*>(_currentChatPage.Get());
}

ChatController::ChatRoom ChatController::OpenRoom() const {
    return _currentChatPage ? _currentChatPage->Room() : ChatRoom::Unspecified;
}

bool ChatController::CheckRequest(int playerId) const {
    return FriendsPage() && FriendsChatPage::CheckRequest(playerId);
}

// The new page takes over the room's entry without destroying an old one, so callers first check
// that the room has no page, or destroy it.
template <class Page> Page& ChatController::CreatePage(ChatRoom room) {
    Page& page =
        ChatPage::Create<Page>({room, _scrollableArea, _lineTemplates, _messagesToShow, _spacingBetweenMessages});
    _chatRooms[room] = &page;
    return page;
}

/// What was being written for its readers goes with it: the page that comes next has others.
void ChatController::DestroyPage(ChatRoom room) {
    ChatPage* page = PageOf(room);
    if (!page) return;
    if (page == _currentChatPage.Get()) {
        // The scroll area must be given other content before the page is destroyed, or it would go
        // on holding a page that is gone.
        _scrollableArea->SetContent(*_noPage);
        _input->Clear();
    }
    _chatRooms.erase(room);
    page->Owner().DestroyNow();
}

void ChatController::InitChatRooms(const Chat& chat, ChatRoom room) {
    if (room == ChatRoom::Unspecified) InitCommonChatRooms(chat);
    if (room == ChatRoom::Clan) InitClanChatRoom(&chat);
    if (room == ChatRoom::Friends) InitFriendsTab();
    RefreshFriendsTabPosition();
    // Comes last, so that a clan member's room, which InitClanChatRoom opens by itself, goes
    // before the first room in the map.
    if (!_currentChatPage && !_chatRooms.empty()) _tabControl->SwitchTo(_chatRooms.begin()->first);
}

void ChatController::InitCommonChatRooms(const Chat& chat) {
    for (const auto& [kind, room] : chat.Rooms) {
        // Relies on the order of ChatRoom: the rooms from Clan on are set up by other methods.
        // Rooms that have a page are skipped, so a repeated call adds no second tab.
        if (kind >= ChatRoom::Clan || room->Name == "UNKNOWN" || PageOf(kind)) continue;
        CreatePage<ChatPage>(kind);
        if (kind == ChatRoom::Country) AddTabAtEnd(CountryTab::Create(kind, *_countryTabTemplate, *room));
        else AddTabAtEnd(Tab::Create(kind, *_tabTemplate));
    }
}

void ChatController::InitClanChatRoom(const Chat* chat) {
    if (PageOf(ChatRoom::Clan)) return;
    auto& page = CreatePage<ClanChatPage>(ChatRoom::Clan);
    const bool isMember = chat && chat->Rooms.contains(ChatRoom::Clan);
    // Members get the tab at any level, others only above the limit: if that is 5, a player of
    // level 5 gets none and one of level 6 does. Without chat data the player counts as no member.
    if (isMember || _profileInfo->Level() > _gameData->rules.accountManagementMinLevel) {
        auto& tab = Tab::Create<ClanTab>(ChatRoom::Clan, *_clanTabTemplate);
        _indicatorOnTeamTab = tab.indicator;
        _tabControl->AddTab(0, tab);
    }
    if (!isMember) page.AddJoinClanMessage();
    else if (!_currentChatPage) _tabControl->SwitchTo(ChatRoom::Clan);
}

void ChatController::InitFriendsTab() {
    if (FriendsPage()) return;
    CreatePage<FriendsChatPage>(ChatRoom::Friends);
    _friendsTab->Owner().SetActive(true);
    AddTabAtEnd(*_friendsTab);
}

void ChatController::AddTabAtEnd(Tab& tab) { _tabControl->AddTab(int(_tabsContainer->Toggles().size()), tab); }

void ChatController::RefreshFriendsTabPosition() {
    // The last index is one less than the count: with 4 tabs, the friends tab goes to index 3.
    // Needed after each setup, because new tabs are added behind it.
    _tabControl->MoveTabLast(ChatRoom::Friends, int(_tabsContainer->Toggles().size()) - 1);
}

void ChatController::RemoveChatRoom(ChatRoom room) {
    if (!PageOf(room)) return;
    if (room == ChatRoom::Clan) _clanRequests = 0;
    // The page leaves the map before its tab goes, so a change to this room would find nothing to
    // open.
    DestroyPage(room);
    _tabControl->RemoveTab(room);
}

// ---- switching

void ChatController::SwitchToFriendsTab() { _tabControl->SwitchTo(ChatRoom::Friends); }

void ChatController::SwitchToPublicChatTab() { _tabControl->SwitchTo(ChatRoom::Country); }

void ChatController::OnTabChanged(const TabKey& key) { RoomChanged(key.As<ChatRoom>()); }

void ChatController::RoomChanged(ChatRoom room) {
    if (_currentChatPage) _currentChatPage->Owner().SetActive(false);
    // Without a clan the clan room holds just the invitation to join one, so there is nobody to
    // write to and the input is hidden.
    const bool isInvitation = room == ChatRoom::Clan && !_profileInfo->Clan();
    _inputControls->SetActive(room != ChatRoom::Friends && !isInvitation);
    _readAllMessagesButton->SetVisibleButton(room == ChatRoom::Friends);
    _friendsTab->ChangeLabelToFriendName("");
    if (!PageOf(room)) return;
    _currentChatPage = PageOf(room);
    _currentChatPage->Show();
    ShowNotice();
}

void ChatController::OpenChatWithFriend(const NV::Models::Player& player) {
    InitFriendsTab();  // the way back
    // All conversations share one room, so the previous friend's page has to go before the next is
    // created.
    DestroyPage(ChatRoom::Friend);
    CreatePage<FriendChatPage>(ChatRoom::Friend).SetFriend(player);
    // No tab stands for a conversation, so none stays selected. RoomChanged is therefore called
    // directly, and the friend's name is set after it, because it clears that label.
    _tabsContainer->SetIndex(-1);
    RoomChanged(ChatRoom::Friend);
    _friendsTab->ChangeLabelToFriendName(player.NickName);
    if (auto* line = FriendsPage()->LineOf(player.Id)) line->MarkAsSeen();
    engine::Preferences::Current().Save();
    Owner().SetActive(true);
}

void ChatController::UpdatePage() {
    if (_currentChatPage) _currentChatPage->Reposition();
    ShowNotice();
}

/// An empty page says that it is loading, or what will appear on it.
void ChatController::ShowNotice() {
    // No page, or an empty one that is still loading, shows the loading sign; an empty loaded page
    // shows its notice; a page with lines shows neither.
    const bool isEmpty = !_currentChatPage || _currentChatPage->IsEmpty();
    const bool isLoaded = _currentChatPage && _currentChatPage->IsLoaded();
    _loading->SetActive(isEmpty && !isLoaded);
    _notice->Owner().SetActive(isEmpty && isLoaded);
    if (_currentChatPage) _notice->SetKey(_currentChatPage->EmptyNoticeKey());
}

void ChatController::ShowScrollBar() {
    _bar->SetActive(_scrollableArea->ContentLength() > _scrollableArea->VisibleLength());
}

// ---- writing and reading

void ChatController::InsertNickName(const std::string& nickName) { _input->InsertNickName(nickName); }

void ChatController::SendChatMessage() {
    const ChatRoom room = OpenRoom();
    const std::string text = _input->Text();
    if (text.empty() || !_currentChatPage || room == ChatRoom::Friends) return;
    if (room == ChatRoom::Clan && !_profileInfo->Clan()) return;
    const int level = _gameData->chat.chatMinAccessLevel;
    // Checked before the input is cleared, so a player below the level keeps the text. With a
    // limit of 5, level 4 is refused and level 5 may send.
    if (_profileInfo->Level() < level) return Inform("lblInaccessible", level);
    _input->Clear();
    SendToCurrentPage(text);
    _currentChatPage->ScrollToNewest();
}

void ChatController::SendToCurrentPage(const std::string& text) {
    const FriendChatPage* conversation = OpenConversation();
    if (!conversation) {
        ChatManager::Instance->SendChatMessage(text, OpenRoom());
        return;
    }
    // Looked up anew for each message, as the friendship may have ended since the page was opened.
    // A request that is pending or declined does not count as one.
    const auto* entry = FriendsManager::Instance->Friends().Find(conversation->Friend().Id);
    if (!entry || entry->Is(FriendStatus::STATUS_PENDING) || entry->Is(FriendStatus::STATUS_DECLINED))
        return Inform("lblChatOnlyFriends");
    ChatManager::Instance->SendFriendMessage(conversation->Friend(), text);
}

void ChatController::ReadAllMessages() {
    if (!FriendsPage()) return;
    for (auto* line : FriendsPage()->FriendLines()) line->MarkAsSeen();
    ChatManager::Instance->LoadChatMessages();
    _readAllMessagesButton->SetActiveButton(false);
}
