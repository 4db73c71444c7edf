#pragma once
#include <string>
#include <string_view>

/// Salted scrypt hashes of passwords, written as "salt:hash". One takes some 50 ms and 16 MB. Any thread may call
/// these.
namespace engine {

/// With a new random salt.
std::string HashPassword(std::string_view password);
/// With the salt of a stored hash: the result equals that hash if the password is the right one.
std::string HashPasswordLike(std::string_view password, std::string_view storedHash);

}  // namespace engine
