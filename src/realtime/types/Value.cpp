#include "realtime/types/Value.h"

#include "realtime/types/TypeRegistry.h"

namespace realtime {
namespace {

constexpr int MAX_NESTING = 16;

void Write(ByteWriter& writer, const Value& value);
Value Read(ByteReader& reader);

template <class T> concept Number = std::is_arithmetic_v<T>;
/// A bool travels as a byte, since not every byte is a valid bool.
template <Number T> using StoredAs = std::conditional_t<std::same_as<T, bool>, std::uint8_t, T>;

void WriteContent(ByteWriter&, std::monostate) {}
template <Number T> void WriteContent(ByteWriter& writer, T number) { writer.Big<StoredAs<T>>(number); }
void WriteContent(ByteWriter& writer, const std::string& text) { writer.Text(text, std::endian::big); }
void WriteContent(ByteWriter& writer, glm::vec3 vector) { writer.Big<float>(vector.x, vector.y, vector.z); }

void WriteContent(ByteWriter& writer, const Array& array) {
    writer.Big<std::uint32_t>(array.size());
    for (const Value& element : array) Write(writer, element);
}

void WriteContent(ByteWriter& writer, const Custom& custom) {
    const auto* entry = TypeRegistry::Current().Find(custom.object.type());
    if (!entry) throw std::invalid_argument(engine::NameOf(custom.object.type()) + " is no registered realtime type");
    Bytes bytes = entry->serialize(custom.object);
    writer.Big<std::uint8_t>(entry->code);
    writer.Big<std::uint32_t>(bytes.size());
    writer.Append(bytes);
}

void Write(ByteWriter& writer, const Value& value) {
    writer.Big<std::uint8_t>(value.index());
    std::visit([&](const auto& content) { WriteContent(writer, content); }, value);
}

void ReadContent(ByteReader&, std::monostate) {}
template <Number T> void ReadContent(ByteReader& reader, T& number) { reader.Big<StoredAs<T>>(number); }
void ReadContent(ByteReader& reader, std::string& text) { reader.Text(text, std::endian::big); }
void ReadContent(ByteReader& reader, glm::vec3& vector) { reader.Big<float>(vector.x, vector.y, vector.z); }

void ReadContent(ByteReader& reader, Array& array) {
    for (auto left = reader.Get<std::uint32_t>(std::endian::big); left > 0; --left) array.push_back(Read(reader));
}

void ReadContent(ByteReader& reader, Custom& custom) {
    auto code = reader.Get<std::uint8_t>(std::endian::big);
    const auto* entry = TypeRegistry::Current().Find(code);
    if (!entry) throw UnreadableBytes(fmt::format("no type is registered under the code {}", code));
    custom.object = entry->deserialize(reader.Take(reader.Get<std::uint32_t>(std::endian::big)));
}

template <std::size_t Index = 0> Value EmptyValueWithTag(std::size_t tag) {
    if constexpr (Index == std::variant_size_v<Value::variant>) throw UnreadableBytes("unknown kind of value");
    else return tag == Index ? Value(std::in_place_index<Index>) : EmptyValueWithTag<Index + 1>(tag);
}

Value Read(ByteReader& reader) {
    // Counted per thread, since a registered type may hold values again and reads
    // them with a reader of its own.
    thread_local int nesting = 0;
    if (nesting == MAX_NESTING) throw UnreadableBytes("values are nested too deeply");
    ++nesting;
    engine::Finally leave([] { --nesting; });

    Value value = EmptyValueWithTag(reader.Get<std::uint8_t>(std::endian::big));
    std::visit([&](auto& content) { ReadContent(reader, content); }, value);
    return value;
}

}  // namespace

Bytes Serialize(const Value& value) {
    ByteWriter writer;
    Write(writer, value);
    return writer.Take();
}

Value Deserialize(ByteView bytes) {
    ByteReader reader(bytes);
    return Read(reader);
}

}  // namespace realtime
