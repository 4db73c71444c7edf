#pragma once
#include <exception>
#include <source_location>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/text/Format.h"

namespace engine {
class SceneObject;
}

namespace Novaru::Core::Analysis {

/// The class that writes a line: `this`, or `typeid(TheClass)` in static code.
struct LogSource {
    LogSource(const std::type_info& type) : type(type) {}
    template <class T> requires std::is_class_v<T>
    LogSource(const T* object) : type(typeid(*object)) {}

    const std::type_info& type;
};

/// Optional attributes of a line: {.mark = "[NETWORK]", .isForRelease = true}.
struct LogStyle {
    std::string_view color{};  // in the editor; the level's colour if empty
    std::string_view mark{};
    bool isForRelease = false;  // an error keeps its severity on players' devices
};

/// Adds the path of the scene object that the message is about.
std::string WithContext(std::string_view message, const engine::SceneObject& context);

/// The log that features write to, from any thread. Messages are written verbatim; use engine::Format to insert values.
class Log {
public:
    NAMED_ENUM_MEMBER(Level, int, DBG, INF, WRN, ERR)
    using Where = std::source_location;

    /// Always false in a release build. Check it before building an expensive message.
    static bool IsDebugEnabled();
    static void Debug(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    /// Writes the message, then a line for each item.
    template <class Items, class Selector> static void DebugArray(LogSource type, std::string_view message,
                                                                  const Items& items, Selector selector,
                                                                  LogStyle style = {}, Where where = Where::current()) {
        if (!IsDebugEnabled()) return;
        std::string text(message);
        for (const auto& item : items) text.append("\n").append(selector(item));
        Debug(type, text, style, where);
    }

    /// Writes a line such as "[INF] [NETWORK] [ServerChooser] [Select:12] message".
    static void Info(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    static void Warning(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    static void Error(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());

    // On players' devices these are written as warnings unless `isForRelease` is set.
    static void Error(std::string_view message, bool isForRelease = false);
    static void Error(std::string_view message, const engine::SceneObject& context, bool isForRelease = false);
    static void Exception(const std::exception& exception, bool isForRelease = false);
    template <std::convertible_to<std::string_view> Text>
    static void Exception(const std::exception& exception, const Text& message, bool isForRelease = false) {
        WriteError(std::string(message) + "\n" + exception.what(), isForRelease);
    }

private:
    static void WriteError(std::string_view message, bool isForRelease);
};

}  // namespace Novaru::Core::Analysis
