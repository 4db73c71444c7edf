#pragma once
#include "engine/crypto/Digest.h"

/// A device id in place of an older one that several hosts know. The server that knows the older one finds it with a
/// digest, and no other learns it. From then on only the new id opens the account there.
namespace engine::SuccessorId {

constexpr std::size_t SALT_BYTES = 16, LENGTH = 2 * SALT_BYTES + 64;

/// `host` is the server's public key, so that the id is good for nothing elsewhere.
inline std::string Digest(std::string_view salt, std::string_view olderIdDigest, std::string_view host) {
    return Sha256Hex(std::string(salt).append(" ").append(olderIdDigest).append(" ").append(host));
}

inline std::string Make(std::string_view olderId, std::string_view host) {
    const std::string salt = RandomSecretHex(SALT_BYTES);
    return salt + Digest(salt, Sha256Hex(olderId), host);
}

/// Of the older id the server keeps only the SHA-256 digest.
inline bool Succeeds(std::string_view id, std::string_view olderIdDigest, std::string_view host) {
    return id.size() == LENGTH &&
           id.substr(2 * SALT_BYTES) == Digest(id.substr(0, 2 * SALT_BYTES), olderIdDigest, host);
}

}  // namespace engine::SuccessorId
