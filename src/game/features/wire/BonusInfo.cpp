/*
 * Writes and reads a bonus in a fixed order with mixed byte orders: the integers are big-endian,
 * the time little-endian.
 */
#include "game/features/wire/BonusInfo.h"

#include "realtime/types/ByteReader.h"

realtime::Bytes BonusInfo::Serialize(const BonusInfo& info) {
    realtime::ByteWriter writer;
    writer.Big<std::int32_t>(info.amount);
    writer.Little<double>(info.appearanceTime);
    writer.Big<std::int32_t>(info.ownerId);
    // The point is written only if there is one, giving 20 bytes instead of 16.
    if (info.pointIndex > 0) writer.Big<std::int32_t>(info.pointIndex);
    return writer.Take();
}

BonusInfo BonusInfo::Deserialize(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    BonusInfo info;
    reader.Big<std::int32_t>(info.amount);
    reader.Little<double>(info.appearanceTime);
    reader.Big<std::int32_t>(info.ownerId);
    // No bytes left means that no point was sent, and pointIndex keeps its default of 0.
    if (reader.Remaining() > 0) reader.Big<std::int32_t>(info.pointIndex);
    return info;
}
