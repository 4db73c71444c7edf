#pragma once
#include <array>
#include <memory>

#include "engine/async/Clock.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

struct curl_slist;

namespace engine {

/// One request as libcurl runs it, and the answer as it comes in.
class HttpTransfer {
public:
    /// Trusted certificates, if there are any, replace the system's.
    HttpTransfer(HttpRequest request, const std::string& trustedCertificates);
    HttpTransfer(const HttpTransfer&) = delete;

    void* Handle() const { return _handle.get(); }
    /// The answer, given libcurl's code for how the transfer ended.
    HttpResponse Finish(int code);

private:
    void SetMethodAndBody();
    void SetHeaders();
    void SetProxy();
    static int OnBeforeSending(HttpTransfer* self, char*, char*, int, int);
    static std::size_t OnHeaderLine(char* bytes, std::size_t, std::size_t size, HttpTransfer* self);
    static std::size_t OnBodyBytes(char* bytes, std::size_t, std::size_t size, HttpTransfer* self);
    void ReadStatusLine(std::string_view line);
    double SecondsSinceStart() const;

    HttpRequest _request;
    HttpResponse _response;
    std::size_t _headerBytes = 0;
    Date _startTime = Now();
    std::chrono::steady_clock::time_point _realStartTime = std::chrono::steady_clock::now();
    std::array<char, 256> _errorText{};
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> _headerLines;
    std::unique_ptr<void, void (*)(void*)> _handle;
};

}  // namespace engine
