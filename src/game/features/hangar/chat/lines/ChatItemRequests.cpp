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
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Network::NetworkError;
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
    dynamic_cast<FriendsChatPage&>(ParentChatPage()).HandleFriendshipRequest(Player(), accept);
}

void ChatItemRequestToJoinClan::Init(const NV::Models::RequestToJoinClan& request) {
    ChatItem::Init(request.Applicant);
    _requestId = request.Id;
}

void ChatItemRequestToJoinClan::Answer(bool accept) {
    SetAnswering(true);
    const std::string route(accept ? APPROVE_REQUEST_ROUTE : REJECT_REQUEST_ROUTE);
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, route);
    request.AddField("requestId", _requestId);
    _networkProcessor->EnqueueRequest(request, On(this, [this, accept] { OnAnswered(accept); }),
                                      On(this, [this, accept](const NetworkError& error) { OnRefused(accept, error); }),
                                      UntilDestroyed());
}

void ChatItemRequestToJoinClan::OnAnswered(bool accept) {
    const char* key = accept ? "ChatApprovedRequestToJoinClan" : "ChatRejectedRequestToJoinClan";
    Inform(key, ForeignNames::ForMessage(Player().NickName));
    ChatPage& page = ParentChatPage();
    page.RemoveLine(*this);
    page.Reposition();
}

void ChatItemRequestToJoinClan::OnRefused(bool accept, const NetworkError& error) {
    SetAnswering(false);
    Log::Error(fmt::format("Can't {} request to join clan. Error: {}", accept ? "approve" : "reject",
                           engine::ToText(error.ServerError())));
    Refusals::Tell(error, {{Error::CLAN_IS_FULL, "lblClanIsFull"},
                           {Error::CLAN_MEMBER_ALREADY_IN_CLAN, "lblClanApplicantTaken"},
                           {Error::CLAN_MEMBER_IS_NOT_COMMANDER, "lblClanNotCommander"}});
}

void ChatItemJoinClanMessage::OpenClans() { _webPageManager->OpenClansWebPage(); }
