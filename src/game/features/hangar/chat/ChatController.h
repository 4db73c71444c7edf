#pragma once

#include "engine/interface/Ui.h"
#include "engine/sound/AudioClip.h"
#include "game/features/hangar/chat/ChatRoom.h"

class ChatInput;
class ChatPage;
class FriendChatPage;
class FriendsChatPage;
class FriendsTab;
class GameData;
class LabelLocalizationAgent;
class NumericIndicator;
class ProfileInfo;
class ReadAllMessagesButton;
class Tab;
class TabControl;
class TabKey;
namespace NV::Models {
struct Chat;
struct Player;
}  // namespace NV::Models

/// The chat's window, the page "Chat": a page for each room, a tab for each visible one, and the input.
/// It is filled while it is switched off, and polls while it is shown.
class ChatController : public engine::Component {
public:
    using ChatRoom = NV::Models::ChatRoom;

    static inline engine::Ref<ChatController> Instance;

    /// Puts the messages and requests of an answer on their pages.
    void ChatDataReceived(const engine::Json& answer, ChatRoom room);
    /// The same, one message a frame.
    engine::Task<> ChatDataReceived_Async(engine::Json answer, ChatRoom room);
    /// The numbers of requests in the last answers for the clan and for the friends.
    int ClanRequests() const { return _clanRequests; }
    int FriendsRequests() const { return _friendsRequests; }
    bool CheckRequest(int playerId) const;

    /// Creates the clan's page, if there is none. Null, or an answer without a clan room, stands for a player who has
    /// no clan.
    void InitClanChatRoom(const NV::Models::Chat* chat);
    void InitFriendsTab();
    void RemoveChatRoom(ChatRoom room);

    /// These give null if there is no such page.
    ChatPage* PageOf(ChatRoom room) const;
    FriendsChatPage* FriendsPage() const;
    /// The private page, while it is the current one.
    FriendChatPage* OpenConversation() const;
    ChatRoom OpenRoom() const;

    void SwitchToFriendsTab();
    void SwitchToPublicChatTab();
    /// Switches the window on, with the private chat with this player.
    void OpenChatWithFriend(const NV::Models::Player& player);
    /// Lays the current page out again.
    void UpdatePage();
    /// Appends the name to the input's text.
    void InsertNickName(const std::string& nickName);

    NumericIndicator& IndicatorOnFriendsTab() const { return *_indicatorOnFriendsTab; }
    /// Null while there is no clan tab.
    NumericIndicator* IndicatorOnTeamTab() const { return _indicatorOnTeamTab.Get(); }

protected:
    void OnInjected() override;
    void OnEnabled() override;

private:
    using Chat = NV::Models::Chat;

    // ---- ChatController.cpp
    void Poll();
    template <class Page> Page& CreatePage(ChatRoom room);
    void DestroyPage(ChatRoom room);
    void InitChatRooms(const Chat& chat, ChatRoom room);
    void InitCommonChatRooms(const Chat& chat);
    void AddTabAtEnd(Tab& tab);
    void RefreshFriendsTabPosition();
    void OnTabChanged(const TabKey& key);
    void RoomChanged(ChatRoom room);
    void ShowNotice();
    void ShowScrollBar();
    void SendChatMessage();
    void SendToCurrentPage(const std::string& text);
    void ReadAllMessages();

    // ---- ChatControllerAnswers.cpp
    Chat BeginAnswer(const engine::Json& answer, ChatRoom room);
    void FinishAnswer(const Chat& chat, bool hasNewMessages);
    void TakeRequests(const Chat& chat);
    void FollowConversation(const Chat& chat);
    engine::Flow ShowBannedForMessage(std::int64_t seconds);

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    int _messagesToShow = 100;
    float _spacingBetweenMessages = 20;
    engine::AudioClipPointer _clickSound;
    engine::Ref<engine::SceneObject> _lineTemplates, _tabTemplate, _countryTabTemplate, _clanTabTemplate;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<engine::SceneObject> _noPage, _bar, _inputControls, _loading;
    engine::Ref<LabelLocalizationAgent> _notice;
    engine::Ref<TabControl> _tabControl;
    engine::Ref<ui::ToggleGroup> _tabsContainer;
    engine::Ref<FriendsTab> _friendsTab;
    engine::Ref<NumericIndicator> _indicatorOnFriendsTab;
    engine::Ref<ChatInput> _input;
    engine::Ref<ReadAllMessagesButton> _readAllMessagesButton;

    std::map<ChatRoom, engine::Ref<ChatPage>> _chatRooms;
    engine::Ref<ChatPage> _currentChatPage;
    engine::Ref<NumericIndicator> _indicatorOnTeamTab;
    int _clanRequests = 0, _friendsRequests = 0;
    bool _isBanShown = false;
    engine::Subscription _updateStream;
};
