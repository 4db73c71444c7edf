#pragma once
#include <bit>
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/Engine.h"

namespace realtime {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

/// Writes values as bytes. ByteReader has the same calls, so one function can describe a layout for both.
class ByteWriter {
public:
    ByteWriter() = default;
    /// Writes into the memory of bytes that are no longer needed.
    explicit ByteWriter(Bytes spare) : _bytes(std::move(spare)) { _bytes.clear(); }

    /// Each value as a Stored, most significant byte first.
    template <class Stored> void Big(const auto&... values) { (Put(Stored(values), std::endian::big), ...); }
    /// Each value as a Stored, least significant byte first.
    template <class Stored> void Little(const auto&... values) { (Put(Stored(values), std::endian::little), ...); }
    /// The number of its bytes as an int32 in that order, then the bytes.
    void Text(std::string_view text, std::endian order) {
        Put(std::int32_t(text.size()), order);
        _bytes.insert(_bytes.end(), text.begin(), text.end());
    }
    void Append(ByteView bytes) { _bytes.insert(_bytes.end(), bytes.begin(), bytes.end()); }

    Bytes Take() { return std::move(_bytes); }

private:
    template <class Stored> void Put(Stored value, std::endian order) {
        auto bytes = std::bit_cast<std::array<std::uint8_t, sizeof value>>(value);
        if (order != std::endian::native) std::ranges::reverse(bytes);
        Append(bytes);
    }

    Bytes _bytes;
};

}  // namespace realtime
