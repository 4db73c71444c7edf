#pragma once
#include "engine/Engine.h"
#include "game/features/hangar/chat/ChatRoom.h"

namespace NV::Models {
struct Player;
}

/// The chat's window, the page "Chat".
class ChatController {
public:
    static inline engine::Ref<ChatController> Instance;

    virtual NV::Models::ChatRoom OpenRoom() const = 0;
    /// Switches the window on, with the private chat with this player.
    virtual void OpenChatWithFriend(const NV::Models::Player& player) = 0;
    /// Writes the name into the chat's input.
    virtual void InsertNickName(const std::string& nickName) = 0;

protected:
    ~ChatController() = default;
};
