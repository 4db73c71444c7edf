#pragma once
#include "game/features/hangar/playermenus/MenuBehaviour.h"
#include "game/ui/menus/ContextMenu.h"

class PhotonPlayerModel;

/// The view of the menu on a squad's member.
class SquadContextMenu : public Rozar::ContextMenu {};

/// The menu on a squad's member: his profile, and for the captain the kick. Its friendship items stay hidden.
class SquadMenuBehaviour : public MenuBehaviour {
public:
    static inline engine::Ref<SquadMenuBehaviour> Instance;

    void ShowContextMenu(const ui::TouchItem& uIItem, std::shared_ptr<PhotonPlayerModel> player);

protected:
    void OnWake() override;

private:
    void OnKickButton();
    void ShowPlayerInfo();
    void OnAddToFriends();
    void OnRemoveFromFriends();

    std::shared_ptr<PhotonPlayerModel> _selectedPlayer;
};
