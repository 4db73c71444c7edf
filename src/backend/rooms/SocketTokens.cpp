#include "backend/rooms/SocketTokens.h"

#include "engine/crypto/Digest.h"

namespace backend {

std::string SocketTokens::Issue() {
    constexpr std::size_t TOKEN_BYTES = 24;
    std::string token = engine::RandomSecretHex(TOKEN_BYTES);
    const std::lock_guard lock(_mutex);
    _unused.insert(_issued.emplace_back(engine::Sha256Hex(token)));
    if (_issued.size() > KEPT) {
        _unused.erase(_issued.front());
        _issued.pop_front();
    }
    return token;
}

bool SocketTokens::Redeem(const std::string& token) {
    const std::lock_guard lock(_mutex);
    return _unused.erase(engine::Sha256Hex(token)) > 0;
}

}  // namespace backend
