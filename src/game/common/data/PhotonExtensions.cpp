/*
 * Converts between ints and bytes at a cursor that the caller owns. One helper checks the whole
 * range and moves the cursor before a byte is touched, so a call never stops halfway through its
 * data.
 */
#include "game/common/data/PhotonExtensions.h"

#include <fmt/format.h>

#include <stdexcept>

namespace PhotonExtensions {
namespace {

// 64 bits wide, so that a count multiplied by it cannot overflow an int before the range is
// checked.
constexpr std::int64_t INTEGER_SIZE = 4;

template <class Byte> std::span<Byte> Cut(std::int64_t length, std::span<Byte> bytes, int& offset) {
    if (offset < 0 || length < 0 || offset + length > std::ssize(bytes))
        throw std::out_of_range(fmt::format("{} bytes at {} do not lie within {} bytes", length, offset, bytes.size()));
    const auto part = bytes.subspan(offset, length);
    offset += int(length);
    return part;
}

}  // namespace

void Serialize(std::span<const int> values, std::span<std::uint8_t> target, int& offset) {
    auto byte = Cut(std::ssize(values) * INTEGER_SIZE, target, offset).begin();
    for (int value : values)
        for (int shift : {24, 16, 8, 0}) *byte++ = std::uint8_t(value >> shift);
}

std::vector<int> Deserialize(int count, std::span<const std::uint8_t> source, int& offset) {
    // A negative or too large count throws here, before the vector is allocated.
    const auto bytes = Cut(count * INTEGER_SIZE, source, offset);
    std::vector<int> values(count);
    for (std::size_t index = 0; index < bytes.size(); ++index) {
        int& value = values[index / INTEGER_SIZE];
        // Each value starts at 0 and takes four bytes: 0, 0, 1, 2 become 1 << 8 | 2 = 258.
        value = value << 8 | bytes[index];
    }
    return values;
}

std::span<const std::uint8_t> Take(std::int64_t length, std::span<const std::uint8_t> source, int& offset) {
    return Cut(length, source, offset);
}

}  // namespace PhotonExtensions
