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

/// What a line may have besides its text: {.mark = "[NETWORK]", .isForRelease = true}.
struct LogStyle {
    std::string_view color{};  // in the editor; that of the level if empty
    std::string_view mark{};
    bool isForRelease = false;  // an error keeps its severity on players' devices
};

/// The message with the path of the object that it is about.
std::string WithContext(std::string_view message, const engine::SceneObject& context);

/// The log of every feature, for any thread. A message is written as it is; engine::Format fills one.
class Log {
public:
    NAMED_ENUM_MEMBER(Level, int, DBG, INF, WRN, ERR)
    using Where = std::source_location;

    /// Never in a release build. Worth asking before a costly message is put together.
    static bool IsDebugEnabled();
    static void Debug(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    /// The message, then a line for each item.
    template <class Items, class Selector> static void DebugArray(LogSource type, std::string_view message,
                                                                  const Items& items, Selector selector,
                                                                  LogStyle style = {}, Where where = Where::current()) {
        if (!IsDebugEnabled()) return;
        std::string text(message);
        for (const auto& item : items) text.append("\n").append(selector(item));
        Debug(type, text, style, where);
    }

    /// "[INF] [NETWORK] [ServerChooser] [Select:12] message"
    static void Info(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    static void Warning(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());
    static void Error(LogSource type, std::string_view message, LogStyle style = {}, Where where = Where::current());

    // On players' devices these are mere warnings, unless they are for release.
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
