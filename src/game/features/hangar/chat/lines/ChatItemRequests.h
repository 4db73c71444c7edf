#pragma once

#include "game/features/hangar/chat/ChatRecords.h"
#include "game/features/hangar/chat/lines/ChatItem.h"

class IWebPageManager;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The base of the lines that show another player's request, with a button to accept it and one to decline it.
class ChatItemRequest : public ChatItem {
public:
    /// Disables both buttons while the server has not confirmed the answer.
    void SetAnswering(bool isAnswering);

protected:
    virtual void Answer(bool accept) = 0;

private:
    void Accept() { Answer(true); }
    void Decline() { Answer(false); }

    engine::Ref<ui::Button> _btnAccept, _btnDecline;
};

/// A friendship request.
class ChatItemRequestToAddAsFriend : public ChatItemRequest {
public:
    void Init(const NV::Models::RequestToAddAsFriend& request) { ChatItem::Init(request.Sender); }

protected:
    void Answer(bool accept) override;
};

/// An application to the clan that the player commands.
class ChatItemRequestToJoinClan : public ChatItemRequest {
public:
    static constexpr std::string_view APPROVE_REQUEST_ROUTE = "/player/approveClanRequest";
    static constexpr std::string_view REJECT_REQUEST_ROUTE = "/player/rejectClanRequest";

    void Init(const NV::Models::RequestToJoinClan& request);
    int RequestId() const { return _requestId; }

protected:
    void Answer(bool accept) override { Send(accept); }

private:
    engine::Flow Send(bool accept);

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    int _requestId = 0;
};

/// The only line on the clan page of a player without a clan. Its button opens the clans' web page.
class ChatItemJoinClanMessage : public ChatItem {
private:
    void OpenClans();

    engine::Inject<IWebPageManager> _webPageManager;
};
