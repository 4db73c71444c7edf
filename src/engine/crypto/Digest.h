#pragma once
#include <cstddef>
#include <string>
#include <string_view>

/// Digests and secrets. Bytes travel in strings. Any thread may call these.
namespace engine {

/// The SHA-512 digest as 128 lower-case hexadecimal digits.
std::string Sha512Hex(std::string_view bytes);
/// The SHA-256 digest as 64 lower-case hexadecimal digits.
std::string Sha256Hex(std::string_view bytes);
/// Compares in a time that does not tell where the two differ.
bool IsSameSecret(std::string_view one, std::string_view other);
/// Random bytes that cannot be guessed, as hexadecimal digits.
std::string RandomSecretHex(std::size_t byteCount);

}  // namespace engine
