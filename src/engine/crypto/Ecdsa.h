#pragma once
#include <memory>
#include <string>
#include <string_view>

struct evp_pkey_st;

namespace engine {

/// The public half of an elliptic-curve key, as a JSON Web Key spells it.
struct JsonWebKey {
    std::string curve;  ///< "P-256", "P-384" or "P-521"
    std::string x, y;   ///< big-endian numbers in base64url
};

/// Whether the DER-coded signature is the key's over the message's SHA-256 digest. False for whatever is malformed.
bool VerifyEcdsa(const JsonWebKey& key, std::string_view message, std::string_view signature);

/// A private key on the curve P-256, which makes the signatures that VerifyEcdsa accepts.
class SigningKey {
public:
    static SigningKey Generate();
    /// Throws for a text that holds no private key.
    static SigningKey FromPem(std::string_view pem);

    std::string Pem() const;
    JsonWebKey PublicKey() const;
    /// The DER-coded signature.
    std::string Sign(std::string_view message) const;

private:
    explicit SigningKey(evp_pkey_st* key);
    std::shared_ptr<evp_pkey_st> _key;
};

}  // namespace engine
