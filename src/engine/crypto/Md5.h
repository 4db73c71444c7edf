#pragma once
#include <string>
#include <string_view>

namespace engine {

/// The MD5 digest as 32 lower-case hexadecimal digits. It serves for names, and protects nothing.
std::string Md5Hex(std::string_view bytes);

}  // namespace engine
