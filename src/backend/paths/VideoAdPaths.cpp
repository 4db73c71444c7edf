#include <fmt/format.h>

#include "backend/paths/Paths.h"
#include "backend/videoads/VideoViews.h"
#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

/// A random-looking number that stays the player's, in the form of an advertising identifier.
std::string AdvertisingIdOf(std::int64_t playerId) {
    std::string id = Sha256Hex(fmt::format("advertising id of player {}", playerId)).substr(0, 32);
    for (const std::size_t place : {8, 13, 18, 23}) id.insert(place, "-");
    return id;
}

/// Hands out a token for the video provider, which here is its double. The server keeps the answers to a
/// `call.Player()` for requests that are tried again; this one holds a secret.
void GiveVideoToken(Call& call) {
    const auto player = call.world.accounts.OwnerOf(call.Text("token"));
    if (!player) throw Refusal(Error::PLAYER_UNKNOWN_TOKEN, "Unknown player");
    const std::int64_t now = call.world.calendar.UnixTime();
    const Json token = Json::Object({{"accessToken", VideoViews(call.world.database, now).IssueToken()},
                                     {"expiresIn", VideoViews::TOKEN_SECONDS},
                                     {"createdAt", now},
                                     {"tokenType", "Bearer"}});
    call.answer.Set("adsParameters", Json::Object({{"idfa", AdvertisingIdOf(*player)}, {"token", token}}));
}

}  // namespace

void AddVideoAdPaths(Paths& paths) { paths["/ads/token/playerWon"] = GiveVideoToken; }

}  // namespace backend
