#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The standard alphabet, padded with "=".
std::string EncodeBase64(std::string_view bytes);
/// The alphabet with "-" and "_", not padded.
std::string EncodeBase64Url(std::string_view bytes);

/// The padding may be missing. None for a text that is no base64.
std::optional<std::string> DecodeBase64(std::string_view text);
/// Takes both alphabets.
std::optional<std::string> DecodeBase64Url(std::string_view text);

}  // namespace engine
