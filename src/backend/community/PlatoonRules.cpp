#include "backend/community/PlatoonRules.h"

#include <fmt/format.h>

#include <algorithm>

namespace backend {

using namespace engine;

namespace {

/// A captain is in no room while he chooses a map, for which he has a minute.
constexpr std::int64_t LONGEST_ABSENCE = 120;

/// No squad window listens during the start and in a battle, so the answers of those times carry nothing.
bool CarriesPlatoons(std::string_view path) {
    return path.starts_with("/platoons/") || path.starts_with("/chat/") || path == "/statistics/setScore";
}

Json NickNameOf(World& world, std::int64_t playerId) { return world.accounts.CardOf(playerId).value().nickName; }

Json PlatoonRecord(World& world, const Platoon& platoon) {
    const auto describe = [&](std::int64_t id) {
        return Json::Object({{"id", id}, {"nickName", NickNameOf(world, id)}});
    };
    Json players = Json::Array();
    for (const std::int64_t playerId : platoon.players) players.Add(describe(playerId));
    return Json::Object(
        {{"id", platoon.id}, {"player", describe(platoon.owner)}, {"data", Json::Object({{"players", players}})}});
}

Json NewInvitations(World& world, std::int64_t playerId) {
    Json list = Json::Array();
    for (const auto& invitation : world.platoons.TakeUntoldInvitations(playerId, OldestLiveInvitation(world)))
        list.Add(Json::Object({{"isInviteAccepted", false},
                               {"platoonId", invitation.platoonId},
                               {"playerId", invitation.owner},
                               {"playerNickname", NickNameOf(world, invitation.owner)},
                               {"createTime", invitation.createTime}}));
    return list;
}

}  // namespace

int LevelOf(World& world, const Account& player) { return Call(world, player).purse.Level(); }

int LevelForMaps(Call& call) {
    const auto platoon = call.world.platoons.Of(call.Player().playerId);
    const int captainLevel = platoon ? LevelOf(call.world, call.world.accounts.FindById(platoon->owner).value()) : 0;
    return std::max(call.purse.Level(), captainLevel);
}

std::int64_t OldestLiveInvitation(World& world) {
    return world.calendar.UnixTime() - world.options["Platoons"]["waitingTime"].IntegerOr(0);
}

void TellPlatoonNews(Call& call, std::string_view path) {
    World& world = call.world;
    const std::int64_t playerId = call.Player().playerId;
    if (!CarriesPlatoons(path) || !world.platoons.TakeNews(playerId)) return;

    Json platoons = Json::Array();
    if (const auto platoon = world.platoons.Of(playerId)) platoons.Add(PlatoonRecord(world, *platoon));
    const Json invitations = Json::Object({{"platoonsInfo", NewInvitations(world, playerId)}});
    Json& changes = call.answer.Edit("profileChanges");
    changes.Set("Platoons", platoons);
    changes.Set("PlayerPlatoonData", invitations);
}

void EndIdlePlatoons(World& world) {
    const std::int64_t now = world.calendar.UnixTime();
    for (const std::int64_t player : world.platoons.AllPlayers())
        if (const auto time = world.roomStays.LastTimeOf(player, now)) world.platoons.NoteInRoom(player, *time);
    world.platoons.RemoveMissing(now - LONGEST_ABSENCE);
    const std::int64_t lifetime = world.options["Platoons"]["lifetime"].IntegerOr(0);
    if (lifetime > 0) world.platoons.EndIdle(now - lifetime);
}

bool MayEnterRoom(Platoons& platoons, std::int64_t playerId, const std::string& roomName) {
    if (!roomName.starts_with(SQUAD_ROOM_PREFIX)) return true;
    const auto platoon = platoons.Of(playerId);
    return platoon && roomName == fmt::format("{}{}", SQUAD_ROOM_PREFIX, platoon->id);
}

std::vector<std::string> SquadMatesOf(Platoons& platoons, std::int64_t playerId) {
    std::vector<std::string> mates;
    const auto platoon = platoons.Of(playerId);
    if (!platoon) return mates;
    for (const std::int64_t player : platoon->players)
        if (player != playerId) mates.push_back(std::to_string(player));
    if (platoon->owner != playerId) mates.push_back(std::to_string(platoon->owner));
    return mates;
}

bool IsCaptainOfOthers(Platoons& platoons, std::int64_t playerId) {
    const auto platoon = platoons.Of(playerId);
    return platoon && platoon->owner == playerId && !platoon->players.empty();
}

}  // namespace backend
