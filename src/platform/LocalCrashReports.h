#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/Engine.h"
#include "engine/storage/Files.h"
#include "platform/CrashReports.h"

namespace platform {

/// Keeps the finished events in a file on this device, one JSON object a line, and sends nothing anywhere.
class LocalCrashReports : public engine::Service, public CrashReports {
public:
    explicit LocalCrashReports(engine::Path file) : _file(std::move(file)) {}
    void Start(CrashReportOptions options) override;

protected:
    /// What is still waiting is written first.
    void Dispose() override;

private:
    void OnLine(std::string_view line, engine::Severity severity);
    CrashEvent MakeEvent(std::string_view message) const;
    void Work(std::stop_token stop);
    void Keep(const CrashEvent& event) const;

    engine::Path _file;
    CrashReportOptions _options;
    std::deque<std::string> _breadcrumbs;
    std::mutex _mutex;
    std::condition_variable_any _hasEvents;
    std::deque<CrashEvent> _waiting;
    std::jthread _sender;
    std::optional<engine::LogTarget> _console;
};

}  // namespace platform
