#include "engine/crypto/Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/crypto/Md5.h"

namespace engine {

namespace {

std::string Hex(std::span<const unsigned char> bytes) {
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (unsigned char byte : bytes) {
        text += DIGITS[byte >> 4];
        text += DIGITS[byte & 15];
    }
    return text;
}

std::string DigestHex(const EVP_MD* kind, std::string_view bytes) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned size = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, kind, nullptr) != 1)
        throw std::runtime_error("The digest could not be computed");
    return Hex(std::span(digest).first(size));
}

}  // namespace

std::string Sha512Hex(std::string_view bytes) { return DigestHex(EVP_sha512(), bytes); }

std::string Sha256Hex(std::string_view bytes) { return DigestHex(EVP_sha256(), bytes); }

std::string Md5Hex(std::string_view bytes) { return DigestHex(EVP_md5(), bytes); }

bool IsSameSecret(std::string_view one, std::string_view other) {
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

std::string RandomSecretHex(std::size_t byteCount) {
    std::vector<unsigned char> bytes(byteCount);
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("No random bytes are to be had");
    return Hex(bytes);
}

}  // namespace engine
