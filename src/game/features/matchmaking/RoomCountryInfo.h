#pragma once
#include "realtime/types/ByteWriter.h"

namespace Matchmaking {

/// One team of a battle room: the country that it belongs to, and how many places its players hold.
struct RoomCountryInfo {
    /// Serializes the team into exactly ten bytes; throws if the country's name does not fit.
    static realtime::Bytes Serialize(const RoomCountryInfo& info);
    static RoomCountryInfo Deserialize(realtime::ByteView bytes);
    bool operator==(const RoomCountryInfo&) const = default;

    /// Whether the team belongs to no country yet.
    bool IsShared() const { return countryName.empty(); }
    /// Whether a player of this country may play in the team.
    bool DoesForCountry(const std::string& countryCode) const;
    std::string ToString() const;

    std::string countryName;
    int players = 0;
};

}  // namespace Matchmaking
