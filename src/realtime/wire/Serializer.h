#pragma once
#include "realtime/types/Value.h"

/// Values as they lie inside a message: a tag, then the content, most significant byte first.
namespace realtime {

inline constexpr auto WIRE_ORDER = std::endian::big;
inline constexpr std::uint8_t ARRAY_TAG = 9;

/// Limits the values that this thread reads while it exists: small ones take far more time and memory than bytes.
/// Reading more throws UnreadableBytes.
class ValueLimit {
public:
    explicit ValueLimit(std::size_t most);
    ValueLimit(const ValueLimit&) = delete;
    ~ValueLimit();
    std::size_t Used() const;

private:
    std::size_t _most, _leftBefore;
};

void WriteValue(ByteWriter& writer, const Value& value);
/// The entries without a tag before them.
void WriteTable(ByteWriter& writer, const Table& table);
/// These leave objects of registered types unread.
Value ReadValue(ByteReader& reader);
Table ReadTable(ByteReader& reader);

}  // namespace realtime
