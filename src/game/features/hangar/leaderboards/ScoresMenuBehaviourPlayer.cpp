/*
 * Adapts the player menu to leaderboard rows by hiding the message entry where it doesn't apply
 * and opening the friend's chat when it is chosen.
 */
#include "game/features/hangar/leaderboards/ScoresMenuBehaviourPlayer.h"

#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/playermenus/PlayerContextMenu.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(ScoresMenuBehaviourPlayer, OnSendMessageToFriend);

void ScoresMenuBehaviourPlayer::SetUpSpecialButtons() {
    // Without a current blacklist the player counts as not blacklisted.
    const bool isBlacklisted = IChatBlacklist::Current && IChatBlacklist::Current->IsBlacklisted(_player.Id);
    if (IsPending() || isBlacklisted) View().HideMenuItem("SendMessage");
}

void ScoresMenuBehaviourPlayer::OnSendMessageToFriend() {
    HideContextMenu();
    GUIPager::SetActivePage("Chat", {.ShowBlackAlphaLayer = true});
    ChatController::Instance->OpenChatWithFriend(_player);
}
