#pragma once

namespace backend {

/// The header in which the server itself writes where a request comes from, as engine::NetworkOf gives it, and the
/// field in which a path's handler finds it. What a client has put there is overwritten.
inline constexpr const char *SENDER_HEADER = "X-Sender", *SENDER_FIELD = "sender";

}  // namespace backend
