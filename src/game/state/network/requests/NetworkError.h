#pragma once
#include <cstdint>

#include "game/state/network/requests/Error.h"

namespace Novaru::Core::Network {

/// A failed request as its callback sees it: the server's error code, or else an HTTP status.
class NetworkError {
public:
    static constexpr std::int64_t NO_HTTP_CODE = -1;

    explicit NetworkError(Novaru::Http::Error serverError) : _isServerError(true), _serverError(serverError) {}
    explicit NetworkError(std::int64_t httpCode) : _httpCode(httpCode) {}

    bool IsServerError() const { return _isServerError; }
    Novaru::Http::Error ServerError() const { return _serverError; }
    std::int64_t HttpCode() const { return _httpCode; }

private:
    bool _isServerError = false;
    Novaru::Http::Error _serverError = Novaru::Http::Error::NO_ERROR;
    std::int64_t _httpCode = 0;
};

}  // namespace Novaru::Core::Network
