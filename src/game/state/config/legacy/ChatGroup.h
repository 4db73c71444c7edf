#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// Who may write and complain in the chat, and how long a ban lasts.
class ChatGroup : public TableSection<ChatGroup> {
public:
    ChatGroup() : TableSection("Chat") {}

    int ChatMinAccessLevel = 3;
    int ChatMinComplainLevel = 9;
    int ChatModeratorAvailableBanTime = 3600;  // in seconds
    bool ChatIsComplaintsEnabled = true;

    static auto Table() {
        return std::tuple{KeptOption{"minAccessLevel", &ChatGroup::ChatMinAccessLevel},
                          KeptOption{"minComplainLevel", &ChatGroup::ChatMinComplainLevel},
                          KeptOption{"isComplaintsEnabled", &ChatGroup::ChatIsComplaintsEnabled},
                          KeptOption{"moderatorAvailableBanTime", &ChatGroup::ChatModeratorAvailableBanTime}};
    }

private:
    bool OnMissing() override { return ReportMissing(false); }
};

}  // namespace Novaru::Core::Engine
