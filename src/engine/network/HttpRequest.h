#pragma once
#include <string>
#include <vector>

#include "engine/network/HttpHeaders.h"
#include "engine/network/WebForm.h"

namespace engine {

/// How the engine names itself in a "User-Agent".
inline constexpr std::string_view ENGINE_PRODUCT = "NovaruEngine/1.0";

/// The size limit for an answer that is parsed although its sender is not verified, such as a probe's.
inline constexpr std::size_t MAX_UNSIGNED_ANSWER_SIZE = 64 << 10;

/// A forward proxy. Without an address the connection is direct, whatever the environment says.
struct HttpProxy {
    std::string address;
    std::string user, password;
};

/// One section of a multipart form; with a file name it is an upload.
struct MultipartSection {
    std::string name;
    std::string data;
    std::string fileName;
    std::string contentType;
};

/// A request to be sent. No cookies are kept, compressed answers are unpacked, and certificates are always checked.
struct HttpRequest {
    static HttpRequest Get(std::string url);
    static HttpRequest Head(std::string url);
    static HttpRequest Post(std::string url, const WebForm& form);
    /// A form that is encoded already.
    static HttpRequest PostEncoded(std::string url, std::string form);
    static HttpRequest PostMultipart(std::string url, const std::vector<MultipartSection>& sections);

    std::string method = "GET";
    std::string url;
    HttpHeaders headers;
    std::string body;        ///< sent byte for byte
    double timeout = 0;      ///< real seconds for the whole transfer; 0 is no limit
    int redirectLimit = 32;  ///< a redirect that would take the body to another origin fails the request
    HttpProxy proxy;
    std::size_t maxAnswerSize = 32 << 20;  ///< in bytes after unpacking; a longer answer fails the request
};

}  // namespace engine
