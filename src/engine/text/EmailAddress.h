#pragma once
#include <string_view>

namespace engine {

/// Something, an "@", something, a dot, and something.
constexpr bool IsShapedLikeEmail(std::string_view text) {
    const std::size_t at = text.find('@', 1);
    return at != text.npos && text.find('.', at + 2) < text.size() - 1;
}

}  // namespace engine
