#include "game/features/hangar/chat/pages/FriendsChatPage.h"

#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/hangar/chat/lines/ChatItemRequests.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/sizing/ForeignNames.h"

using namespace Novaru::MessageBox;
using namespace NV::Models;
using engine::Preferences;

COMPONENT(FriendsChatPage);

namespace {

/// Lists the ids that have a request key, so that a later run can delete those keys.
constexpr std::string_view SENDERS_KEY = "RequestSenders";

std::string RequestKey(const auto& playerId) { return fmt::format("{}{}", FriendsChatPage::REQUEST_KEY, playerId); }

/// Leaves a request key for exactly these requests.
void StoreRequests(const std::vector<RequestToAddAsFriend>& requests) {
    Preferences& preferences = Preferences::Current();
    std::string senders;
    for (const RequestToAddAsFriend& request : requests) senders += fmt::format("{} ", request.Sender.Id);
    const std::string former = preferences.GetString(SENDERS_KEY);
    if (senders == former) return;
    for (const std::string_view playerId : engine::Split(former, ' ')) preferences.DeleteKey(RequestKey(playerId));
    for (const RequestToAddAsFriend& request : requests) preferences.SetInt(RequestKey(request.Sender.Id), 1);
    preferences.SetString(SENDERS_KEY, senders);
}

template <class Line> std::vector<Line*> LinesOfKind(const ChatPage& page) {
    std::vector<Line*> lines;
    for (const auto& item : page.Lines())
        if (auto* line = dynamic_cast<Line*>(item.Get())) lines.push_back(line);
    return lines;
}

template <class Line> Line* LineOfPlayer(const ChatPage& page, int playerId) {
    for (Line* line : LinesOfKind<Line>(page))
        if (line->Player().Id == playerId) return line;
    return nullptr;
}

}  // namespace

bool FriendsChatPage::CheckRequest(int playerId) { return Preferences::Current().HasKey(RequestKey(playerId)); }

// ---- lines

bool FriendsChatPage::TakeMessages(const NV::Models::Room& room) {
    const auto& requests = dynamic_cast<const FriendsRoom&>(room).AddAsFriendRequests;
    StoreRequests(requests);
    if (IsPressed()) return false;
    if (IsAbout(room.Messages, requests)) {
        for (const Message& message : room.Messages) LineOf(message.Sender.Id)->Init(message);
        return false;
    }
    Clear();
    for (const Message& message : room.Messages) AddChatMessage(message);
    for (const RequestToAddAsFriend& request : requests) AddRequestToAddAsFriend(request);
    return false;
}

/// Whether the page has just these lines already.
bool FriendsChatPage::IsAbout(const std::vector<Message>& messages,
                              const std::vector<RequestToAddAsFriend>& requests) const {
    const auto sender = [](const auto& each) { return each.Sender.Id; };
    const auto player = [](const auto* line) { return line->Player().Id; };
    return std::ranges::equal(FriendLines(), messages, {}, player, sender) &&
           std::ranges::equal(LinesOfKind<ChatItemRequestToAddAsFriend>(*this), requests, {}, player, sender);
}

bool FriendsChatPage::IsPressed() const {
    return std::ranges::any_of(Owner().GetAllBelow<ui::TouchItem>(), &ui::TouchItem::IsPressed);
}

void FriendsChatPage::AddChatMessage(const Message& message) {
    if (auto* line = CreateLine<ChatItemMessageFriendsPage>("friendLine")) line->Init(message);
}

void FriendsChatPage::AddRequestToAddAsFriend(const RequestToAddAsFriend& request) {
    const int senderId = request.Sender.Id;
    if (RequestLineOf(senderId))
        return Novaru::Core::Analysis::Log::Error(fmt::format(R"( Requests already contain {{"id":{}}})", senderId));
    auto* line = CreateLine<ChatItemRequestToAddAsFriend>("friendRequestLine");
    if (!line) return;
    line->Init(request);
    line->SetAnswering(_answering.contains(senderId));
}

std::vector<ChatItemMessageFriendsPage*> FriendsChatPage::FriendLines() const {
    return LinesOfKind<ChatItemMessageFriendsPage>(*this);
}

ChatItemMessageFriendsPage* FriendsChatPage::LineOf(int friendId) const {
    return LineOfPlayer<ChatItemMessageFriendsPage>(*this, friendId);
}

ChatItemRequestToAddAsFriend* FriendsChatPage::RequestLineOf(int playerId) const {
    return LineOfPlayer<ChatItemRequestToAddAsFriend>(*this, playerId);
}

// ---- answering a request

engine::Flow FriendsChatPage::HandleFriendshipRequest(Player sender, bool accept) {
    engine::LogWarning("HandleFriendshipRequest: {0}, accept: {1}", sender.Id, accept ? "True" : "False");
    SetAnswering(sender.Id, true);
    FriendsManager& friends = *FriendsManager::Instance;
    const bool isAnswered =
        co_await (accept ? friends.AcceptFriendshipRequest(sender.Id) : friends.DeclineFriendshipRequest(sender.Id));
    SetAnswering(sender.Id, false);
    if (!isAnswered) co_return Inform("lblChatRequestNotAnswered");
    const char* key = accept ? "ChatAcceptedRequestToAddAsFriend" : "ChatDeclinedRequestToAddAsFriend";
    Inform(key, ForeignNames::ForMessage(sender.NickName));
    if (auto* line = RequestLineOf(sender.Id)) RemoveLine(*line);
    Reposition();
    ChatManager::Instance->LoadFriendsMessages();  // for the new friend's line and the badges
}

void FriendsChatPage::SetAnswering(int playerId, bool isAnswering) {
    if (isAnswering) _answering.insert(playerId);
    else _answering.erase(playerId);
    if (auto* line = RequestLineOf(playerId)) line->SetAnswering(isAnswering);
}
