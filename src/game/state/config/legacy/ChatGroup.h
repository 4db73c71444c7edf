#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// Who may write and complain in the chat, and how long a ban lasts.
class ChatGroup : public GameDataItemOf<ChatGroup> {
public:
    ChatGroup() : GameDataItemOf("Chat") {}
    bool TakePrefs(JsonPrefs& options) override;

    int ChatMinAccessLevel = 3;
    int ChatMinComplainLevel = 9;
    int ChatModeratorAvailableBanTime = 3600;  // in seconds
    bool ChatIsComplaintsEnabled = true;
};

}  // namespace Novaru::Core::Engine
