#pragma once
#include "backend/Call.h"

/// What the other paths and the room server need of platoons. Their own paths are in PlatoonPaths.cpp.
namespace backend {

/// With the platoon's id behind it, the name of the hidden room in which a squad keeps together.
inline constexpr const char* SQUAD_ROOM_PREFIX = "squad_";
/// The room property by which a squad's members find their captain's battle.
inline constexpr const char* SQUAD_CAPTAIN_KEY = "spid";

int LevelOf(World& world, const Account& player);
/// The caller's level, or his captain's if that is higher.
int LevelForMaps(Call& call);
/// The Unix time of the oldest invitation that has not lapsed.
std::int64_t OldestLiveInvitation(World& world);

/// Adds the caller's platoon and his new invitations to "profileChanges", if they have changed and the client's squad
/// window listens to the answers of this path.
void TellPlatoonNews(Call& call, std::string_view path);
/// Also takes out the players who vanished in a battle two minutes ago, while others of their platoon are there.
void EndIdlePlatoons(World& world);

/// The room "squad_N" is for the players of platoon N. Any other room is for everybody.
bool MayEnterRoom(Platoons& platoons, std::int64_t playerId, const std::string& roomName);
/// The user ids of the other players of his platoon.
std::vector<std::string> SquadMatesOf(Platoons& platoons, std::int64_t playerId);
bool IsCaptainOfOthers(Platoons& platoons, std::int64_t playerId);

}  // namespace backend
