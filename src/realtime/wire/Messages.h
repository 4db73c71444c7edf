#pragma once
#include "realtime/types/Value.h"
#include "realtime/wire/Codes.h"

namespace realtime {

/// A table whose keys are the codes of `parameter`.
using Parameters = Table;

struct OperationRequest {
    std::uint8_t code = 0;
    Parameters parameters;
};

struct OperationResponse {
    std::uint8_t code = 0;
    std::int16_t returnCode = result::OK;
    std::string debugMessage;
    Parameters parameters;
};

struct EventData {
    /// The content that the sender gave the event; null without one.
    const Value& CustomData() const;

    std::uint8_t code = 0;
    int sender = 0;  ///< the actor number as the server knows it; 0 for the server itself
    Parameters parameters;
};

/// A plain value is no message; a reader logs and skips it.
using Message = std::variant<OperationRequest, OperationResponse, EventData, Value>;
/// A serialized message that all its receivers share.
using SharedBytes = std::shared_ptr<const Bytes>;

/// Each gives one tagged value. Throws std::invalid_argument for an object whose type is not registered.
Bytes SerializeMessage(const OperationRequest& request, Bytes spare = {});
Bytes SerializeMessage(const OperationResponse& response);
Bytes SerializeMessage(const EventData& event);
SharedBytes Share(const auto& message) { return std::make_shared<const Bytes>(SerializeMessage(message)); }
/// Joins serialized messages into one serialized array.
Bytes SerializeMessageArray(std::span<const SharedBytes> messages);

/// Objects of registered types stay unread. Throws UnreadableBytes.
Message DeserializeMessage(ByteView bytes);
/// None if the bytes hold something other than an array. Throws UnreadableBytes.
std::optional<std::vector<Message>> DeserializeMessageArray(ByteView bytes);

/// One line for the log, with the codes and keys but none of the values, which may be secret.
std::string ToString(const OperationRequest& request);
std::string ToString(const OperationResponse& response);
std::string ToString(const EventData& event);

}  // namespace realtime
