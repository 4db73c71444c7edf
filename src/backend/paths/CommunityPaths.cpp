/*
 * Answers requests about friends, player cards and clan applications. Friendships are held as
 * directed rows: a request is a Pending row from the asker to the asked, and accepting it leaves
 * an Accepted row in both directions. The actions on friendships run through ChangeFriendship,
 * which checks the named player first and sends the whole list anew afterwards. The clan handlers
 * only read an id and hand over to the clan's rules.
 */
#include <algorithm>

#include "backend/community/ClanRules.h"
#include "backend/community/Records.h"
#include "backend/identity/SocialRules.h"
#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

// The first limit is checked for both sides when a friendship is made, the second only for the
// caller's own requests that are still Pending.
constexpr std::int64_t MAX_FRIENDS = 100, MAX_OPEN_REQUESTS = 20;

/// The figures of "battleStats", with their names among the lifetime totals that a client saves.
constexpr std::pair<const char*, const char*> SHOWN_TOTALS[] = {
    {"battlesCount", "BattlesCount"}, {"maxKillsInARow", "MaxKillsInARow"},   {"totalShoots", "TotalShoots"},
    {"totalHits", "TotalHits"},       {"overralAccuracy", "OverralAccuracy"}, {"totalFrags", "TotalFrags"},
    {"totalMileage", "TotalMileage"}, {"totalDeaths", "TotalDeaths"}};

std::int64_t NamedPlayer(Call& call) {
    const std::int64_t playerId = call.Number("playerId");
    // SendPlayerInfo takes the value of the account with this id without a check of its own, so an
    // unknown id has to be refused here.
    if (!call.world.accounts.CardOf(playerId)) RefuseAsInvalid("No such player");
    return playerId;
}

/// A client knows a social friend by the first id in his row, so the row keeps only that of the caller's network.
void AddSocialFriends(Call& call, Json::List& rows) {
    for (const std::int64_t playerId : FindSocialFriends(call)) {
        // The player may have a row from the friendships already. It is dropped first, so that he
        // appears once, and as Accepted even if that row was Pending.
        std::erase_if(rows, [&](const Json& row) { return row["id"] == playerId; });
        rows.push_back(PlayerRecord(call.world, playerId));
        rows.back().Set("status", int(Friendship::Accepted));
        for (const SocialId& id : call.world.socialLinks.Of(playerId))
            if (id.network != call.Text("social")) rows.back().Remove(id.network);
    }
}

/// The player, their friends here and on their network, and those whom they have asked, by score.
void SendFriends(Call& call) {
    auto entries = call.world.friendships.Of(call.Player().playerId);
    // Nobody can have a friendship with himself, so the caller's own row is added by hand to place
    // him in the ranking.
    entries.push_back({call.Player().playerId, Friendship::Accepted});

    Json::List rows;
    for (const auto& [playerId, status] : entries) {
        rows.push_back(PlayerRecord(call.world, playerId));
        rows.back().Set("status", int(status));
    }
    AddSocialFriends(call, rows);
    // The negated score puts high scores first, and the id settles ties: 50 for id 7, 80 for id 9
    // and 50 for id 3 come out as 9, 3, 7.
    std::ranges::sort(rows, {},
                      [](const Json& row) { return std::pair(-row["score"].AsInteger(), row["id"].AsInteger()); });
    call.answer.Set("stats", Json::Array(rows));
}

void MakeFriends(Friendships& friendships, std::int64_t own, std::int64_t other) {
    // Both players are checked before either row is written, so a full list on one side does not
    // leave half a friendship. With 99 friends one more fits, with 100 none.
    for (const std::int64_t playerId : {own, other})
        if (friendships.Count(playerId, Friendship::Accepted) >= MAX_FRIENDS) RefuseAsInvalid("Too many friends");
    friendships.Set(own, other, Friendship::Accepted);
    friendships.Set(other, own, Friendship::Accepted);
}

/// Asking a player is also the only way to take them off the own blacklist.
void Add(World& world, std::int64_t own, std::int64_t other) {
    world.chats.RemoveFromBlacklist(own, other);
    Friendships& friendships = world.friendships;
    const auto asked = friendships.Find(own, other);
    // A repeated request ends here without an error. A Declined row does not stop it, so a player
    // who was turned down may ask again.
    if (asked == Friendship::Accepted || asked == Friendship::Pending) return;
    // Any row from the other side counts as consent, even one that the caller has declined before,
    // so the two become friends at once.
    if (friendships.Find(other, own)) return MakeFriends(friendships, own, other);
    if (friendships.Count(own, Friendship::Accepted) >= MAX_FRIENDS) RefuseAsInvalid("Too many friends");
    if (friendships.Count(own, Friendship::Pending) >= MAX_OPEN_REQUESTS) RefuseAsInvalid("Too many open requests");
    friendships.Set(own, other, Friendship::Pending);
}

void Accept(World& world, std::int64_t own, std::int64_t other) {
    const auto request = world.friendships.Find(other, own);
    // A repeated acceptance succeeds and changes nothing.
    if (request == Friendship::Accepted) return;
    if (request != Friendship::Pending) RefuseAsInvalid("No such request");
    MakeFriends(world.friendships, own, other);
}

void Decline(World& world, std::int64_t own, std::int64_t other) {
    if (world.friendships.Find(other, own) != Friendship::Pending) RefuseAsInvalid("No such request");
    // The row is kept as Declined rather than erased. It no longer counts among the asker's open
    // requests, and Add still finds it if the caller asks in turn.
    world.friendships.Set(other, own, Friendship::Declined);
}

void Remove(World& world, std::int64_t own, std::int64_t other) {
    world.friendships.End(own, other);
    world.chats.RemoveRoom(Chats::RoomOfPair(own, other));
}

/// Runs an action between the caller and the named player, and answers with the caller's list of friends.
template <auto Action> void ChangeFriendship(Call& call) {
    const std::int64_t own = call.Player().playerId, other = NamedPlayer(call);
    if (other == own) RefuseAsInvalid("Nobody is their own friend");
    Action(call.world, own, other);
    SendFriends(call);
}

/// The totals are a text of the client's own making, so only numbers are passed on. Null if there are none.
Json BattleStatsOf(const Json& profile) {
    // A text that does not parse becomes a null value, in which no total is a number. Then stats
    // stays null too, and SendPlayerInfo leaves battleStats out.
    const Json totals = Json::TryParse(profile["OverallBattleStatisticsJson"].StringOr("")).value_or(Json());
    Json stats;
    for (const auto& [shown, saved] : SHOWN_TOTALS)
        if (totals[saved].IsNumber()) stats.Set(shown, totals[saved]);
    return stats;
}

void SendPlayerInfo(Call& call) {
    const std::int64_t own = call.Player().playerId;
    const Account named = call.world.accounts.FindById(NamedPlayer(call)).value();
    Json units = Json::Array();
    for (const auto& [id, unit] : named.profile["Rozar"].Members()) units.Add(unit["tankId"]);

    Json info = PlayerRecord(call.world, named.playerId);
    info.Set("experience", info["score"]);
    info.Set("tanks", units);
    info.Set("isFriend", call.world.friendships.Find(own, named.playerId) == Friendship::Accepted);
    if (const Json stats = BattleStatsOf(named.profile); !stats.IsNull()) info.Set("battleStats", stats);
    call.answer.Set("player", info);
}

void AddClanRequest(Call& call) { ApplyToClan(call, call.Number("clanId")); }
void ApproveClanRequest(Call& call) { ApproveApplication(call, call.Number("requestId")); }
void RejectClanRequest(Call& call) { RejectApplication(call, call.Number("requestId")); }

}  // namespace

void AddCommunityPaths(Paths& paths) {
    paths["/statistics/friends"] = SendFriends;
    // The action is a template argument, so each path gets a function that takes nothing but the
    // call.
    paths["/player/addFriend"] = ChangeFriendship<Add>;
    paths["/player/acceptFriend"] = ChangeFriendship<Accept>;
    paths["/player/declineFriend"] = ChangeFriendship<Decline>;
    paths["/player/removeFriend"] = ChangeFriendship<Remove>;
    paths["/player/info"] = SendPlayerInfo;
    paths["/player/addClanRequest"] = AddClanRequest;
    paths["/player/approveClanRequest"] = ApproveClanRequest;
    paths["/player/rejectClanRequest"] = RejectClanRequest;
}

}  // namespace backend
