#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/crypto/Digest.h"
#include "engine/text/Strings.h"

namespace platform {

/// The stand-in store's proof of a purchase, which the local server reads: "PRODUCT:UNIX-TIME:128 RANDOM BITS".
/// Anybody can forge one.
struct StandInToken {
    static constexpr std::size_t RANDOM_BYTES = 16;

    static std::string Make(const std::string& productId, std::int64_t paidAt) {
        return productId + ':' + std::to_string(paidAt) + ':' + engine::RandomSecretHex(RANDOM_BYTES);
    }

    /// None if the text is no such token.
    static std::optional<StandInToken> Parse(std::string_view text) {
        const std::size_t last = text.rfind(':'), first = text.substr(0, last).rfind(':');
        if (last == text.npos || first == text.npos) return {};
        const std::string_view random = text.substr(last + 1);
        const auto time = engine::ParseSigned(text.substr(first + 1, last - first - 1));
        if (!time || random.size() != 2 * RANDOM_BYTES || random.find_first_not_of("0123456789abcdef") != text.npos)
            return {};
        return StandInToken{std::string(text.substr(0, first)), *time};
    }

    std::string productId;  ///< the store's alias
    std::int64_t paidAt = 0;
};

}  // namespace platform
