/*
 * Spreads the counts of friend and clan requests over the badges. Both handlers share the main
 * badge and consult the other side's cached count to decide who may write to it, while the other
 * badges have one source each.
 */
#include "game/features/hangar/chat/ChatButton.h"

#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/ui/indicators/NumericIndicator.h"

COMPONENT(ChatButton, _requestsIndicator, _requestsIndicatorOnFriendsTile);

void ChatButton::OnInjected() {
    ChatManager::RequestsFriendsNumberUpdated->Add(engine::On<&ChatButton::OnFriendsNumber>(this));
    ChatManager::RequestsTeamNumberUpdated->Add(engine::On<&ChatButton::OnTeamNumber>(this));
}

void ChatButton::ShowAlsoOn(ChatController& window) {
    _window = &window;
    OnFriendsNumber(*ChatManager::CachedRequestsFriendsNumber);
    OnTeamNumber(*ChatManager::CachedRequestsTeamNumber);
}

void ChatButton::OnFriendsNumber(int value) {
    // Clan requests keep the friends' count off the main badge: with 2 friend and 3 clan requests
    // and the badge hidden, this line is skipped and OnTeamNumber shows 3.
    if (*ChatManager::CachedRequestsTeamNumber == 0) _requestsIndicator->SetValue(value);
    _requestsIndicatorOnFriendsTile->SetValue(value);
    if (_window) _window->IndicatorOnFriendsTab().SetValue(value);
}

void ChatButton::OnTeamNumber(int value) {
    const bool hasUnread = !ChatManager::Instance || ChatManager::Instance->IsShowIndicator();
    const bool friendsNeedIt = *ChatManager::CachedRequestsFriendsNumber > 0 || hasUnread;
    // If both the friends and the clan have news, neither handler would update the main badge. So a hidden badge always
    // takes the clan's count.
    const bool isHidden = !_requestsIndicator->Owner().IsActive();
    if (!friendsNeedIt || (isHidden && value > 0)) _requestsIndicator->SetValue(value);
    if (NumericIndicator* onTab = _window ? _window->IndicatorOnTeamTab() : nullptr) onTab->SetValue(value);
}
