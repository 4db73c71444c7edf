/*
 * Packs several messages into one block of bytes and splits it again, with the count and each
 * length written as a compressed number.
 */
#include "realtime/wire/BatchMessageSerializer.h"

namespace Nakama::Realtime::Emulation::Game::BatchMessageSerializer {

using namespace realtime;

namespace {
constexpr std::uint32_t CONTINUES = 0x80, GROUP_BITS = 7;

// Puts the sign into the lowest bit, so that small negatives stay short: 0, -1, 1, -2 become 0, 1,
// 2, 3.
std::uint32_t EncodeZigZag32(std::int32_t value) { return (std::uint32_t(value) << 1) ^ std::uint32_t(value >> 31); }
std::int32_t DecodeZigZag32(std::uint32_t value) { return std::int32_t((value >> 1) ^ (0 - (value & 1))); }

std::size_t ReadSize(ByteReader& reader) {
    const std::int32_t size = ReadCompressedInt(reader);
    if (size < 0) throw UnreadableBytes("a count or length is negative");
    return std::size_t(size);
}
}  // namespace

Bytes Serialize(std::span<const Bytes> items, Bytes spare) {
    ByteWriter writer(std::move(spare));
    WriteCompressedInt(writer, std::int32_t(items.size()));
    for (const Bytes& item : items) {
        WriteCompressedInt(writer, std::int32_t(item.size()));
        writer.Append(item);
    }
    return writer.Take();
}

std::vector<ByteView> Deserialize(ByteView batch) {
    ByteReader reader(batch);
    std::vector<ByteView> items;
    // The count is not used to reserve memory: one that is too high fails as soon as the bytes run
    // out.
    for (std::size_t count = ReadSize(reader); count > 0; --count) {
        const std::size_t length = ReadSize(reader);
        items.push_back(reader.Take(std::min(length, reader.Remaining())));
    }
    return items;
}

void WriteCompressedInt(ByteWriter& writer, std::int32_t value) {
    std::uint32_t rest = EncodeZigZag32(value);
    // 150 is 300 after zigzag: its low seven bits with the mark give the byte AC, and the
    // remaining 2 ends the number.
    for (; rest >= CONTINUES; rest >>= GROUP_BITS) writer.Big<std::uint8_t>(rest | CONTINUES);
    writer.Big<std::uint8_t>(rest);
}

std::int32_t ReadCompressedInt(ByteReader& reader) {
    std::uint32_t value = 0;
    for (std::size_t group = 0; group < MAX_NUMBER_SIZE; ++group) {
        const std::uint32_t byte = reader.Get<std::uint8_t>(std::endian::big);
        // The fifth group is shifted by 28, so only its lowest four bits fit and the rest are
        // lost.
        value |= (byte & ~CONTINUES) << (group * GROUP_BITS);
        if (!(byte & CONTINUES)) return DecodeZigZag32(value);
    }
    throw UnreadableBytes("VarInt is too long.");
}

}  // namespace Nakama::Realtime::Emulation::Game::BatchMessageSerializer
