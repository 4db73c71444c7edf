/*
 * Formats log lines and passes them to the engine's log. The overloads with a LogSource go through
 * WriteLine, which adds level, class, member and line number; the others write the bare message.
 * KeepsErrors decides for all error and exception methods whether the engine receives an error or
 * a warning.
 */
#include "game/common/logging/Log.h"

#include "engine/Engine.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "platform/Build.h"

using engine::Severity;

namespace Novaru::Core::Analysis {
namespace {

constexpr std::string_view DBG_COLOR = "#DDA0DD";
constexpr std::string_view INF_COLOR = "#DCDCDC";
constexpr std::string_view WRN_COLOR = "#F0E68C";
constexpr std::string_view ERR_COLOR = "#F08080";

std::string_view ColorOf(Log::Level level) {
    switch (level) {
        case Log::Level::DBG: return DBG_COLOR;
        case Log::Level::INF: return INF_COLOR;
        case Log::Level::WRN: return WRN_COLOR;
        case Log::Level::ERR: return ERR_COLOR;
    }
    // Reached only by a number that is no level.
    return "white";
}

/// Extracts "Select" from "void net::Chooser::Select(int) const", also for a lambda inside that function.
std::string_view MemberNameOf(const Log::Where& where) {
    const std::string_view signature = where.function_name();
    // An empty name means that the bracket does not follow a function name, so the search moves
    // on. In "void (anonymous namespace)::Run()" the first bracket follows a space, and the second
    // yields "Run". For a lambda, the enclosing function's bracket comes first.
    for (auto end = signature.find('('); end != signature.npos; end = signature.find('(', end + 1)) {
        const auto head = signature.substr(0, end);
        const auto name = head.substr(head.find_last_of(": *&") + 1);
        // Cuts off template arguments: "Load<int>" becomes "Load".
        if (!name.empty()) return name.substr(0, name.find('<'));
    }
    // A signature without a usable bracket is returned whole.
    return signature;
}

// In the editor errors always stay errors; in a build only those marked for release do.
bool KeepsErrors(bool isForRelease) { return isForRelease || platform::Build().isEditor; }

void WriteLine(Log::Level level, Severity severity, LogSource source, std::string_view message, const LogStyle& style,
               const Log::Where& where) {
    const std::string type = engine::NameOf(source.type);
    // The style's colour applies to the mark, class and message; the level's tag keeps the level's
    // own colour.
    const std::string_view color = style.color.empty() ? ColorOf(level) : style.color;
    // Only the editor's line has colour tags; a build gets plain text.
    const std::string line =
        platform::Build().isEditor
            ? fmt::format("<color={0}>[{1}]</color> <color={2}>{3} <color=white>[{4}:{5}]</color> [{6}] {7}</color>",
                          ColorOf(level), engine::NameOf(level), color, style.mark, type, where.line(),
                          MemberNameOf(where), message)
            : fmt::format("[{0}] {1} [{2}] [{3}:{4}] {5}", engine::NameOf(level), style.mark, type, MemberNameOf(where),
                          where.line(), message);
    engine::LogLine(line, severity);
}

}  // namespace

std::string WithContext(std::string_view message, const engine::SceneObject& context) {
    return fmt::format("{} ({})", message, MiscToolsCommon::GetSceneObjectPath(context));
}

bool Log::IsDebugEnabled() { return platform::Build().isDebug; }

void Log::Debug(LogSource type, std::string_view message, LogStyle style, Where where) {
    // The caller has already built the message by now, so this check saves only the formatting and
    // writing.
    if (IsDebugEnabled()) WriteLine(Level::DBG, Severity::Plain, type, message, style, where);
}

void Log::Info(LogSource type, std::string_view message, LogStyle style, Where where) {
    WriteLine(Level::INF, Severity::Plain, type, message, style, where);
}

void Log::Warning(LogSource type, std::string_view message, LogStyle style, Where where) {
    WriteLine(Level::WRN, Severity::Plain, type, message, style, where);
}

void Log::Error(LogSource type, std::string_view message, LogStyle style, Where where) {
    // A downgraded error still shows the ERR level in its text.
    WriteLine(Level::ERR, KeepsErrors(style.isForRelease) ? Severity::Error : Severity::Warning, type, message, style,
              where);
}

void Log::Error(std::string_view message, bool isForRelease) {
    if (KeepsErrors(isForRelease)) engine::LogLine(message, Severity::Error);
    else engine::LogWarning("[ERROR] {}", message);
}

void Log::Error(std::string_view message, const engine::SceneObject& context, bool isForRelease) {
    WriteError(WithContext(message, context), isForRelease);
}

void Log::Exception(const std::exception& exception, bool isForRelease) {
    // typeid looks through the reference, so the line names the thrown class and not
    // std::exception.
    if (KeepsErrors(isForRelease)) engine::LogError("{}: {}", engine::NameOf(typeid(exception)), exception.what());
    else WriteError(exception.what(), false);
}

void Log::WriteError(std::string_view message, bool isForRelease) {
    if (KeepsErrors(isForRelease)) engine::LogLine(message, Severity::Error);
    else engine::LogWarning("[ERR] {}", message);
}

}  // namespace Novaru::Core::Analysis
