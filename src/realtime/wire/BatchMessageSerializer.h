#pragma once
#include "realtime/types/ByteReader.h"

/// The layout of a client's batch: the number of items, then each item's length and bytes.
namespace Nakama::Realtime::Emulation::Game::BatchMessageSerializer {

/// The most bytes that a number takes.
inline constexpr std::size_t MAX_NUMBER_SIZE = 5;

realtime::Bytes Serialize(std::span<const realtime::Bytes> items, realtime::Bytes spare = {});
/// The items point into the batch; the last one is shorter if the batch ends early. Throws UnreadableBytes.
std::vector<realtime::ByteView> Deserialize(realtime::ByteView batch);

/// Zigzag-encoded, then in groups of seven bits, the lowest first.
void WriteCompressedInt(realtime::ByteWriter& writer, std::int32_t value);
std::int32_t ReadCompressedInt(realtime::ByteReader& reader);

}  // namespace Nakama::Realtime::Emulation::Game::BatchMessageSerializer
