#include "backend/rooms/SocketTokens.h"

#include <algorithm>

#include "engine/crypto/Digest.h"

namespace backend {

std::string SocketTokens::Issue(const std::string& sender) {
    constexpr std::size_t TOKEN_BYTES = 24;
    std::string token = engine::RandomSecretHex(TOKEN_BYTES);
    const std::lock_guard lock(_mutex);
    std::deque<std::string>& own = _issued[sender];
    _unused.insert(own.emplace_back(engine::Sha256Hex(token)));
    ++_count;
    if (own.size() > KEPT_OF_A_SENDER) DropOldest(own);
    if (_count <= KEPT) return token;
    const auto longest = std::ranges::max_element(_issued, {}, [](const auto& entry) { return entry.second.size(); });
    DropOldest(longest->second);
    if (longest->second.empty()) _issued.erase(longest);
    return token;
}

void SocketTokens::DropOldest(std::deque<std::string>& issued) {
    _unused.erase(issued.front());
    issued.pop_front();
    --_count;
}

bool SocketTokens::Redeem(const std::string& token) {
    const std::lock_guard lock(_mutex);
    return _unused.erase(engine::Sha256Hex(token)) > 0;
}

}  // namespace backend
