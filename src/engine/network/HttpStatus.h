#pragma once

/// The statuses that the code distinguishes. They stay plain numbers, since an answer may carry any other.
namespace engine::HttpStatus {

inline constexpr int OK = 200;
inline constexpr int NOT_MODIFIED = 304;
inline constexpr int BAD_REQUEST = 400;
inline constexpr int FORBIDDEN = 403;
inline constexpr int NOT_FOUND = 404;
inline constexpr int METHOD_NOT_ALLOWED = 405;
inline constexpr int PAYLOAD_TOO_LARGE = 413;
/// The local server's answer to who is over his share, such as one of an address that has begun too many accounts.
inline constexpr int TOO_MANY_REQUESTS = 429;
inline constexpr int INTERNAL_SERVER_ERROR = 500;
inline constexpr int BAD_GATEWAY = 502;
inline constexpr int SERVICE_UNAVAILABLE = 503;
/// The local server's disk is full.
inline constexpr int INSUFFICIENT_STORAGE = 507;

}  // namespace engine::HttpStatus
