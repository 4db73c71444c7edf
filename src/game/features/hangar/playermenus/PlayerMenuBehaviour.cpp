/*
 * Prepares the menu for the clicked player and passes its choices on to FriendsManager and
 * PlayerInfo. The item handlers work on the player stored at opening, so _player must be set
 * before anything else.
 */
#include "game/features/hangar/playermenus/PlayerMenuBehaviour.h"

#include "game/features/hangar/playermenus/PlayerContextMenu.h"
#include "game/features/hangar/statistics/PlayerInfo.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/profile/ProfileInfo.h"

using enum PlayerContextMenu::AddToFriendsBtnStates;

COMPONENT(PlayerMenuBehaviour, OnAddRemoveFriends, ShowPlayerInfo);

// Throws std::bad_cast if the menu's view is not a PlayerContextMenu.
PlayerContextMenu& PlayerMenuBehaviour::View() const { return dynamic_cast<PlayerContextMenu&>(ContextMenu()); }

bool PlayerMenuBehaviour::IsOwnPlayer() const { return _player.Id == _profileInfo->profileId; }

bool PlayerMenuBehaviour::IsPending() const {
    const auto* entry = FriendsManager::Instance->Friends().Find(_player.Id);
    return entry && entry->Is(NV::Models::FriendStatus::STATUS_PENDING);
}

void PlayerMenuBehaviour::ShowContextMenu(const ui::TouchItem& clicked, const NV::Models::Player& player) {
    _player = player;
    const bool isFriend = FriendsManager::Instance->IsAlreadyFriends(player, View());
    // A pending request counts as a friendship, so the item then offers removal instead of a
    // second request.
    if (!IsOwnPlayer()) View().ToggleAddToFriendsBtnState(isFriend || IsPending() ? removeFromFriends : addToFriends);
    SetUpSpecialButtons();
    // Comes last because the base counts the items and opens nothing if none is left.
    MenuBehaviour::ShowContextMenu(clicked);
}

void PlayerMenuBehaviour::OnAddRemoveFriends() {
    HideContextMenu();
    // Follows the state shown on the label, not a fresh look at the friends list.
    if (View().AddToFriendsBtnState() == addToFriends) OnAddToFriends();
    else OnRemoveFromFriends();
}

void PlayerMenuBehaviour::OnAddToFriends() { static_cast<void>(FriendsManager::Instance->AddToFriends(_player)); }

void PlayerMenuBehaviour::OnRemoveFromFriends() {
    static_cast<void>(FriendsManager::Instance->RemoveFromFriends(_player.Id));
}

void PlayerMenuBehaviour::ShowPlayerInfo() {
    HideContextMenu();
    PlayerInfo::Instance->Show(_player.Id, _player.NickName);
}
