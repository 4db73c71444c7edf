/*
 * Turns a battle event into bytes and back: a four-byte little-endian id, then the payload's own
 * bytes.
 */
#include "game/features/events/PhotonEventAdapter.h"

realtime::Bytes PhotonEventAdapter::SerializeAdapter(const PhotonEventAdapter& adapter) {
    if (!adapter.eventInfo) throw std::invalid_argument("an event needs a payload to travel");
    realtime::ByteWriter writer;
    writer.Little<std::int32_t>(adapter.eventId);
    writer.Append(adapter.eventInfo->Serialize());
    return writer.Take();
}

PhotonEventAdapter PhotonEventAdapter::DeserializeAdapter(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    // An id without a name is kept: its hundreds digit still selects the payload type.
    auto id = EventId(reader.Get<std::int32_t>(std::endian::little));
    // The wire holds no payload length, so the payload gets whatever follows the id, and nothing
    // may be appended after it.
    auto payload = EventInfo::CommonDeserialize(id, reader.Take(reader.Remaining()));
    if (!payload) throw realtime::UnreadableBytes("unknown event id");
    return {id, std::move(payload)};
}
