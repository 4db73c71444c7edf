#include "game/state/profile/AccountKey.h"

#include <fmt/format.h>

#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/profile/ProfileInfo.h"

std::string AccountKey(const ProfileInfo& profile) {
    return fmt::format("{} {}", Novaru::Core::Network::SelectionStorage::NameForFiles(profile.AppGuid()),
                       profile.profileId);
}
