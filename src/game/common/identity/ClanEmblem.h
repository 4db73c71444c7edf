#pragma once
#include <algorithm>
#include <array>
#include <string_view>

/// The emblems that a clan can choose, by the names of their icons.
inline constexpr std::array<std::string_view, 8> CLAN_EMBLEMS = {"clan_1", "clan_2", "clan_3", "clan_4",
                                                                 "clan_5", "clan_6", "clan_7", "clan_8"};

/// The icon for a clan's "image". An unknown name gives the first emblem.
inline std::string_view ClanEmblem(std::string_view image) {
    const auto found = std::ranges::find(CLAN_EMBLEMS, image);
    return found == CLAN_EMBLEMS.end() ? CLAN_EMBLEMS.front() : *found;
}
