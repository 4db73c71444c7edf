/*
 * Prepares squad members' nicknames for display: it cuts them by bytes, then by letters, and
 * strips the codes last, so that only the codes added by Colored remain.
 */
#include "game/features/squads/SquadNames.h"

#include "engine/interface/TextMesh.h"
#include "game/common/identity/CutName.h"
#include "game/common/math/HelpTools.h"
#include "game/features/squads/room/PhotonPlayerModel.h"

namespace {
constexpr std::size_t MOST_LETTERS = 14;
/// Limits names whose bytes are not valid letters.
constexpr std::size_t MOST_BYTES = 64;
}  // namespace

std::string SquadNames::Plain(const PhotonPlayerModel& player) {
    return ui::WithoutCodes(CutName(player.NickName().substr(0, MOST_BYTES), MOST_LETTERS));
}

std::string SquadNames::Colored(const PhotonPlayerModel& player, const ui::Color& color) {
    // The closing code keeps the colour from running into text that follows.
    return HelpTools::ToColorCodeString(color) + Plain(player) + "^cFFFF";
}
