#pragma once
#include "engine/Engine.h"

namespace Novaru::Social {

/// The social network that a player comes from.
NAMED_ENUM(SocialPlatform, std::int32_t, Undefined, Facebook, Vkontakte, Odnoklassniki, Mail, Apple);

}  // namespace Novaru::Social
