#pragma once

#include "game/features/hangar/chat/pages/ChatPage.h"

/// The clan's room, where its commander also answers the applications.
class ClanChatPage : public ChatPage {
public:
    /// Ignores an application that the page shows already.
    void AddRequestToJoinClan(const NV::Models::RequestToJoinClan& request);
    /// Adds the line that invites a player without a clan to join one.
    void AddJoinClanMessage();
    std::string EmptyNoticeKey() const override;
};
