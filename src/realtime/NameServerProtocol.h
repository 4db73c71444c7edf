#pragma once

/// What a client and the name server say to each other: one JSON object in a datagram.
/// An answer repeats its question's number.
///
///     {"number":1,"appId":"game","appVersion":"1.0"}  ->  {"number":1,"regions":["eu"]}  or
///     {"number":1,"refused":"why"}
///     {"number":2,"ping":"eu"}                        ->  {"number":2}
namespace realtime::protocol {

inline constexpr const char* NUMBER = "number";
inline constexpr const char* APP_ID = "appId";
inline constexpr const char* APP_VERSION = "appVersion";
inline constexpr const char* REGIONS = "regions";
inline constexpr const char* REFUSED = "refused";
inline constexpr const char* PING = "ping";

}  // namespace realtime::protocol
