#include "backend/community/Records.h"

#include <algorithm>
#include <limits>

namespace backend {

using namespace engine;

Json PlayerRecord(World& world, std::int64_t playerId) {
    const PlayerCard card = world.accounts.CardOf(playerId).value();
    Json record = Json::Object({{"id", playerId},
                                {"nickName", card.nickName},
                                {"score", WireScore(card.experience)},
                                {"lastActiveTime", world.players.LastActiveTime(playerId)},
                                {"isVip", card.vipExpiration > world.calendar.UnixTime()}});
    for (const auto& [network, userId] : world.socialLinks.Of(playerId)) record.Set(network, userId);
    if (const auto clan = world.clans.Of(playerId)) record.Set("clan", ClanRecord(world, *clan));
    return record;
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
