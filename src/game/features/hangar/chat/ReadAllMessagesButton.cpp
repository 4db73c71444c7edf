/*
 * Shows or hides the button according to the friends list, which it checks again every two seconds
 * while the button is wanted.
 */
#include "game/features/hangar/chat/ReadAllMessagesButton.h"

#include "game/features/social/friends/FriendsManager.h"

using engine::On;

COMPONENT(ReadAllMessagesButton, _button);

static constexpr double OBSERVE_SECONDS = 2;

void ReadAllMessagesButton::SubscribeOnClick(const engine::Callback<>& action) {
    _button->onClick.Add(On(this, [action] { action(); }));
}

void ReadAllMessagesButton::SetVisibleButton(bool isVisible) {
    // Ends the earlier subscription first, so that repeated calls leave one at most and a hidden
    // button is not shown again by a later check.
    _observeFriends.End();
    if (!isVisible) return Owner().SetActive(false);
    _observeFriends = engine::Interval(OBSERVE_SECONDS).Subscribe(On<&ReadAllMessagesButton::FollowFriends>(this));
    // Checks at once instead of waiting for the interval.
    FollowFriends();
}

void ReadAllMessagesButton::FollowFriends() {
    const FriendsManager& manager = *FriendsManager::Instance;
    const int ownId = manager.LocalPlayer().Id;
    bool hasFriend = false;
    for (const auto& [id, entry] : manager.Friends()) hasFriend |= id != ownId && manager.CheckIfAlreadyFriends(id);
    Owner().SetActive(hasFriend);
}
