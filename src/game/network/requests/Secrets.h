#pragma once
#include <string>
#include <string_view>

#include "engine/network/WebForm.h"

/// What may go into a log of that which travels: all but tokens, passwords, keys and device ids.
namespace Novaru::Core::Network {

engine::WebForm WithoutSecrets(const engine::WebForm& form);
/// Masks the user, the password and the query's secrets.
std::string UrlWithoutSecrets(std::string_view url);
/// Of a body that is no JSON it gives only the length: nobody can tell where a secret stands in it.
std::string BodyWithoutSecrets(std::string_view body);

}  // namespace Novaru::Core::Network
