#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "backend/World.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/WebForm.h"

/// Hashing a password is slow on purpose, so the server does it before the path runs, on a thread for slow work and
/// without holding the world. The path finds the result in the field `PASSWORD_HASH`.
namespace backend {

constexpr const char* LOGIN_PATH = "/player/login";
constexpr const char* PASSWORD_PAGE = "/public/resetPassword/";
constexpr const char* PASSWORD_HASH = "passwordHash";
constexpr std::size_t LONGEST_PASSWORD = 128;  ///< in characters

/// Lets a function work on the world between two requests.
using WorldAccess = std::function<void(const std::function<void(World&)>&)>;

/// A password that waits to be hashed: like the stored hash, or with a new salt if there is none.
struct UnhashedPassword {
    std::string text, storedHash;
};

bool CarriesPassword(const engine::HttpRequest& request);
/// The password that the request carries. None if that is invalid, if its sender has no account, or if no login has
/// this e-mail address: then there is nothing to hash.
std::optional<UnhashedPassword> FindPassword(const engine::HttpRequest& request, std::string_view query,
                                             const WorldAccess& visit);
/// The request's body. If it carries a password, the field PASSWORD_HASH is appended: the hash, or empty if there is
/// nothing to hash. As the last field of its name it overrides a forged one.
std::string BodyWithPasswordHash(const engine::HttpRequest& request, std::string_view query, const WorldAccess& visit);

}  // namespace backend
