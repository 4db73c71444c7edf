#pragma once
#include <stdexcept>

#include "engine/async/Task.h"
#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace engine {

/// Sends a request; the answer comes in a later frame. Throws only when it is cancelled: failures are part of the
/// response.
Task<HttpResponse> SendWebRequest(HttpRequest request, CancelToken token = {}, PartOfWait = {});

/// The connection, the name lookup or the secure channel failed.
class HttpRequestError : public std::runtime_error {
public:
    HttpRequestError(const std::string& message, int code) : std::runtime_error(message), _code(code) {}
    int Code() const { return _code; }

private:
    int _code;
};

/// The transfer was broken off: its time ran out, or the connection was reset in the middle of the answer.
class HttpTransferAborted : public std::runtime_error {
public:
    HttpTransferAborted(const std::string& message, bool isTimeout)
        : std::runtime_error(message), _isTimeout(isTimeout) {}
    bool IsTimeout() const { return _isTimeout; }

private:
    bool _isTimeout;
};

/// Sends requests through one proxy and under one time limit, and throws when no whole answer arrives.
struct HttpClient {
    /// The answer, whatever its status.
    Task<HttpResponse> Send(HttpRequest request, CancelToken token = {}) const;
    /// The body of a GET. A status that is no success is an HttpRequestError.
    Task<std::string> GetBytes(std::string url, CancelToken token = {}) const;

    HttpProxy proxy;
    double timeout = 100;
};

}  // namespace engine
