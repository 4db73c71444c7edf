/*
 * Converts the record to and from 12 big-endian bytes, using one layout function for both
 * directions.
 */
#include "game/features/wire/PlayerDisconnectInfo.h"

#include "realtime/types/ByteReader.h"

namespace Disconnect {
namespace {

// With a writer it stores the fields, with a reader it fills them. Changing the order here changes
// both sides together.
void Layout(auto& info, auto& wire) {
    wire.template Big<std::int32_t>(info.InnerId);
    wire.template Big<float>(info.ReconnectTill);
    wire.template Big<std::int32_t>(info.TeamId);
}

}  // namespace

realtime::Bytes PlayerDisconnectInfo::Serialize(const PlayerDisconnectInfo& info) {
    realtime::ByteWriter writer;
    Layout(info, writer);
    return writer.Take();
}

PlayerDisconnectInfo PlayerDisconnectInfo::Deserialize(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    PlayerDisconnectInfo info;
    Layout(info, reader);
    return info;
}

}  // namespace Disconnect
