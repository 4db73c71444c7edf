#pragma once

#include "game/features/matchmaking/RoomCountryInfo.h"
#include "game/features/wire/PlayerDisconnectInfo.h"
#include "realtime/types/Value.h"

/// The keys of a battle room's properties, and readers for those that hold records.
namespace RoomProperties {

inline constexpr const char* LEVEL = "lv";
inline constexpr const char* MAP = "mp";
inline constexpr const char* GAME_MODE = "gm";
inline constexpr const char* RESERVED_PLACES = "rp";
inline constexpr const char* TEAMS = "cntr";
inline constexpr const char* BOT_COUNT = "bcn";
inline constexpr const char* NEXT_BONUS_REFRESH = "nbr";
inline constexpr const char* BONUS_COUNT = "bc";
inline constexpr const char* STAKE = "stake";
inline constexpr const char* GOLD_LEADER = "goldLeader";
inline constexpr const char* AWARD_PERMISSION = "awardPermission";
inline constexpr const char* TEAM_SCORES = "ts";  // see battle/core/TeamScores.h
inline constexpr const char* LEAVING_MASTER = "lm";
inline constexpr const char* SQUAD_CAPTAIN = "spid";
inline constexpr const char* TIME_CREATED = "ct";
inline constexpr const char* BUSY_LIST = "bs";

/// The elements of that type in the array under the key; anything else is skipped.
template <class Record> std::vector<Record> Records(const realtime::Table& properties, const char* key) {
    std::vector<Record> records;
    if (const auto* array = realtime::Find<realtime::Array>(properties, key))
        for (const realtime::Value& value : *array)
            if (const auto* record = value.As<Record>()) records.push_back(*record);
    return records;
}

template <class Record> realtime::Array ToArray(const std::vector<Record>& records) {
    realtime::Array array;
    for (const Record& record : records) array.emplace_back(realtime::Custom{record});
    return array;
}

inline std::vector<Matchmaking::RoomCountryInfo> Teams(const realtime::Table& properties) {
    return Records<Matchmaking::RoomCountryInfo>(properties, TEAMS);
}

/// The players who lost their connection and may come back.
inline std::vector<Disconnect::PlayerDisconnectInfo> BusyList(const realtime::Table& properties) {
    return Records<Disconnect::PlayerDisconnectInfo>(properties, BUSY_LIST);
}

/// A number of places. Any member of a room may have written it, so it is kept within what a room can hold.
inline int Count(const realtime::Table& properties, const char* key) {
    return std::clamp(realtime::ValueOr(properties, key, 0), 0, 255);
}

}  // namespace RoomProperties
