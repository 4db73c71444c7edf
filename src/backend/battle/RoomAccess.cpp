#include "backend/battle/RoomAccess.h"

#include "backend/Calendar.h"
#include "backend/battle/PotGrants.h"
#include "backend/community/PlatoonRules.h"
#include "backend/storage/Accounts.h"
#include "engine/text/Strings.h"
#include "game/state/project/GameMode.h"

namespace backend {

static std::int64_t IdOf(const std::string& userId) { return engine::ParseSigned(userId).value_or(0); }

RoomAccess::RoomAccess(const Database& database, RoomStays& stays, const Calendar& calendar)
    : _database(database), _stays(stays), _calendar(calendar) {}

void RoomAccess::Configure(const engine::Json& options) {
    const engine::Json& bots = options["BotSettings"];
    _botsInTeamBattle = bots["isBotsEnabled"].BoolOr(false) ? int(bots["minBotCount"].IntegerOr(0)) : 0;
}

bool RoomAccess::IsSessionOf(const std::string& userId, const std::string& sessionToken) {
    const auto owner = Accounts::OwnerOf(_database, sessionToken);
    return owner && std::to_string(*owner) == userId;
}

realtime::RoomRules RoomAccess::Rules() {
    using UserId = const std::string&;
    using RoomId = const std::string&;
    return {
        .mayEnter = [this](UserId user, const std::string& room) { return MayEnterRoom(_platoons, IdOf(user), room); },
        .commonRooms = SQUAD_ROOM_PREFIX,
        .companionsOf = [this](UserId user) { return SquadMatesOf(_platoons, IdOf(user)); },
        .placesForBots = std::bind_front(&RoomAccess::PlacesForBots, this),
        .ownIdKey = SQUAD_CAPTAIN_KEY,
        .mayMark = [this](UserId user) { return IsCaptainOfOthers(_platoons, IdOf(user)); },
        .fixedKeys = {"mp", "lv", "gm"},   // the map, the level and the mode, by which players choose a room
        .memberWrites = {{{"stake", 0}}},  // who has won the gold rush's pot empties it
        .pingKeys = {"ping", "averagePing"},
        .onEntered = [this](UserId user, RoomId room) { _stays.Enter(IdOf(user), room, _calendar.UnixTime()); },
        .onLeft = [this](UserId user, RoomId room) { _stays.Leave(IdOf(user), room, _calendar.UnixTime()); },
        .onMasterEvent = std::bind_front(&RoomAccess::NotePotGrant, this)};
}

/// In a team battle the master turns away those for whom one of the last bots would have to go.
int RoomAccess::PlacesForBots(const realtime::Table& roomProperties) const {
    using Novaru::Core::Enums::GameMode;
    return realtime::ValueOr(roomProperties, "gm", 0) == int(GameMode::Team) ? _botsInTeamBattle.load() : 0;
}

void RoomAccess::NotePotGrant(const std::string& roomId, const std::string& masterId,
                              const std::vector<std::string>& receivers, const realtime::Value& event) {
    if (const auto grant = ReadPotGrant(masterId, receivers, event))
        _stays.NotePot(IdOf(grant->userId), roomId, grant->gold);
}

}  // namespace backend
