#pragma once
#include "engine/text/Format.h"

namespace NV::Logger {

/// The minimum severity that a log channel writes.
NAMED_ENUM(LogLevel, int, Verbose = 100, Log = 200, Warning = 300, Error = 400, Disable = 999)

}  // namespace NV::Logger

namespace NV {

/// A named channel of the log: `engine::Inject<NV::ILogger, "http"> _logger;`.
/// Messages are filled as by engine::Format, and only when they are written.
class ILogger {
public:
    bool IsVerboseEnabled() const { return IsEnabled(Logger::LogLevel::Verbose); }
    bool IsLogEnabled() const { return IsEnabled(Logger::LogLevel::Log); }
    bool IsWarningEnabled() const { return IsEnabled(Logger::LogLevel::Warning); }
    bool IsErrorEnabled() const { return IsEnabled(Logger::LogLevel::Error); }

    template <class... Args> void Verbose(std::string_view message, const Args&... parameters) const {
        if (IsVerboseEnabled()) Write(Logger::LogLevel::Verbose, engine::Format(message, parameters...));
    }
    template <class... Args> void Log(std::string_view message, const Args&... parameters) const {
        if (IsLogEnabled()) Write(Logger::LogLevel::Log, engine::Format(message, parameters...));
    }
    template <class... Args> void Warning(std::string_view message, const Args&... parameters) const {
        if (IsWarningEnabled()) Write(Logger::LogLevel::Warning, engine::Format(message, parameters...));
    }
    template <class... Args> void Error(std::string_view message, const Args&... parameters) const {
        if (IsErrorEnabled()) Write(Logger::LogLevel::Error, engine::Format(message, parameters...));
    }

protected:
    ~ILogger() = default;
    virtual bool IsEnabled(Logger::LogLevel level) const = 0;
    virtual void Write(Logger::LogLevel level, std::string_view text) const = 0;
};

}  // namespace NV
