#pragma once

#include "game/features/hangar/chat/ChatRecords.h"
#include "game/features/hangar/chat/lines/ChatItem.h"

class ProfileInfo;

/// A line with one message. Its text comes from another player, and is drawn as it stands within the line's height.
class ChatItemMessage : public ChatItem {
public:
    /// The colours of a kind of line.
    struct Decoration {
        ui::Color NickColor{1, .83137256f, .6392157f}, MessageColor{1, .83137256f, .6392157f};
    };

    void Init(const NV::Models::Message& message);
    const NV::Models::Message& Message() const { return _message; }
    /// Gives the line the colours and the mark of an unread message, or takes them away.
    void PaintMessage(bool isNew);

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void ShowText();
    void ShowTime();
    void Decorate();

    engine::Inject<ProfileInfo> _profileInfo;
    Decoration _ownMessage, _moderatorMessage, _newMessage;
    Objects _objectsActivatedForMe, _objectsActivatedForOther, _objectsActivatedForModerator, _objectsActivatedForNew;
    engine::Ref<ui::TextMesh> _messageLabel, _timeMessageLabel;
    engine::Ref<engine::SceneObject> _splitter;
    NV::Models::Message _message;
};

/// A friend's line in the overview, with the last message of the conversation. A click opens that conversation.
class ChatItemMessageFriendsPage : public ChatItemMessage {
public:
    /// Whether its message differs from the last one that the player has seen of this friend.
    bool IsUnseen() const;
    void MarkAsSeen();

private:
    void OpenChat();
};
