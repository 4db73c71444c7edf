#pragma once
#include "realtime/types/ByteReader.h"

/// How a client logs in at the room server, and what one message on its socket is.
namespace realtime {

namespace endpoint {
inline constexpr const char *HEALTH = "/healthcheck", *LOGIN = "/session", *SOCKET = "/socket";
}

/// The fields of the login's form, the member of its answer, and the header in which the token opens a socket.
namespace login {
inline constexpr const char *SERVER_KEY = "serverKey", *DEVICE = "device", *APP_VERSION = "app_version",
                            *APP_ID = "app_id", *TOKEN = "token", *TOKEN_HEADER = "X-Socket-Token";
inline bool IsDeviceId(std::string_view text) { return text.size() >= 10 && text.size() <= 128; }
}  // namespace login

namespace procedure {
inline constexpr const char *MASTER = "photon_master", *SERVER_TIME = "get_server_time";
/// The member of the answer to SERVER_TIME.
inline constexpr const char* MILLISECONDS = "server_time_ms";
/// The client may fall silent for a while from now on; and it is back.
inline constexpr const char *PAUSE = "pause", *RESUME = "resume";
}  // namespace procedure

namespace notification {
inline constexpr std::uint32_t MASTER_EVENT = 1;
inline constexpr const char* EVENT_MEMBER = "photon_event_b64";
}  // namespace notification

inline constexpr std::uint32_t OpCodePhotonOperation = 101, OpCodePhotonEvent = 102, OpCodePhotonResponse = 103,
                               OpCodePhotonOperationBatch = 104, OpCodePhotonMessageBatch = 105;

inline constexpr std::size_t MAX_MESSAGE_SIZE = 262'144;
/// What the items of a batch may take together, which leaves room for the envelope and the batch's head.
inline constexpr std::size_t MAX_BATCH_SIZE = MAX_MESSAGE_SIZE - 32;
/// How many of the first items fit into one batch; at least one.
template <class Item> std::size_t CountForOneBatch(std::span<Item> items, auto sizeOf) {
    std::size_t count = 0;
    for (std::size_t size = 0; count < items.size() && (size += sizeOf(items[count])) <= MAX_BATCH_SIZE;) ++count;
    return std::max<std::size_t>(count, 1);
}

NAMED_ENUM(EnvelopeKind, std::uint8_t, Call = 1, JoinMatch, LeaveMatch, MatchData, Answer, Failure, Notification,
           StreamState);

/// One message on the socket. It only points at its name and payload.
struct Envelope {
    /// Throws UnreadableBytes.
    static Envelope Read(ByteView message);
    Bytes ToBytes(Bytes spare = {}) const;

    EnvelopeKind kind;
    /// The request's number in a request and its answer; else the op code or the notification's code.
    std::uint32_t number = 0;
    std::string_view name;  ///< the procedure of a call; 255 bytes at most
    ByteView payload;
};

inline ByteView AsBytes(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}
inline std::string_view AsText(ByteView bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

/// Procedures, notifications and the lobby's stream carry serialized messages as Base64.
std::string ToBase64(ByteView bytes);
/// Throws UnreadableBytes.
Bytes FromBase64(std::string_view text);

}  // namespace realtime
