#include "platform/LocalCrashReports.h"

#include <execinfo.h>
#include <link.h>

#include <fstream>

#include "engine/text/DateTime.h"
#include "platform/Build.h"

using engine::Json;

namespace platform {
namespace {

constexpr std::size_t MOST_BREADCRUMBS = 20;
constexpr std::size_t MOST_WAITING_EVENTS = 30;
constexpr std::uintmax_t LARGEST_FILE = 1 << 20;  // then it becomes the older of two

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
    _sender = std::jthread([this](std::stop_token stop) { Work(stop); });
    _console.emplace([this](std::string_view line, engine::Severity severity) { OnLine(line, severity); });
}

void LocalCrashReports::Dispose() {
    _console.reset();
    _sender = {};
}

void LocalCrashReports::OnLine(std::string_view line, engine::Severity severity) {
    if (severity == engine::Severity::Error) {
        std::lock_guard lock(_mutex);
        if (_waiting.size() < MOST_WAITING_EVENTS) _waiting.push_back(MakeEvent(line));
        _hasEvents.notify_one();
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
    return event;
}

void LocalCrashReports::Work(std::stop_token stop) {
    std::unique_lock lock(_mutex);
    while (_hasEvents.wait(lock, stop, [this] { return !_waiting.empty(); })) {
        CrashEvent event = std::move(_waiting.front());
        _waiting.pop_front();
        lock.unlock();
        if (_options.beforeSend) _options.beforeSend(event);
        Keep(event);
        lock.lock();
    }
}

/// A disk that refuses is not logged: that would be the next event.
void LocalCrashReports::Keep(const CrashEvent& event) const {
    std::error_code error;
    if (std::filesystem::file_size(_file, error) > LARGEST_FILE && !error)
        std::filesystem::rename(_file, engine::Path(_file) += ".old", error);
    std::ofstream(_file, std::ios::app) << ToJson(event).ToText() << '\n';
}

}  // namespace platform
