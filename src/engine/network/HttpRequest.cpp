/*
 * Builds requests of the common kinds. Each factory ends in RequestOf, and those with a body pass
 * through PostOf, which also sets the content type. The form variants differ only in how they
 * encode the body.
 */
#include "engine/network/HttpRequest.h"

#include <fmt/format.h>

#include "engine/crypto/Digest.h"
#include "engine/network/PercentEncoding.h"

namespace engine {

namespace {

HttpRequest RequestOf(std::string method, std::string url) {
    HttpRequest request;
    request.method = std::move(method);
    request.url = std::move(url);
    return request;
}

HttpRequest PostOf(std::string url, std::string contentType, std::string body) {
    HttpRequest request = RequestOf("POST", std::move(url));
    request.headers.Set("Content-Type", std::move(contentType));
    request.body = std::move(body);
    return request;
}

std::string HeadersOf(const MultipartSection& section) {
    // Encoding keeps a quote or line break in the name from ending the quoted value early.
    std::string text = fmt::format("Content-Disposition: form-data; name=\"{}\"", PercentEncode(section.name));
    if (!section.fileName.empty()) text += fmt::format("; filename=\"{}\"", PercentEncode(section.fileName));
    if (!section.contentType.empty()) text += "\r\nContent-Type: " + section.contentType;
    return text;
}

}  // namespace

HttpRequest HttpRequest::Get(std::string url) { return RequestOf("GET", std::move(url)); }

HttpRequest HttpRequest::Head(std::string url) { return RequestOf("HEAD", std::move(url)); }

HttpRequest HttpRequest::Post(std::string url, const WebForm& form) {
    return PostEncoded(std::move(url), form.Encoded());
}

HttpRequest HttpRequest::PostEncoded(std::string url, std::string form) {
    return PostOf(std::move(url), "application/x-www-form-urlencoded", std::move(form));
}

HttpRequest HttpRequest::PostMultipart(std::string url, const std::vector<MultipartSection>& sections) {
    // The data is neither searched nor escaped, so the boundary has to be random enough not to
    // occur in it.
    const std::string boundary = RandomSecretHex(16);
    std::string body;
    for (const MultipartSection& section : sections)
        body += fmt::format("--{}\r\n{}\r\n\r\n{}\r\n", boundary, HeadersOf(section), section.data);
    body += fmt::format("--{}--\r\n", boundary);
    return PostOf(std::move(url), "multipart/form-data; boundary=" + boundary, std::move(body));
}

}  // namespace engine
