#pragma once
#include "game/common/identity/Clan.h"
#include "game/common/identity/SocialPlatform.h"

namespace NV::Models {

/// A player's identity on a social network. Names and picture are known only for the logged-in player.
struct Social {
    Novaru::Social::SocialPlatform Platform{};
    std::string Uid;
    std::string FirstName = {}, LastName = {}, AvatarURL = {};
};

/// A player as the social screens show one.
struct Player {
    int Id = 0;
    std::string NickName = {};
    int Score = 0;
    bool IsVip = false;
    std::optional<Models::Social> Social = {};
    std::optional<Models::Clan> Clan = {};
};

}  // namespace NV::Models
