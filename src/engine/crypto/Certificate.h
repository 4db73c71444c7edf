#pragma once
#include <string>

#include "engine/crypto/Ecdsa.h"

namespace engine {

/// A self-signed certificate in PEM for one host name or address. It can vouch for no other certificate, so a client
/// that trusts it trusts only this host. Throws std::invalid_argument for a text that names no host.
std::string MakeCertificate(const SigningKey& key, const std::string& host);

}  // namespace engine
