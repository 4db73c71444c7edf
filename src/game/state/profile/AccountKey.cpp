#include "game/state/profile/AccountKey.h"

#include <fmt/format.h>

#include "engine/crypto/Digest.h"
#include "game/state/profile/ProfileInfo.h"

std::string AccountKey(const ProfileInfo& profile) {
    return fmt::format("{} {}", profile.AppGuid(), profile.profileId);
}

std::string AccountPreference(const ProfileInfo& profile, std::string_view key) {
    return fmt::format("{} {}", key, engine::Sha256Hex(AccountKey(profile)));
}
