/*
 * Fills the part of a chat line that concerns a player, and handles its menu and squad invite.
 * Init stores the player, and the later clicks and refreshes all work on that copy.
 */
#include "game/features/hangar/chat/lines/ChatItem.h"

#include "game/common/localization/Localizer.h"
#include "game/features/hangar/chat/pages/ChatPage.h"
#include "game/features/hangar/playermenus/ChatMenuBehaviour.h"
#include "game/features/hangar/playermenus/SquadInvites.h"
#include "game/features/social/Avatar.h"
#include "game/features/squads/SquadFacade.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/LevelCurve.h"
#include "game/ui/sizing/ForeignNames.h"

COMPONENT(ChatItem, _nameLabel, _lblUserLevel, _avatar, _requestInSquad, _maxNickMeshXBound, ShowMenu, InviteToSquad);

static constexpr int HIGHEST_LEVEL = 50;
static constexpr float AVATAR_DELAY = 2;

void ChatItem::Init(const NV::Models::Player& player) {
    _player = player;
    if (!player.NickName.empty()) ForeignNames::Show(*_nameLabel, player.NickName, _maxNickMeshXBound);
    _avatar->Init(player);
    _avatar->DownloadAvatar(AVATAR_DELAY);
    // The level shown stays within 1 and 50: a computed 0 appears as 1, and 63 as 50.
    _lblUserLevel->SetText(std::to_string(std::clamp(LevelCurve::LevelForExperience(player.Score), 1, HIGHEST_LEVEL)));
    RefreshRequestInSquadButton();
}

ChatPage& ChatItem::ParentChatPage() const { return *engine::Ref<ChatPage>(Owner().GetAbove<ChatPage>()); }

void ChatItem::ShowMenu(ui::TouchItem::Sender clicked) {
    ChatMenuBehaviour::Instance->ShowContextMenu(*clicked, _player);
}

void ChatItem::RefreshRequestInSquadButton() {
    // A player with id 0 never gets the button.
    if (_requestInSquad) _requestInSquad->SetActive(_player.Id != 0 && CanInviteToSquad(_player, *_gameData));
}

void ChatItem::InviteToSquad() {
    // Checked again at the click, because the button shows the state of its last refresh. The
    // page's buttons are refreshed even if no invite was sent.
    if (CanInviteToSquad(_player, *_gameData)) SquadFacade::SendInviteTo({_player.Id, _player.NickName});
    ParentChatPage().RefreshSquadInviteButtons();
}
