#pragma once
#include "game/features/social/friends/FriendsViews.h"
#include "game/ui/menus/ContextMenu.h"

/// The view of a player's menu. Its item "AddRemoveFriends" either sends a friend request or ends the friendship.
class PlayerContextMenu : public Rozar::ContextMenu, public IPlayerMenu {
public:
    enum class AddToFriendsBtnStates { addToFriends, removeFromFriends };

    AddToFriendsBtnStates AddToFriendsBtnState() const { return _addToFriendsBtnState; }
    /// Labels the item. Shows "SendMessage" for a friend, except in the chat rooms of friends, and for others only in
    /// the chat.
    void ToggleAddToFriendsBtnState(AddToFriendsBtnStates state);
    void SetMenuItemShown(std::string_view name, bool isShown) override;

private:
    void SetAddRemoveFriendsLabel(AddToFriendsBtnStates state);

    AddToFriendsBtnStates _addToFriendsBtnState = AddToFriendsBtnStates::addToFriends;
};

/// The view of a clan's menu.
class ClanContextMenu : public Rozar::ContextMenu {};
