#include "engine/network/Uri.h"

#include <curl/curl.h>

#include <cstdlib>
#include <memory>

namespace engine {

namespace {
std::string PartOf(CURLU* url, CURLUPart part, unsigned flags = 0) {
    char* text = nullptr;
    if (curl_url_get(url, part, &text, flags) != CURLUE_OK) return {};
    const std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
    return text;
}
}  // namespace

std::expected<Uri, std::string> Uri::Parse(const std::string& text) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    const CURLUcode failure = curl_url_set(url.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME);
    if (failure != CURLUE_OK) return std::unexpected(curl_url_strerror(failure));
    return Uri{.scheme = PartOf(url.get(), CURLUPART_SCHEME),
               .user = PartOf(url.get(), CURLUPART_USER, CURLU_URLDECODE),
               .password = PartOf(url.get(), CURLUPART_PASSWORD, CURLU_URLDECODE),
               .host = PartOf(url.get(), CURLUPART_HOST),
               .port = std::atoi(PartOf(url.get(), CURLUPART_PORT, CURLU_DEFAULT_PORT).c_str()),
               .hasOwnPort = !PartOf(url.get(), CURLUPART_PORT, CURLU_NO_DEFAULT_PORT).empty()};
}

std::string Uri::Authority() const { return hasOwnPort ? host + ":" + std::to_string(port) : host; }

std::string WithoutTrailingSlashes(std::string address) {
    while (address.ends_with('/')) address.pop_back();
    return address;
}

}  // namespace engine
