#include "game/state/network/servers/SignatureVerifier.h"

#include "engine/crypto/Base64.h"
#include "engine/crypto/Ecdsa.h"

namespace Novaru::Core::Network {

bool SignatureVerifier::VerifySignature(std::string_view text, std::string_view signature) const {
    const auto der = engine::DecodeBase64(signature);
    return der && engine::VerifyEcdsa({_publicKey.Crv, _publicKey.X, _publicKey.Y}, text, *der);
}

}  // namespace Novaru::Core::Network
