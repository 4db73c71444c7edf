#pragma once
#include <algorithm>
#include <array>
#include <string_view>

/// The sprite for a clan's "image". An unknown name gives the first emblem.
inline std::string_view ClanEmblem(std::string_view image) {
    static constexpr std::array<std::string_view, 8> EMBLEMS = {"clan_1", "clan_2", "clan_3", "clan_4",
                                                                "clan_5", "clan_6", "clan_7", "clan_8"};
    const auto found = std::ranges::find(EMBLEMS, image);
    return found == EMBLEMS.end() ? EMBLEMS.front() : *found;
}
