#pragma once

#include "game/features/hangar/chat/ChatRoom.h"
#include "game/features/hangar/chat/FriendMessageManager.h"
#include "game/features/hangar/lobby/ButtonOwner.h"
#include "game/features/social/friends/FriendsViews.h"
#include "game/state/network/requests/NetworkAnswer.h"

class ActivatedUpDownButton;
class ChatController;
class ChatItemMessage;
class FriendChatPage;
class ProfileInfo;
namespace NV::Models {
struct Player;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}
namespace Novaru::Hangar::Messages {
struct RightPanelButtonsMessage;
}

/// The hangar's chat: creates the window, loads and sends its messages, and keeps the numbers behind its badges. It
/// polls the server: each load requests the messages that are newer than the last one on a page.
class ChatManager : public ButtonOwner, public IFriendsChat {
public:
    static inline engine::Ref<ChatManager> Instance;
    /// These carry a badge's value: a count, NumericIndicator::ATTENTION, or a value that hides it.
    static inline engine::PerRun<engine::Event<int>> RequestsFriendsNumberUpdated, RequestsTeamNumberUpdated;
    /// The open friendship requests and clan applications, as of the last answers.
    static inline engine::PerRun<int> CachedRequestsFriendsNumber, CachedRequestsTeamNumber;

    /// Opens the chat on the room of the player's country.
    void OnChatButtonClicked();
    bool IsFriendChatPageShown() const;
    void SwitchToFriendsTab();

    /// Loads what is new in the public rooms, the clan's room and the friends' room.
    void LoadChatMessages();
    engine::Flow LoadFriendsMessages();
    /// Whether a load still waits for its answer.
    bool IsLoading() const { return _loadsUnderWay > 0; }
    engine::Flow SendChatMessage(std::string text, NV::Models::ChatRoom room);
    engine::Flow SendFriendMessage(NV::Models::Player player, std::string text);

    /// Marks the friends' lines whose message the player has not seen.
    void CheckNewMessage();
    /// Whether any friend's line has an unseen message.
    bool IsShowIndicator() const { return _isShowIndicator; }
    FriendMessageManager& FriendMessages() { return _friendMessageManager.value(); }

    bool CheckRequest(int playerId) const override;
    bool IsFriendsRoomShown() const override;

protected:
    void OnWake() override;
    void OnStart() override;
    void AddButtons() override;

private:
    using ChatRoom = NV::Models::ChatRoom;
    using Fields = std::vector<std::pair<std::string, std::string>>;
    using Answer = Novaru::Core::Network::ServerSystem::NetworkAnswer;

    /// A request's path and fields. The fields hold the state at the time when it was created.
    struct Load {
        std::string path;
        Fields fields;
    };

    // ---- ChatManager.cpp
    void OnHangarStarted();
    void OnClanChanged();
    void OnRightPanelButton(const Novaru::Hangar::Messages::RightPanelButtonsMessage& message);
    void OnFriendsButtonClicked();
    bool OpenWindow();
    void ChatDataLoaded(const engine::Json& answer, ChatRoom room);
    engine::Task<> ChatDataLoaded_Async(engine::Json answer, ChatRoom room);
    void UpdateBadges(ChatRoom room);
    bool IsSeenNow(const ChatItemMessage& line);
    void UpdateChatParameterArea();

    // ---- ChatManagerRequests.cpp
    bool BeginLoadCycle();
    engine::Flow LoadChatMessages_Async();
    engine::Flow LoadPublicMessages_Async();
    engine::Task<> LoadClanMessages_Async();
    engine::Task<> LoadFriendsMessages_Async();
    engine::Flow LoadPublicMessages();
    engine::Flow LoadClanMessages();
    Load PublicLoad() const;
    Load ClanLoad() const;
    Load FriendsLoad() const;
    void AddLastId(Fields& fields, ChatRoom room, std::string name) const;
    void FriendsDataLoaded(const engine::Json& answer, engine::Ref<FriendChatPage> conversation);
    engine::Task<Answer> Fetch(Load load);
    engine::Task<Answer> Ask(Load load);
    engine::Task<Answer> Send(Load message, ChatRoom room);

    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Template _windowTemplate;
    engine::OptionalRef<engine::SceneObject> _windowContainer;
    engine::Ref<ActivatedUpDownButton> _chatToggleButton;

    engine::Ref<ChatController> _chatController;
    std::optional<FriendMessageManager> _friendMessageManager;
    bool _firstInvocation = true, _isClicked = false, _isShowIndicator = false;
    std::string _myLastMessage;  // the last private message that the player has sent
    int _myLastChatId = -1;      // and the friend who got it
    int _loadsUnderWay = 0;
    int _clanChanges = 0;  // tells an answer for the former clan page from one for the present page
};
