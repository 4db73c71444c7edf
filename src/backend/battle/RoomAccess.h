#pragma once
#include <atomic>

#include "backend/battle/RoomStays.h"
#include "backend/storage/Platoons.h"
#include "engine/data/Json.h"
#include "realtime/rooms/RoomRules.h"

namespace backend {

class Calendar;

/// What the room server asks and tells of the players. One thread serves all battles, so none of this waits for a
/// request, however long that holds the world: sessions and squads are read over an own connection to the database, and
/// the stays are noted in memory.
class RoomAccess {
public:
    RoomAccess(const Database& database, RoomStays& stays, const Calendar& calendar);

    /// Thread-safe.
    void Configure(const engine::Json& options);
    bool IsSessionOf(const std::string& userId, const std::string& sessionToken);
    realtime::RoomRules Rules();

private:
    int PlacesForBots(const realtime::Table& roomProperties) const;
    void NotePotGrant(const std::string& roomId, const std::string& masterId, const std::vector<std::string>& receivers,
                      const realtime::Value& event);

    Database _database;
    Platoons _platoons{_database};
    RoomStays& _stays;
    const Calendar& _calendar;
    std::atomic<int> _botsInTeamBattle = 0;
};

}  // namespace backend
