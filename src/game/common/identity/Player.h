#pragma once
#include "game/common/identity/Clan.h"
#include "game/common/identity/SocialPlatform.h"

namespace NV::Models {

/// Who a player is on a social network. Names and picture are known only of the one who is logged in.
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
