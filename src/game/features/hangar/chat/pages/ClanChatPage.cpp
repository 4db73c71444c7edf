#include "game/features/hangar/chat/pages/ClanChatPage.h"

#include "game/features/hangar/chat/lines/ChatItemRequests.h"

COMPONENT(ClanChatPage);

/// An application whose line newer messages have pushed out comes back, since it still waits for its answer.
void ClanChatPage::AddRequestToJoinClan(const NV::Models::RequestToJoinClan& request) {
    for (const auto& line : Lines())
        if (const auto* shown = dynamic_cast<ChatItemRequestToJoinClan*>(line.Get()))
            if (shown->RequestId() == request.Id) return;
    if (auto* line = CreateLine<ChatItemRequestToJoinClan>("clanRequestLine")) line->Init(request);
}

void ClanChatPage::AddJoinClanMessage() { CreateLine<ChatItemJoinClanMessage>("joinClanLine"); }

std::string ClanChatPage::EmptyNoticeKey() const {
    return std::string(NV::Models::FriendsRoom::DEFAULT_FRIEND_MESSAGE);
}
