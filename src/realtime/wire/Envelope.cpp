/*
 * Converts between an envelope and its bytes: kind, number, length of the name, name, then the
 * payload up to the end.
 */
#include "realtime/wire/Envelope.h"

#include "engine/crypto/Base64.h"

namespace realtime {

Envelope Envelope::Read(ByteView message) {
    ByteReader reader(message);
    Envelope envelope{};
    reader.Big<std::uint8_t>(envelope.kind);
    reader.Big<std::uint32_t>(envelope.number);
    // Name and payload are views into the message, which must outlive the envelope.
    envelope.name = AsText(reader.Take(reader.Get<std::uint8_t>(std::endian::big)));
    envelope.payload = reader.Take(reader.Remaining());
    return envelope;
}

Bytes Envelope::ToBytes(Bytes spare) const {
    // One byte for the kind, four for the number, one for the name's length.
    constexpr std::size_t HEADER_SIZE = 6;
    // ByteWriter clears the vector but keeps this capacity, so the writes below need no further
    // allocation.
    spare.reserve(HEADER_SIZE + name.size() + payload.size());
    ByteWriter writer(std::move(spare));
    writer.Big<std::uint8_t>(kind);
    writer.Big<std::uint32_t>(number);
    writer.Big<std::uint8_t>(name.size());
    writer.Append(AsBytes(name));
    writer.Append(payload);
    return writer.Take();
}

std::string ToBase64(ByteView bytes) { return engine::EncodeBase64(AsText(bytes)); }

Bytes FromBase64(std::string_view text) {
    const auto bytes = engine::DecodeBase64(text);
    if (!bytes) throw UnreadableBytes("the text is no Base64");
    return {bytes->begin(), bytes->end()};
}

}  // namespace realtime
