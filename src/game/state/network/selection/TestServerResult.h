/*
 * Holds a probe's outcome as flags plus the data that belongs to them. The factories set at most
 * one flag each, so callers can test the flags in any order.
 */
#pragma once
#include "game/state/network/servers/ServerInfo.h"

namespace Novaru::Core::Network {

/// How the probe of a game server ended.
struct TestServerResult {
    static TestServerResult TestSuccess(std::int64_t elapsedMilliSeconds, PhotonSettings settings) {
        return {.IsSuccess = true, .ElapsedMilliSeconds = elapsedMilliSeconds, .NetSettings = std::move(settings)};
    }
    static TestServerResult TestFailedCauseDeploying() { return {.IsDeploying = true}; }
    static TestServerResult TestFailedResultWithNetError(std::string message) {
        return {.IsNetworkError = true, .ErrorMessage = std::move(message)};
    }
    static TestServerResult TestFailedResultWithServerError(std::string message) {
        return {.IsServerError = true, .ErrorMessage = std::move(message)};
    }
    static TestServerResult TestFailedCauseCommonError(std::string message) {
        return {.ErrorMessage = std::move(message)};
    }
    // No flag and no message, so it cannot be told from a common error with an empty text.
    static TestServerResult TestCancelled() { return {}; }

    std::string ToString() const;

    // The factories' designated initialisers must follow this order of the fields.
    bool IsSuccess = false;
    bool IsDeploying = false;
    bool IsNetworkError = false;
    bool IsServerError = false;
    std::string ErrorMessage{};
    // Measured for a success only; otherwise it stays 0, which does not mean a fast server.
    std::int64_t ElapsedMilliSeconds = 0;
    PhotonSettings NetSettings{};
};

}  // namespace Novaru::Core::Network
