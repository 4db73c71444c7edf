#pragma once
#include <cstdint>
#include <exception>
#include <stdexcept>
#include <string>

#include "game/state/network/requests/Error.h"

/// The exceptions that an awaited request throws. Callbacks receive a NetworkError instead.
namespace Novaru::Core::Network::Exceptions {

/// Any failure of a request, with the failure that caused it.
class Exception : public std::runtime_error {
public:
    explicit Exception(const std::string& message, std::exception_ptr inner = {})
        : std::runtime_error(message), _inner(std::move(inner)) {}
    const std::exception_ptr& Inner() const { return _inner; }
    /// Whether a retry may help. The processor decides by the exception's type instead.
    virtual bool CanRetry() const { return false; }

private:
    std::exception_ptr _inner;
};

/// A web request found no connection.
class NetworkException : public Exception {
public:
    using Exception::Exception;
    bool CanRetry() const override { return true; }
};

/// The answer's HTTP status is no success.
class HttpException : public Exception {
public:
    HttpException(std::int64_t httpCode, const std::string& message, std::string errorDetails = {},
                  std::exception_ptr inner = {})
        : Exception(message, std::move(inner)), _httpCode(httpCode), _errorDetails(std::move(errorDetails)) {}
    std::int64_t HttpCode() const { return _httpCode; }
    const std::string& ErrorDetails() const { return _errorDetails; }

private:
    std::int64_t _httpCode;
    std::string _errorDetails;
};

/// The server refused the request with an error code.
class ServerException : public Exception {
public:
    ServerException(const std::string& message, Novaru::Http::Error serverError, std::exception_ptr inner = {})
        : Exception(message, std::move(inner)), _serverError(serverError) {}
    Novaru::Http::Error ServerError() const { return _serverError; }
    bool CanRetry() const override { return true; }

private:
    Novaru::Http::Error _serverError;
};

/// The player is banned.
class PlayerBannedException : public ServerException {
public:
    PlayerBannedException(const std::string& message, int playerId, std::string token, std::exception_ptr inner = {})
        : ServerException(message, Novaru::Http::Error::PLAYER_BANNED, std::move(inner)),
          _playerId(playerId),
          _token(std::move(token)) {}
    int PlayerID() const { return _playerId; }
    const std::string& Token() const { return _token; }

private:
    int _playerId;
    std::string _token;
};

/// The server is being updated.
class ServerDeploying : public ServerException {
public:
    explicit ServerDeploying(const std::string& message, std::exception_ptr inner = {})
        : ServerException(message, Novaru::Http::Error::INTERNAL_SERVER_DEPLOYING, std::move(inner)) {}
};

/// The player has yet to accept the terms of use.
class EulaNotAccepted : public ServerException {
public:
    explicit EulaNotAccepted(const std::string& message, std::exception_ptr inner = {})
        : ServerException(message, Novaru::Http::Error::PLAYER_EULA_NOT_ACCEPTED, std::move(inner)) {}
};

/// The battle or its room is closed or unknown to the server.
class BattleException : public ServerException {
public:
    using ServerException::ServerException;
};

}  // namespace Novaru::Core::Network::Exceptions
