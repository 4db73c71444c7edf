#include "engine/crypto/Password.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/evp.h>

#include <array>
#include <cstdint>
#include <stdexcept>

#include "engine/crypto/Digest.h"

namespace engine {

namespace {

constexpr std::uint64_t COST = 1 << 14, BLOCK_SIZE = 8, LANES = 1;
constexpr std::size_t SALT_BYTES = 16, HASH_BYTES = 32;

std::string Hash(std::string_view password, std::string_view salt) {
    std::array<unsigned char, HASH_BYTES> hash{};
    const int result =
        EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                       salt.size(), COST, BLOCK_SIZE, LANES, 0, hash.data(), hash.size());
    if (result != 1) throw std::runtime_error("The password could not be hashed");
    return fmt::format("{}:{:02x}", salt, fmt::join(hash, ""));
}

}  // namespace

std::string HashPassword(std::string_view password) { return Hash(password, RandomSecretHex(SALT_BYTES)); }

std::string HashPasswordLike(std::string_view password, std::string_view storedHash) {
    return Hash(password, storedHash.substr(0, storedHash.find(':')));
}

}  // namespace engine
