#pragma once
#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

class Object;

enum class Severity { Plain, Warning, Error };

/// Writes a line to the log, from any thread.
void LogLine(std::string_view line, Severity severity = Severity::Plain);
template <class... Args> void LogInfo(fmt::format_string<Args...> text, Args&&... args) {
    LogLine(fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void LogWarning(fmt::format_string<Args...> text, Args&&... args) {
    LogLine(fmt::format(text, std::forward<Args>(args)...), Severity::Warning);
}
template <class... Args> void LogError(fmt::format_string<Args...> text, Args&&... args) {
    LogLine(fmt::format(text, std::forward<Args>(args)...), Severity::Error);
}

/// For a catch block: logs the exception, with the name of what failed. A cancelled wait is no failure.
void LogFailure(std::string_view where);
void LogFailure(const Object& object, std::string_view callback);

/// Runs a callback of an object. A failure is logged as "LampSwitch::OnFrame: why", and contained.
template <class Action> void Guard(const Object& object, std::string_view callback, Action action) {
    try {
        action();
    } catch (...) {
        LogFailure(object, callback);
    }
}

/// The name of a class without its namespaces.
std::string NameOf(const std::type_info& type);

/// Receives every line while it exists, on the thread that logs, one line at a time.
/// While there is none, lines go to the error stream.
class LogTarget {
public:
    using Hear = std::function<void(std::string_view line, Severity severity)>;
    explicit LogTarget(Hear hear);
    LogTarget(const LogTarget&) = delete;
    ~LogTarget();

private:
    Hear _hear;
};

}  // namespace engine
