#pragma once
#include <deque>
#include <mutex>

#include "engine/Engine.h"
#include "engine/storage/Files.h"
#include "platform/CrashReports.h"
#include "platform/JsonLines.h"

namespace platform {

/// Keeps the finished events in a file on this device, one JSON object a line, and sends nothing anywhere.
class LocalCrashReports : public engine::Service, public CrashReports {
public:
    explicit LocalCrashReports(engine::Path file) : _file(std::move(file)) {}
    void Start(CrashReportOptions options) override;

    void ReportUncaughtExceptionsAsFatal() override;
    void SetUserId(std::string id) override;
    void SetCustomKey(std::string name, std::string value) override;

protected:
    /// What is still waiting is written first.
    void Dispose() override;

private:
    void OnLine(std::string_view line, engine::Severity severity);
    CrashEvent MakeEvent(std::string_view message) const;

    engine::Path _file;
    CrashReportOptions _options;
    std::deque<std::string> _breadcrumbs;

    mutable std::mutex _mutex;  // errors are logged on any thread
    bool _marksUncaught = false;
    std::optional<std::string> _userId;
    std::map<std::string, std::string> _customKeys;

    std::optional<JsonLines> _events;
    std::optional<engine::LogTarget> _console;
};

}  // namespace platform
