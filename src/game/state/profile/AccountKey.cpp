#include "game/state/profile/AccountKey.h"

#include <fmt/format.h>

#include "game/state/profile/ProfileInfo.h"

std::string AccountKey(const ProfileInfo& profile) {
    return fmt::format("{} {}", profile.AppGuid(), profile.profileId);
}
