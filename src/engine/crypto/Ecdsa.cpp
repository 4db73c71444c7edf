#include "engine/crypto/Ecdsa.h"

#include <openssl/core_names.h>
#include <openssl/ec.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

#include <algorithm>
#include <array>
#include <optional>
#include <stdexcept>

#include "engine/crypto/Base64.h"
#include "engine/crypto/Handle.h"

namespace engine {

namespace {

using Key = Handle<EVP_PKEY, EVP_PKEY_free>;
using DigestContext = Handle<EVP_MD_CTX, EVP_MD_CTX_free>;

struct Curve {
    const char* name;
    std::size_t coordinateSize;
};
constexpr Curve P256{"P-256", 32};
constexpr std::array CURVES{P256, Curve{"P-384", 48}, Curve{"P-521", 66}};
constexpr char UNCOMPRESSED_POINT = 4;

const unsigned char* BytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

/// A coordinate is a number: it may come with more or fewer leading zeros than the curve writes.
std::optional<std::string> ReadCoordinate(std::string_view text, std::size_t size) {
    auto bytes = DecodeBase64Url(text);
    if (!bytes) return {};
    bytes->erase(0, bytes->find_first_not_of('\0'));
    if (bytes->size() > size) return {};
    return std::string(size - bytes->size(), '\0') + *bytes;
}

Key ReadPublicKey(const JsonWebKey& webKey) {
    const auto curve = std::ranges::find(CURVES, webKey.curve, &Curve::name);
    if (curve == CURVES.end()) return {};
    const auto x = ReadCoordinate(webKey.x, curve->coordinateSize);
    const auto y = ReadCoordinate(webKey.y, curve->coordinateSize);
    if (!x || !y) return {};

    std::string name = curve->name;
    std::string point = UNCOMPRESSED_POINT + *x + *y;
    std::array parameters{OSSL_PARAM_construct_utf8_string(OSSL_PKEY_PARAM_GROUP_NAME, name.data(), 0),
                          OSSL_PARAM_construct_octet_string(OSSL_PKEY_PARAM_PUB_KEY, point.data(), point.size()),
                          OSSL_PARAM_construct_end()};
    const Handle<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new_from_name(nullptr, "EC", nullptr));
    EVP_PKEY* key = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) == 1)
        EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_PUBLIC_KEY, parameters.data());
    return Key(key);
}

std::string WriteCoordinate(const EVP_PKEY* key, const char* name) {
    BIGNUM* read = nullptr;
    EVP_PKEY_get_bn_param(key, name, &read);
    const Handle<BIGNUM, BN_free> number(read);
    std::string bytes(P256.coordinateSize, '\0');
    if (!number || BN_bn2binpad(number.get(), reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size())) < 0)
        throw std::runtime_error("The signing key is not on the curve P-256");
    return EncodeBase64Url(bytes);
}

}  // namespace

bool VerifyEcdsa(const JsonWebKey& key, std::string_view message, std::string_view signature) {
    const Key publicKey = ReadPublicKey(key);
    const DigestContext context(EVP_MD_CTX_new());
    return publicKey && EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, publicKey.get()) == 1 &&
           EVP_DigestVerify(context.get(), BytesOf(signature), signature.size(), BytesOf(message), message.size()) == 1;
}

SigningKey::SigningKey(evp_pkey_st* key) : _key(key, EVP_PKEY_free) {
    if (!key) throw std::runtime_error("There is no signing key");
}

SigningKey SigningKey::Generate() { return SigningKey(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", P256.name)); }

SigningKey SigningKey::FromPem(std::string_view pem) {
    const MemoryStream stream = ReadingFrom(pem);
    return SigningKey(PEM_read_bio_PrivateKey(stream.get(), nullptr, nullptr, nullptr));
}

std::string SigningKey::Pem() const {
    const MemoryStream stream(BIO_new(BIO_s_mem()));
    if (PEM_write_bio_PrivateKey(stream.get(), _key.get(), nullptr, nullptr, 0, nullptr, nullptr) != 1)
        throw std::runtime_error("The signing key could not be written");
    std::string pem(BIO_ctrl_pending(stream.get()), '\0');
    BIO_read(stream.get(), pem.data(), int(pem.size()));
    return pem;
}

JsonWebKey SigningKey::PublicKey() const {
    return {P256.name, WriteCoordinate(_key.get(), OSSL_PKEY_PARAM_EC_PUB_X),
            WriteCoordinate(_key.get(), OSSL_PKEY_PARAM_EC_PUB_Y)};
}

std::string SigningKey::Sign(std::string_view message) const {
    const DigestContext context(EVP_MD_CTX_new());
    auto size = std::size_t(EVP_PKEY_get_size(_key.get()));
    std::string signature(size, '\0');
    if (EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, _key.get()) != 1 ||
        EVP_DigestSign(context.get(), reinterpret_cast<unsigned char*>(signature.data()), &size, BytesOf(message),
                       message.size()) != 1)
        throw std::runtime_error("The message could not be signed");
    signature.resize(size);
    return signature;
}

}  // namespace engine
