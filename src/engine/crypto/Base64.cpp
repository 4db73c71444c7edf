#include "engine/crypto/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {

std::string EncodeBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    int(bytes.size()));
    return text;
}

std::string EncodeBase64Url(std::string_view bytes) {
    std::string text = EncodeBase64(bytes);
    std::ranges::replace(text, '+', '-');
    std::ranges::replace(text, '/', '_');
    std::erase(text, '=');
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
    const std::string_view digits = text.substr(0, text.find('='));
    const std::size_t padding = (4 - digits.size() % 4) % 4;
    const std::string padded = std::string(digits) + std::string(padding, '=');
    if (padding == 3 || !padded.starts_with(text)) return {};

    std::string bytes(padded.size() / 4 * 3, '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(padded.data()), int(padded.size()));
    if (size != int(bytes.size())) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::optional<std::string> DecodeBase64Url(std::string_view text) {
    std::string standard(text);
    std::ranges::replace(standard, '-', '+');
    std::ranges::replace(standard, '_', '/');
    return DecodeBase64(standard);
}

}  // namespace engine
