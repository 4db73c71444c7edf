/*
 * Handles the answers to friendship and clan requests, and the line that opens the clans page. A
 * friendship answer is handed to the page, whereas a clan answer is sent by the line itself, which
 * locks its buttons meanwhile and is removed from the page on success.
 */
#include "game/features/hangar/chat/lines/ChatItemRequests.h"

#include "engine/text/Format.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/pages/FriendsChatPage.h"
#include "game/features/social/Refusals.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;
using Novaru::Http::Error;

COMPONENT(ChatItemRequest, _btnAccept, _btnDecline, Accept, Decline);
COMPONENT(ChatItemRequestToAddAsFriend);
COMPONENT(ChatItemRequestToJoinClan);
COMPONENT(ChatItemJoinClanMessage, OpenClans);

void ChatItemRequest::SetAnswering(bool isAnswering) {
    _btnAccept->SetEnabled(!isAnswering);
    _btnDecline->SetEnabled(!isAnswering);
}

/// The page sends the answer, because the next poll replaces this line.
void ChatItemRequestToAddAsFriend::Answer(bool accept) {
    // The cast is to a reference, so a line placed on another kind of page throws std::bad_cast.
    dynamic_cast<FriendsChatPage&>(ParentChatPage()).HandleFriendshipRequest(Player(), accept);
}

void ChatItemRequestToJoinClan::Init(const NV::Models::RequestToJoinClan& request) {
    ChatItem::Init(request.Applicant);
    // The server is told the id of the request, not that of the applicant, so it is kept apart
    // from the player.
    _requestId = request.Id;
}

engine::Flow ChatItemRequestToJoinClan::Send(bool accept) {
    // Both buttons stay disabled until the answer arrives, so that one request is not answered
    // twice. Only a failure enables them again, as success removes the line.
    SetAnswering(true);
    const std::string route(accept ? APPROVE_REQUEST_ROUTE : REJECT_REQUEST_ROUTE);
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, route);
    request.AddField("requestId", _requestId);
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    if (answer) {
        const char* key = accept ? "ChatApprovedRequestToJoinClan" : "ChatRejectedRequestToJoinClan";
        Inform(key, ForeignNames::ForMessage(Player().NickName));
        // The page is looked up from this line's place in the scene, so it is fetched before the
        // line is removed and then used for the repositioning.
        ChatPage& page = ParentChatPage();
        page.RemoveLine(*this);
        co_return page.Reposition();
    }
    SetAnswering(false);
    Log::Error(fmt::format("Can't {} request to join clan. Error: {}", accept ? "approve" : "reject",
                           engine::ToText(answer.error().ServerError())));
    // These three refusals have texts of their own: a full clan, an applicant who is already in a
    // clan, and a player who is not the commander.
    Refusals::Tell(answer.error(), {{Error::CLAN_IS_FULL, "lblClanIsFull"},
                                    {Error::CLAN_MEMBER_ALREADY_IN_CLAN, "lblClanApplicantTaken"},
                                    {Error::CLAN_MEMBER_IS_NOT_COMMANDER, "lblClanNotCommander"}});
}

void ChatItemJoinClanMessage::OpenClans() { _webPageManager->OpenClansWebPage(); }
