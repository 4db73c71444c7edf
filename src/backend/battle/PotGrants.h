#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace realtime {
struct Value;
}

namespace backend {

/// A pot of the gold rush that a room's master has granted.
struct PotGrant {
    std::string userId;
    std::int64_t gold = 0;
};

/// Reads it from an event of the master; none for any other event. What he takes himself he does not announce, so each
/// pick-up that he touches may be a pot of any size.
std::optional<PotGrant> ReadPotGrant(const std::string& masterId, const std::vector<std::string>& receivers,
                                     const realtime::Value& content);

}  // namespace backend
