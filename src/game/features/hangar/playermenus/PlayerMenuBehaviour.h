#pragma once
#include "game/common/identity/Player.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"

class PlayerContextMenu;

/// The base of the menus that open on a player: the items for the friendship and for the profile.
class PlayerMenuBehaviour : public MenuBehaviour {
public:
    /// Chooses the items for this player, and opens the menu at the clicked row.
    void ShowContextMenu(const ui::TouchItem& clicked, const NV::Models::Player& player);

protected:
    /// Shows or hides the items that the derived menu adds.
    virtual void SetUpSpecialButtons() = 0;
    PlayerContextMenu& View() const;
    bool IsOwnPlayer() const;
    /// Whether a friend request to the player is pending.
    bool IsPending() const;

    NV::Models::Player _player;  // of the row that was clicked last

private:
    void OnAddRemoveFriends();
    void OnAddToFriends();
    void OnRemoveFromFriends();
    void ShowPlayerInfo();
};
