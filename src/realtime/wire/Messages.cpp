/*
 * Turns requests, responses and events into bytes and back. A message starts with its tag and
 * code, goes on with the fields of its kind and ends with its parameter table, so ReadMessage has
 * to take the fields in the order in which the SerializeMessage overloads write them. The readers
 * for one message and for an array both go through ReadMessage, which leaves bytes with another
 * tag to ReadValue.
 */
#include "realtime/wire/Messages.h"

#include "realtime/wire/Serializer.h"

namespace realtime {
namespace {

// These share a byte with the tags of plain values, which are indices into Value's variant, so no
// kind of value may get one of these indices.
constexpr std::uint8_t REQUEST_TAG = 64, RESPONSE_TAG = 65, EVENT_TAG = 66;

Message ReadMessage(ByteReader& reader) {
    // Read from a copy of the reader, since ReadValue must find the tag still unread if it belongs
    // to a plain value.
    const auto tag = ByteReader(reader).Get<std::uint8_t>(WIRE_ORDER);
    if (tag != REQUEST_TAG && tag != RESPONSE_TAG && tag != EVENT_TAG) return ReadValue(reader);

    reader.Take(sizeof tag);
    const auto code = reader.Get<std::uint8_t>(WIRE_ORDER);
    if (tag == REQUEST_TAG) return OperationRequest{code, ReadTable(reader)};
    // Braces evaluate their parts from left to right, so the sender is read before the table.
    if (tag == EVENT_TAG) return EventData{code, reader.Get<std::int32_t>(WIRE_ORDER), ReadTable(reader)};

    OperationResponse response{code, reader.Get<std::int16_t>(WIRE_ORDER)};
    reader.Text(response.debugMessage, WIRE_ORDER);
    response.parameters = ReadTable(reader);
    return response;
}

std::string KeysOf(const Parameters& parameters) {
    std::vector<int> codes;
    for (const auto& entry : parameters)
        if (const auto* code = std::get_if<std::uint8_t>(&entry.first)) codes.push_back(*code);
    return fmt::format("parameters {}", codes);
}

}  // namespace

const Value& EventData::CustomData() const {
    // Static, so that the reference outlives the call. A reference to real content lasts only as
    // long as its entry in this event's table.
    static const Value NOTHING;
    const Value* content = parameters.Find(parameter::DATA);
    return content ? *content : NOTHING;
}

Bytes SerializeMessage(const OperationRequest& request, Bytes spare) {
    ByteWriter writer(std::move(spare));
    writer.Big<std::uint8_t>(REQUEST_TAG, request.code);
    WriteTable(writer, request.parameters);
    return writer.Take();
}

Bytes SerializeMessage(const OperationResponse& response) {
    ByteWriter writer;
    writer.Big<std::uint8_t>(RESPONSE_TAG, response.code);
    writer.Big<std::int16_t>(response.returnCode);
    writer.Text(response.debugMessage, WIRE_ORDER);
    WriteTable(writer, response.parameters);
    return writer.Take();
}

Bytes SerializeMessage(const EventData& event) {
    ByteWriter writer;
    writer.Big<std::uint8_t>(EVENT_TAG, event.code);
    writer.Big<std::int32_t>(event.sender);
    WriteTable(writer, event.parameters);
    return writer.Take();
}

Bytes SerializeMessageArray(std::span<const SharedBytes> messages) {
    // One byte for the tag and four for the count: messages of 10 and 20 bytes give 35. They are
    // joined unchanged, as each already starts with its tag. None of the pointers may be null.
    std::size_t size = sizeof ARRAY_TAG + sizeof(std::uint32_t);
    for (const SharedBytes& message : messages) size += message->size();
    Bytes bytes;
    bytes.reserve(size);
    ByteWriter writer(std::move(bytes));
    writer.Big<std::uint8_t>(ARRAY_TAG);
    writer.Big<std::uint32_t>(messages.size());
    for (const SharedBytes& message : messages) writer.Append(*message);
    return writer.Take();
}

Message DeserializeMessage(ByteView bytes) {
    ByteReader reader(bytes);
    return ReadMessage(reader);
}

std::optional<std::vector<Message>> DeserializeMessageArray(ByteView bytes) {
    ByteReader reader(bytes);
    if (reader.Get<std::uint8_t>(WIRE_ORDER) != ARRAY_TAG) return std::nullopt;
    std::vector<Message> messages;
    for (auto left = reader.Get<std::uint32_t>(WIRE_ORDER); left > 0; --left) messages.push_back(ReadMessage(reader));
    return messages;
}

std::string ToString(const OperationRequest& request) {
    return fmt::format("operation {} with {}", request.code, KeysOf(request.parameters));
}

std::string ToString(const OperationResponse& response) {
    return fmt::format("response {} (return code {}) with {}", response.code, response.returnCode,
                       KeysOf(response.parameters));
}

std::string ToString(const EventData& event) {
    return fmt::format("event {} with {}", event.code, KeysOf(event.parameters));
}

}  // namespace realtime
