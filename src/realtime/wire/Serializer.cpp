/*
 * Writes and reads values as a tag and a content, where the tag is the index of the value's kind
 * in Value's variant. WriteValue and ReadValue pick the WriteContent or ReadContent overload for
 * the kind, and arrays and tables call back into them for what they hold. Objects of registered
 * types are read as a code and raw bytes at first; ReadCustomTypes turns these into objects in a
 * second pass, which Deserialize adds. Two counters kept for each thread bound the work: the depth
 * of nesting and the number of values left.
 */
#include "realtime/wire/Serializer.h"

#include "realtime/types/TypeRegistry.h"

namespace realtime {
namespace {

constexpr std::uint8_t CUSTOM_TAG = 10;
template <std::size_t Tag> using KindWithTag = std::variant_alternative_t<Tag, Value::variant>;
// Moving a kind within the variant changes its tag, and with it the format that both sides must
// share. Only these two tags are checked here.
static_assert(std::same_as<KindWithTag<ARRAY_TAG>, Array> && std::same_as<KindWithTag<CUSTOM_TAG>, Custom>);

/// One level of a value that is being read. Levels are counted per thread, since a registered type may hold values
/// again and reads them with a reader of its own.
class Nesting {
public:
    Nesting() {
        // Thrown before the count goes up: no destructor runs for an object whose constructor
        // throws, so the depth stays balanced. A 17th level fails.
        if (_depth == MAX_DEPTH) throw UnreadableBytes("values are nested too deeply");
        ++_depth;
    }
    Nesting(const Nesting&) = delete;
    ~Nesting() { --_depth; }

private:
    static constexpr int MAX_DEPTH = 16;
    static inline thread_local int _depth = 0;
};

// Without a ValueLimit on this thread, the count starts so high that it sets no practical bound.
thread_local std::size_t valuesLeft = std::numeric_limits<std::size_t>::max();

template <class T> concept Number = std::is_arithmetic_v<T>;
/// A bool travels as a byte, since not every byte is a valid bool.
template <Number T> using StoredAs = std::conditional_t<std::same_as<T, bool>, std::uint8_t, T>;

void WriteContent(ByteWriter&, std::monostate) {}
template <Number T> void WriteContent(ByteWriter& writer, T number) { writer.Big<StoredAs<T>>(number); }
void WriteContent(ByteWriter& writer, const std::string& text) { writer.Text(text, WIRE_ORDER); }
void WriteContent(ByteWriter& writer, glm::vec2 vector) { writer.Big<float>(vector.x, vector.y); }
void WriteContent(ByteWriter& writer, glm::vec3 vector) { writer.Big<float>(vector.x, vector.y, vector.z); }
// The real part w goes last here, although the constructor of glm::quat takes it first.
void WriteContent(ByteWriter& writer, glm::quat turn) { writer.Big<float>(turn.x, turn.y, turn.z, turn.w); }
void WriteContent(ByteWriter& writer, const Table& table) { WriteTable(writer, table); }

void WriteContent(ByteWriter& writer, const Bytes& bytes) {
    writer.Big<std::uint32_t>(bytes.size());
    writer.Append(bytes);
}

void WriteContent(ByteWriter& writer, const Array& array) {
    writer.Big<std::uint32_t>(array.size());
    for (const Value& element : array) WriteValue(writer, element);
}

void WriteContent(ByteWriter& writer, const UnreadCustom& custom) {
    writer.Big<std::uint8_t>(custom.code);
    WriteContent(writer, custom.bytes);
}

// An object is written in the same form as an UnreadCustom, so a value that was read but never
// turned into an object can be written again as it is.
void WriteContent(ByteWriter& writer, const Custom& custom) {
    const auto* entry = TypeRegistry::Current().Find(custom.object.type());
    if (!entry) throw std::invalid_argument(engine::NameOf(custom.object.type()) + " is no registered realtime type");
    WriteContent(writer, UnreadCustom{entry->code, entry->serialize(custom.object)});
}

void ReadContent(ByteReader&, std::monostate) {}
template <Number T> void ReadContent(ByteReader& reader, T& number) { reader.Big<StoredAs<T>>(number); }
void ReadContent(ByteReader& reader, std::string& text) { reader.Text(text, WIRE_ORDER); }
void ReadContent(ByteReader& reader, glm::vec2& vector) { reader.Big<float>(vector.x, vector.y); }
void ReadContent(ByteReader& reader, glm::vec3& vector) { reader.Big<float>(vector.x, vector.y, vector.z); }
void ReadContent(ByteReader& reader, glm::quat& turn) { reader.Big<float>(turn.x, turn.y, turn.z, turn.w); }
void ReadContent(ByteReader& reader, Table& table) { table = ReadTable(reader); }

void ReadContent(ByteReader& reader, Bytes& bytes) {
    const ByteView content = reader.Take(reader.Get<std::uint32_t>(WIRE_ORDER));
    bytes.assign(content.begin(), content.end());
}

void ReadContent(ByteReader& reader, Array& array) {
    constexpr std::uint32_t TRUSTED_COUNT = 32;
    const auto count = reader.Get<std::uint32_t>(WIRE_ORDER);
    // The count comes from the bytes and may be far too high, so memory is set aside for 32
    // elements at most. A longer array grows as its elements are really read.
    array.reserve(std::min(count, TRUSTED_COUNT));
    while (array.size() < count) array.push_back(ReadValue(reader));
}

void ReadContent(ByteReader& reader, UnreadCustom& custom) {
    reader.Big<std::uint8_t>(custom.code);
    ReadContent(reader, custom.bytes);
}

// Finds the kind for a tag known only at run time by trying the indices from 0 upwards, one
// instantiation for each. Tag 9 passes nine mismatches and then reads an Array. The search ends at
// UnreadCustom, which has no tag of its own, so a kind placed after it in the variant could not be
// read.
template <std::size_t Tag = 0> Value ReadWithTag(ByteReader& reader, std::size_t tag) {
    if constexpr (std::same_as<KindWithTag<Tag>, UnreadCustom>) {
        throw UnreadableBytes("unknown kind of value");
    } else {
        if (tag != Tag) return ReadWithTag<Tag + 1>(reader, tag);
        std::conditional_t<Tag == CUSTOM_TAG, UnreadCustom, KindWithTag<Tag>> content{};
        ReadContent(reader, content);
        return Value(std::move(content));
    }
}

Key ReadKey(ByteReader& reader) {
    Value key = ReadValue(reader);
    if (const auto* code = std::get_if<std::uint8_t>(&key)) return *code;
    if (auto* text = std::get_if<std::string>(&key)) return std::move(*text);
    throw UnreadableBytes("a key is neither a byte nor a text");
}

}  // namespace

// Limits may be nested: a new one replaces the count, and its end puts the earlier count back, so
// they must end in reverse order. Used is right only for the innermost limit. A table value with
// two plain entries uses 5: itself, two keys and two values.
ValueLimit::ValueLimit(std::size_t most) : _most(most), _leftBefore(std::exchange(valuesLeft, most)) {}
ValueLimit::~ValueLimit() { valuesLeft = _leftBefore; }
std::size_t ValueLimit::Used() const { return _most - valuesLeft; }

void WriteValue(ByteWriter& writer, const Value& value) {
    writer.Big<std::uint8_t>(std::holds_alternative<UnreadCustom>(value) ? CUSTOM_TAG : value.index());
    std::visit([&](const auto& content) { WriteContent(writer, content); }, value);
}

void WriteTable(ByteWriter& writer, const Table& table) {
    writer.Big<std::uint32_t>(table.size());
    for (const auto& [key, value] : table) {
        // A key is written as a whole value with its own tag, which is how ReadKey tells a byte
        // from a text.
        std::visit([&](const auto& name) { WriteValue(writer, name); }, key);
        WriteValue(writer, value);
    }
}

Value ReadValue(ByteReader& reader) {
    // Has to live until the content is read, since arrays and tables come back here for their
    // elements.
    const Nesting nesting;
    if (valuesLeft == 0) throw UnreadableBytes("there are too many values");
    --valuesLeft;
    return ReadWithTag(reader, reader.Get<std::uint8_t>(WIRE_ORDER));
}

Table ReadTable(ByteReader& reader) {
    Table table;
    for (auto left = reader.Get<std::uint32_t>(WIRE_ORDER); left > 0; --left) {
        // Read in a statement of its own, because the order in which a call evaluates its
        // arguments is not fixed and the key lies before its value.
        Key key = ReadKey(reader);
        table.Set(std::move(key), ReadValue(reader));
    }
    return table;
}

Bytes Serialize(const Value& value) {
    ByteWriter writer;
    WriteValue(writer, value);
    return writer.Take();
}

Value Deserialize(ByteView bytes) {
    ByteReader reader(bytes);
    Value value = ReadValue(reader);
    ReadCustomTypes(value);
    return value;
}

// Works in place, so if it throws, elements before the failing one are already objects. Keys need
// no visit, as they are bytes or texts.
void ReadCustomTypes(Value& value) {
    // Still counts while deserialize runs below, so values that a registered type reads for itself
    // on this thread add to the same depth.
    const Nesting nesting;
    if (auto* array = std::get_if<Array>(&value)) {
        for (Value& element : *array) ReadCustomTypes(element);
    } else if (auto* table = std::get_if<Table>(&value)) {
        for (auto& entry : *table) ReadCustomTypes(entry.second);
    } else if (const auto* unread = std::get_if<UnreadCustom>(&value)) {
        const auto* entry = TypeRegistry::Current().Find(unread->code);
        if (!entry) throw UnreadableBytes(fmt::format("no type is registered under the code {}", unread->code));
        value = Custom{entry->deserialize(unread->bytes)};
    }
}

}  // namespace realtime
