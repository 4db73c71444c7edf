#pragma once
#include <string>

#include "engine/core/Enum.h"
#include "engine/network/HttpHeaders.h"
#include "engine/network/HttpStatus.h"

namespace engine {

/// How a transfer ended. A protocol error is an answer with a status outside 200 to 399.
NAMED_ENUM(HttpResult, int, Success, ConnectionError, Timeout, ProtocolError, DataProcessingError);

/// The answer to a request, or the reason why there is none.
struct HttpResponse {
    bool IsSuccess() const { return result == HttpResult::Success; }
    /// No whole answer arrived: no connection, a broken one, or the time ran out.
    bool IsConnectionFailure() const { return result == HttpResult::ConnectionError || result == HttpResult::Timeout; }
    bool HasSuccessStatus() const { return status >= 200 && status <= 299; }

    HttpResult result = HttpResult::Success;
    std::string error;  ///< empty on success
    int errorCode = 0;  ///< the transport's own number for the failure
    int status = 0;     ///< 0 while no headers arrived
    std::string reason;
    HttpHeaders headers;
    std::string body;
    double secondsToHeaders = 0;
    std::string address;  ///< the server's IP address; empty if there was no connection
};

}  // namespace engine
