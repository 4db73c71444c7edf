#include "platform/LocalCrashReports.h"

#include <execinfo.h>
#include <link.h>

#include "engine/core/FailureLine.h"
#include "engine/text/DateTime.h"
#include "platform/Build.h"

using engine::Json;

namespace platform {
namespace {

constexpr std::size_t MOST_BREADCRUMBS = 20;
constexpr std::size_t MOST_WAITING_EVENTS = 30;

std::vector<std::string> StackTrace(bool withOffsets) {
    std::array<void*, 48> addresses{};
    const int count = backtrace(addresses.data(), addresses.size());
    const std::unique_ptr<char*, decltype(&std::free)> symbols(backtrace_symbols(addresses.data(), count), &std::free);
    std::vector<std::string> frames;
    for (std::string_view frame : std::span(symbols.get(), symbols ? count : 0)) {
        frame.remove_prefix(frame.rfind('/') + 1);  // folders may bear the user's name
        frames.emplace_back(withOffsets ? frame : frame.substr(0, frame.find('+')));
    }
    return frames;
}

std::vector<std::string> LoadedLibraries() {
    std::vector<std::string> names;
    dl_iterate_phdr(
        [](dl_phdr_info* library, std::size_t, void* list) {
            if (*library->dlpi_name) static_cast<decltype(names)*>(list)->emplace_back(library->dlpi_name);
            return 0;
        },
        &names);
    return names;
}

Json ToJson(const CrashEvent& event) {
    Json tags = Json::Object();
    for (const auto& [name, value] : event.tags) tags.Set(name, value);
    return Json::Object({{"time", event.time},
                         {"message", event.message},
                         {"isFatal", event.isFatal},
                         {"release", event.release},
                         {"environment", event.environment},
                         {"serverName", event.serverName},
                         {"user", event.userId ? Json::Object({{"id", *event.userId}}) : Json()},
                         {"tags", tags},
                         {"breadcrumbs", Json::ArrayOf(event.breadcrumbs)},
                         {"stackTrace", Json::ArrayOf(event.stackTrace)},
                         {"modules", Json::ArrayOf(event.modules)}});
}

}  // namespace

void LocalCrashReports::Start(CrashReportOptions options) {
    if (_console || options.dsn.empty() || (Build().isEditor && !options.captureInEditor)) return;
    _options = std::move(options);
    _events.emplace(_file, MOST_WAITING_EVENTS);
    _console.emplace([this](std::string_view line, engine::Severity severity) { OnLine(line, severity); });
}

void LocalCrashReports::Dispose() {
    _console.reset();
    _events.reset();
}

void LocalCrashReports::ReportUncaughtExceptionsAsFatal() {
    const std::lock_guard lock(_mutex);
    _marksUncaught = true;
}

void LocalCrashReports::SetUserId(std::string id) {
    const std::lock_guard lock(_mutex);
    _userId = std::move(id);
}

void LocalCrashReports::SetCustomKey(std::string name, std::string value) {
    const std::lock_guard lock(_mutex);
    _customKeys[std::move(name)] = std::move(value);
}

void LocalCrashReports::OnLine(std::string_view line, engine::Severity severity) {
    if (severity == engine::Severity::Error) {
        _events->Append([this, event = MakeEvent(line)] mutable {
            if (_options.beforeSend) _options.beforeSend(event);
            return ToJson(event);
        });
    }
    _breadcrumbs.emplace_back(line);
    if (_breadcrumbs.size() > MOST_BREADCRUMBS) _breadcrumbs.pop_front();
}

CrashEvent LocalCrashReports::MakeEvent(std::string_view message) const {
    CrashEvent event;
    event.message = message;
    event.time = engine::FormatDate(engine::Now(), "yyyy-MM-ddTHH:mm:ss.fffZ");
    event.release = _options.release;
    event.environment = _options.environment;
    event.breadcrumbs.assign(_breadcrumbs.begin(), _breadcrumbs.end());
    if (const char* user = std::getenv("USER"); user && _options.sendDefaultPersonalData) event.userId = user;
    if (_options.attachStackTrace) event.stackTrace = StackTrace(_options.lineNumberSupport);
    if (_options.reportAssemblies) event.modules = LoadedLibraries();

    const std::lock_guard lock(_mutex);
    event.isFatal = _marksUncaught && engine::IsLoggingFailure();
    if (_userId) event.userId = _userId;
    event.tags = _customKeys;
    return event;
}

}  // namespace platform
