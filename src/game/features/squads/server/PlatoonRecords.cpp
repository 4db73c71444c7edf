/*
 * Turns the server's JSON about platoons into invitations and squad records. Ids, flags and times
 * are parsed from their text, and a failed parse gives an empty optional. An invitation needs all
 * its keys, whereas a squad record needs only its id.
 */
#include "game/features/squads/server/PlatoonRecords.h"

#include "engine/data/JsonText.h"
#include "engine/text/Strings.h"

using engine::Json;

namespace {

std::optional<int> IdIn(const Json& value) { return engine::ParseInteger<int>(TextOf(value)); }

// An entry without a nickname yields no id, even if it has one.
std::optional<int> PlayerIdOf(const Json& player) { return player.Has("nickName") ? IdIn(player["id"]) : std::nullopt; }

}  // namespace

std::optional<SquadInvite> SquadInvite::Read(const Json& entry, double createdAfter) {
    const std::optional<bool> isAccepted = engine::ParseBool(TextOf(entry["isInviteAccepted"]));
    const std::optional<int> platoonId = IdIn(entry["platoonId"]), playerId = IdIn(entry["playerId"]);
    const std::optional<double> createTime = engine::ParseNumber(TextOf(entry["createTime"]));
    const Json& nickName = entry["playerNickname"];
    // An empty optional also differs from false, so an unreadable flag is refused just like an
    // accepted invitation.
    if (isAccepted != false || !platoonId || !playerId || !nickName.IsString()) return std::nullopt;
    // An empty time compares as less than a number, so the negated test refuses it too, along with
    // a time equal to the limit.
    if (!(createTime > createdAfter)) return std::nullopt;
    return SquadInvite{std::make_shared<PhotonPlayerModel>(*playerId, nickName.AsString()), *platoonId};
}

std::optional<PlatoonRecord> PlatoonRecord::Read(const Json& platoon) {
    const std::optional<int> id = IdIn(platoon["id"]);
    if (!id) return std::nullopt;
    PlatoonRecord record{.id = *id, .ownerId = PlayerIdOf(platoon["player"]), .playerIds = {}};
    if (record.ownerId) record.playerIds.push_back(*record.ownerId);
    for (const Json& player : platoon["data"]["players"].Items())
        if (const std::optional<int> playerId = PlayerIdOf(player)) record.playerIds.push_back(*playerId);
    return record;
}
