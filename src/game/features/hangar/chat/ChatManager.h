#pragma once
#include "engine/Engine.h"

/// The hangar's chat.
class ChatManager {
public:
    static inline engine::Ref<ChatManager> Instance;

    virtual bool IsFriendChatPageShown() const = 0;
    virtual void SwitchToFriendsTab() = 0;
    virtual void LoadChatMessages() = 0;

protected:
    ~ChatManager() = default;
};
