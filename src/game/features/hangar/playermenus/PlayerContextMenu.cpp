/*
 * Adjusts a player's menu to the friendship and to the open page. The state set by
 * ToggleAddToFriendsBtnState is kept, because the menu's behaviour reads it later to decide what a
 * click on the item does.
 */
#include "game/features/hangar/playermenus/PlayerContextMenu.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(PlayerContextMenu);
COMPONENT(ClanContextMenu);

namespace {
bool IsFriendsRoomOpen() {
    using enum NV::Models::ChatRoom;
    const auto room = ChatController::Instance ? ChatController::Instance->OpenRoom() : Unspecified;
    return room == Friends || room == Friend;
}
}  // namespace

void PlayerContextMenu::SetMenuItemShown(std::string_view name, bool isShown) {
    // The qualified call reaches the base's version; an unqualified one would call this override
    // without end.
    ContextMenu::SetMenuItemShown(name, isShown);
}

void PlayerContextMenu::ToggleAddToFriendsBtnState(AddToFriendsBtnStates state) {
    _addToFriendsBtnState = state;
    SetAddRemoveFriendsLabel(state);

    const std::string page = GUIPager::ActivePageName();
    // Here "SendMessage" keeps whatever visibility it had.
    if (page == "ScoresAnimation") return;
    const bool isChat = page == "Chat";
    SetMenuItemShown("SendMessage",
                     state == AddToFriendsBtnStates::addToFriends ? isChat : !(isChat && IsFriendsRoomOpen()));
}

void PlayerContextMenu::SetAddRemoveFriendsLabel(AddToFriendsBtnStates state) {
    const ContextMenuItem* item = Find("AddRemoveFriends");
    if (!item) return;
    const std::string key = state == AddToFriendsBtnStates::addToFriends ? "lblAddToFriends" : "lblRemoveFromFriends";
    // The object's name doubles as its key, and the next line finds the label under the new name,
    // so the renaming must come first.
    item->textMesh->Owner().SetName(key);
    item->Owner().Below<LabelLocalizationAgent>(key).SetKey(key);
}
