/*
 * Reads values off the front of a view, whose bytes must outlive the reader and the views it hands
 * out. All reading goes through Take, the one place that checks the length; Big and Little then
 * pass each number to Assign, which lets only named values into a named enum.
 */
#pragma once
#include <stdexcept>

#include "realtime/types/ByteWriter.h"

namespace realtime {

/// Bytes from another player are not what their layout says.
class UnreadableBytes : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Reads values from untrusted bytes. Throws UnreadableBytes if bytes are missing or a value is out of range.
class ByteReader {
public:
    explicit ByteReader(ByteView bytes) : _rest(bytes) {}

    template <class Stored> void Big(auto&... values) { (Assign(values, Get<Stored>(std::endian::big)), ...); }
    template <class Stored> void Little(auto&... values) { (Assign(values, Get<Stored>(std::endian::little)), ...); }
    void Text(std::string& text, std::endian order) {
        // A negative length written as an int32 reads here as a huge number, which Take refuses:
        // -1 becomes 4294967295.
        ByteView bytes = Take(Get<std::uint32_t>(order));
        text.assign(bytes.begin(), bytes.end());
    }

    template <class Stored> Stored Get(std::endian order) {
        std::array<std::uint8_t, sizeof(Stored)> bytes;
        std::ranges::copy(Take(bytes.size()), bytes.begin());
        // On a little-endian machine, 01 02 in big order is turned into 02 01, which is 258.
        if (order != std::endian::native) std::ranges::reverse(bytes);
        return std::bit_cast<Stored>(bytes);
    }
    ByteView Take(std::size_t count) {
        // Checked first, since subspan past the end is undefined.
        if (count > _rest.size()) throw UnreadableBytes("the bytes end too early");
        return std::exchange(_rest, _rest.subspan(count)).first(count);
    }
    std::size_t Remaining() const { return _rest.size(); }

private:
    template <class T> static void Assign(T& value, auto stored) {
        if constexpr (engine::NamedEnum<T>) {
            auto named = engine::FromNumber<T>(stored);
            if (!named) throw UnreadableBytes(fmt::format("{} is no {}", +stored, engine::NameOfType<T>()));
            value = *named;
        } else {
            value = T(stored);
        }
    }

    ByteView _rest;
};

}  // namespace realtime
