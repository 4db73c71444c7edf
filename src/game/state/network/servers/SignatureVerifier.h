#pragma once
#include "game/state/network/servers/ServersList.h"

namespace Novaru::Core::Network {

/// Checks that a text was signed with the private half of a key: ECDSA over its SHA-256 digest.
class SignatureVerifier {
public:
    explicit SignatureVerifier(PublicKey key) : _publicKey(std::move(key)) {}
    /// The signature is DER in base64. False for a malformed signature or key.
    bool VerifySignature(std::string_view text, std::string_view signature) const;

private:
    PublicKey _publicKey;
};

}  // namespace Novaru::Core::Network
