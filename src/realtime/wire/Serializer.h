#pragma once
#include "realtime/types/Value.h"

/// Values as they lie inside a message: a tag, then the content, most significant byte first.
namespace realtime {

inline constexpr auto WIRE_ORDER = std::endian::big;
inline constexpr std::uint8_t ARRAY_TAG = 9;

void WriteValue(ByteWriter& writer, const Value& value);
/// The entries without a tag before them.
void WriteTable(ByteWriter& writer, const Table& table);
/// These leave objects of registered types unread.
Value ReadValue(ByteReader& reader);
Table ReadTable(ByteReader& reader);

}  // namespace realtime
