/*
 * Decides whether a squad invitation can be sent, for both showing the menu item and acting on it.
 */
#include "game/features/hangar/playermenus/SquadInvites.h"

#include "game/common/identity/Player.h"
#include "game/features/squads/SquadFacade.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/LevelCurve.h"

bool CanInviteToSquad(const NV::Models::Player& player, const GameData& gameData) {
    if (!SquadFacade::IsCaptain() || SquadFacade::ContainsPlayer(player.Id)) return false;  // the captain is a member
    const SquadParameters& rules = gameData.SquadSettings;
    // The limit is strict: with maxPlayers at 3, a squad of two can invite and a squad of three
    // cannot. The level is derived from the player's score.
    return SquadFacade::IsInSquadRoom() && !SquadFacade::IsInvitePending(player.Id) &&
           std::ssize(SquadFacade::PlayerIds()) < rules.maxPlayers &&
           LevelCurve::LevelForExperience(player.Score) >= rules.playerLevel;
}
