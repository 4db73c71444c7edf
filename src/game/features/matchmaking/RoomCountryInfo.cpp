/*
 * Converts a team to and from a fixed-size record and decides who may join it. Both directions
 * must keep the same field order and byte order.
 */
#include "game/features/matchmaking/RoomCountryInfo.h"

#include "game/features/matchmaking/MatchMaker.h"
#include "realtime/types/ByteReader.h"

namespace Matchmaking {

// Four bytes hold the player count, which leaves six for the encoded name.
constexpr std::size_t RECORD_SIZE = 10;

realtime::Bytes RoomCountryInfo::Serialize(const RoomCountryInfo& info) {
    realtime::ByteWriter writer;
    writer.Big<std::int32_t>(info.players);
    writer.Text(info.countryName, std::endian::little);
    realtime::Bytes bytes = writer.Take();
    if (bytes.size() > RECORD_SIZE) throw std::length_error("'" + info.countryName + "' is no country code");
    // A shorter name is padded, so that each record has the same length.
    bytes.resize(RECORD_SIZE);
    return bytes;
}

RoomCountryInfo RoomCountryInfo::Deserialize(realtime::ByteView bytes) {
    // Cutting the view to one record first keeps both reads inside it.
    realtime::ByteReader reader(realtime::ByteReader(bytes).Take(RECORD_SIZE));
    RoomCountryInfo info;
    reader.Big<std::int32_t>(info.players);
    reader.Text(info.countryName, std::endian::little);
    return info;
}

// The player's country is first mapped to the one used for teams, so the raw code may differ from
// countryName.
bool RoomCountryInfo::DoesForCountry(const std::string& countryCode) const {
    return IsShared() || MatchMaker::Instance->GetCorrectCountryForTeam(countryCode) == countryName;
}

std::string RoomCountryInfo::ToString() const {
    return fmt::format("RoomCountryInfo (country='{0}', players={1})", countryName, players);
}

}  // namespace Matchmaking
