#pragma once
#include "game/common/identity/Clan.h"
#include "game/common/identity/SocialPlatform.h"

namespace NV::Models {

/// A player's identity on a social network. Names and picture are known only for the logged-in player.
struct Social {
    Novaru::Social::SocialPlatform Platform{};
    std::string Uid;
    std::string FirstName = {}, LastName = {}, AvatarURL = {};

    /// The identity on the first network for which the object has an id.
    static std::optional<Social> Create(const JsonPrefs& prefs);
    std::string ToString() const;
};

/// A player as the social screens show one. The time of their last activity is kept by the activity tracker.
struct Player {
    static constexpr std::string_view LAST_ACTIVITY_TIMESTAMP_KEY = "lastActiveTime", NICKNAME_KEY = "nickName",
                                      SCORE_KEY = "score", PLAYERID_KEY = "id", VIP_KEY = "isVip", CLAN_KEY = "clan";

    int Id = 0;
    std::string NickName = {};
    int Score = 0;
    bool IsVip = false;
    std::optional<Models::Social> Social = {};
    std::optional<Models::Clan> Clan = {};

    /// Reads a player from a server answer, and stores their last activity in the activity tracker.
    static Player Create(const JsonPrefs& prefs);

    /// Unix seconds; 0 if unknown.
    std::int64_t LastActivityTimestamp() const;
    /// Only a time later than the known one counts.
    void SetLastActivityTimestamp(std::int64_t timestamp) const;
    bool IsOnline() const;
    std::string ToString() const;
};

}  // namespace NV::Models
