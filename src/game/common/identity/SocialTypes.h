#pragma once
#include "engine/Engine.h"
#include "game/common/identity/SocialPlatform.h"

namespace Novaru::Social {

NAMED_ENUM(SocialInitializationState, int, Success, Error)
NAMED_ENUM(SocialCurrency, int, Mailik, Ok, Vote, Dollar)

}  // namespace Novaru::Social

/// How the interface names and pictures a network.
struct SocialNetworkInfo {
    Novaru::Social::SocialPlatform Platform{};
    std::string Name, PictureName;
};

/// The price of an item on a web platform.
struct SocialPrice {
    float Value = 0;
    Novaru::Social::SocialCurrency Currency{};

    /// The value with the currency's word, such as "$10".
    std::string PriceString() const;
};

/// An item that is sold on a web platform.
struct SocialGoods {
    std::string id, name;
    SocialPrice price;
};
