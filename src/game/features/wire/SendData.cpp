/*
 * Packs a squad command into bytes and reads it back. Both directions keep one layout: four bytes
 * of sender, one of command, then the serialized value up to the end.
 */
#include "game/features/wire/SendData.h"

namespace PhotonSquad {

namespace {
// As gives a pointer, so 0 and false count as present values too.
bool IsPlain(const realtime::Value& value) { return value.As<int>() || value.As<bool>(); }

// Lists go one level deep: a list inside a list is refused, while an empty one passes.
bool IsCommandData(const realtime::Value& value) {
    const auto* list = value.As<realtime::Array>();
    return list ? std::ranges::all_of(*list, IsPlain) : value.IsNull() || IsPlain(value);
}
}  // namespace

realtime::Bytes SendData::Serialize(const SendData& message) {
    realtime::ByteWriter writer;
    writer.Big<std::int32_t>(message.senderID);
    writer.Big<std::uint8_t>(message.command);
    writer.Append(realtime::Serialize(message.data));
    return writer.Take();
}

SendData SendData::Deserialize(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    SendData message;
    reader.Big<std::int32_t>(message.senderID);
    reader.Big<std::uint8_t>(message.command);
    // The value has no length field, so it takes all that remains and must stay last.
    message.data = realtime::Deserialize(reader.Take(reader.Remaining()));
    if (!IsCommandData(message.data)) throw realtime::UnreadableBytes("a squad command holds foreign data");
    return message;
}

}  // namespace PhotonSquad
