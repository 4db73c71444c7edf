#pragma once
#include <cstddef>
#include <string_view>

namespace backend {

inline constexpr std::size_t SHORTEST_NAME = 2, LONGEST_NAME = 14;

/// Whether a player or a clan may be called so.
bool IsGoodName(std::string_view name);

}  // namespace backend
