#include "game/features/hangar/squads/SquadMenuBehaviour.h"

#include "game/features/hangar/statistics/PlayerInfo.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"

COMPONENT(SquadContextMenu);
COMPONENT(SquadMenuBehaviour, OnKickButton, ShowPlayerInfo, OnAddToFriends, OnRemoveFromFriends);

void SquadMenuBehaviour::OnWake() {
    Instance = this;
    MenuBehaviour::OnWake();
}

void SquadMenuBehaviour::ShowContextMenu(const ui::TouchItem& uIItem, std::shared_ptr<PhotonPlayerModel> player) {
    ContextMenu().HideMenuItem("AddFriendButton");
    ContextMenu().HideMenuItem("RemoveFriendButton");
    ContextMenu().SetMenuItemShown("KickButton", SquadFacade::IsCaptain() && *player != *SquadFacade::MyPlayer());
    _selectedPlayer = std::move(player);
    MenuBehaviour::ShowContextMenu(uIItem);
}

void SquadMenuBehaviour::OnKickButton() {
    SquadFacade::KickPlayer(*_selectedPlayer);
    HideContextMenu();
}

void SquadMenuBehaviour::ShowPlayerInfo() {
    PlayerInfo::Instance->Show(_selectedPlayer->ID, _selectedPlayer->NickName());
    HideContextMenu();
}

void SquadMenuBehaviour::OnAddToFriends() {
    static_cast<void>(
        FriendsManager::Instance->AddToFriends({.Id = _selectedPlayer->ID, .NickName = _selectedPlayer->NickName()}));
    HideContextMenu();
}

void SquadMenuBehaviour::OnRemoveFromFriends() {
    static_cast<void>(FriendsManager::Instance->RemoveFromFriends(_selectedPlayer->ID));
    HideContextMenu();
}
