#include "backend/community/Records.h"

#include <algorithm>
#include <limits>

namespace backend {

using namespace engine;

Json PlayerRecord(World& world, const Account& player) {
    const Json& profile = player.profile;
    Json record = Json::Object({{"id", player.playerId},
                                {"nickName", profile["NickName"]},
                                {"score", WireScore(profile["Experience"].IntegerOr(0))},
                                {"lastActiveTime", world.players.LastActiveTime(player.playerId)},
                                {"isVip", profile["VipExpiration"].IntegerOr(0) > world.calendar.UnixTime()}});
    const std::string countryCode = world.players.HomeOf(player.playerId).countryCode;
    if (!countryCode.empty() && !profile["HideMyFlag"].BoolOr(false)) record.Set("countryCode", countryCode);
    for (const auto& [network, userId] : world.socialLinks.Of(player.playerId)) record.Set(network, userId);
    if (const auto clan = world.clans.Of(player.playerId)) record.Set("clan", ClanRecord(world, *clan));
    return record;
}

Json PlayerRecord(World& world, std::int64_t playerId) {
    return PlayerRecord(world, world.accounts.FindById(playerId).value());
}

Json ClanRecord(World& world, const Clan& clan) {
    return Json::Object({{"id", clan.id},
                         {"name", clan.name},
                         {"image", clan.image},
                         {"score", WireScore(world.scores.ScoreOf(ALL_TIME, CLANS, clan.id))},
                         {"membersCount", clan.members.size()}});
}

Json ClanInfoOf(World& world, std::int64_t playerId) {
    const auto clan = world.clans.Of(playerId);
    if (!clan) return Json::Object();
    Json info = ClanRecord(world, *clan);
    info.Set("rank", clan->Commander() == playerId ? "commander" : "fighter");
    return info;
}

int WireScore(std::int64_t score) { return int(std::clamp<std::int64_t>(score, 0, std::numeric_limits<int>::max())); }

}  // namespace backend
