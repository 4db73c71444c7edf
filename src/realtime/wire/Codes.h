#pragma once
#include <cstdint>

/// The numbers that clients and the room server agree on. `docs/realtime.md` says what each message carries.
namespace realtime {

namespace operation {
inline constexpr std::uint8_t PING = 201, GET_GAME_LIST = 217, GET_REGIONS = 220, FIND_FRIENDS = 222,
                              JOIN_RANDOM_ROOM = 225, JOIN_ROOM = 226, CREATE_ROOM = 227, LEAVE_LOBBY = 228,
                              JOIN_LOBBY = 229, AUTHENTICATE = 230, SET_PROPERTIES = 252, RAISE_EVENT = 253,
                              LEAVE = 254;
}

namespace parameter {
inline constexpr std::uint8_t CLUSTER = 196, REGION = 210, TOKEN = 221, ADDRESS = 230, DATA = 245, ROOM_NAME = 255;
inline constexpr std::uint8_t ACTOR = 1, EVENT_CODE = 2, RECEIVERS = 3, TARGET_ACTORS = 4, IS_BUFFERED = 5,
                              IS_AUTHORIZED = 6, PROPERTIES = 7, PLAYER_PROPERTIES = 8, PLAYERS = 9, JOIN_MODE = 10,
                              SESSION_TOKEN = 11, EXPECTED_USERS = 12, LISTED_PROPERTIES = 13, EMPTY_ROOM_TTL = 14,
                              PUBLISH_USER_ID = 15, IS_CREATOR = 16, MASTER = 17, ROOMS = 18, USER_IDS = 19;
/// The key, in the table DATA of a master's answer, of the match to join.
inline constexpr const char* MATCH_ID = "MatchID";
}  // namespace parameter

/// The reserved properties of rooms and players. Those of the game have texts as keys.
namespace property {
inline constexpr std::uint8_t IS_OPEN = 1, IS_VISIBLE = 2, MAX_PLAYERS = 3, MASTER = 4, PLAYER_COUNT = 5,
                              IS_REMOVED = 6, NICKNAME = 7, USER_ID = 253;
}

namespace event {
/// The game's own events have the codes below this one.
inline constexpr std::uint8_t FIRST_RESERVED = 200;
/// Raised by clients and checked by the server.
inline constexpr std::uint8_t CREATE_OBJECT = 200, DESTROY_OBJECT = 201, HAND_OVER = 202, REMOTE_CALL = 203,
                              STREAMS = 204, CLOSE_CONNECTION = 205;
/// Raised by the server alone.
inline constexpr std::uint8_t PLAYER_ENTERED = 210, PLAYER_LEFT = 211, PROPERTIES_CHANGED = 212, MASTER_SWITCHED = 213,
                              ROOM_LIST = 214, ROOM_LIST_UPDATE = 215;
}  // namespace event

/// The return codes of responses.
namespace result {
inline constexpr std::int16_t OK = 0, CALL_FAILED = -3, ROOM_NOT_FOUND = 32758;
inline constexpr std::int16_t ROOM_FULL = 1, ROOM_CLOSED = 2, ROOM_EXISTS = 3, NO_MATCHING_ROOM = 4, UNKNOWN_USER = 5,
                              INVALID_REQUEST = 6, NOT_ALLOWED = 7, LIMIT_REACHED = 8;
}  // namespace result

enum class StatusCode {
    ExceptionOnConnect = 1023,
    Connect = 1024,
    Disconnect = 1025,
    Exception = 1026,
    EncryptionEstablished = 1048
};

/// Actor numbers stay below this one, where the ids of bots begin.
inline constexpr int ACTOR_LIMIT = 900;
/// Where an actor number says whose properties are meant, this one means the room's.
inline constexpr int THE_ROOM = 0;

enum class JoinMode : std::uint8_t { Join, JoinOrCreate, RejoinOnly };
enum class Receivers : std::uint8_t { Others, All, MasterClient };

/// A client recognizes its three servers by the words "nameserver", "masterserver" and "gameserver" in their addresses.
inline constexpr const char* GAME_SERVER_ADDRESS = "nakama.gameserver";

}  // namespace realtime
