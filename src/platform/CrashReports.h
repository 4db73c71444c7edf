#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace platform {

/// One report: an error with its circumstances.
struct CrashEvent {
    std::string message;
    bool isFatal = false;
    std::string time;
    std::string release;
    std::string environment;
    std::string serverName;
    std::optional<std::string> userId;
    std::map<std::string, std::string> tags;
    std::vector<std::string> breadcrumbs;  // the last lines of the log before it
    std::vector<std::string> stackTrace;
    std::vector<std::string> modules;  // the loaded libraries
};

/// How the crash-report service is started.
struct CrashReportOptions {
    std::string dsn;  // the address of the project
    std::string release;
    std::string environment;
    bool captureInEditor = false;
    bool sendDefaultPersonalData = false;  // the name of the device's user, where no other user is known
    bool attachStackTrace = false;
    bool reportAssemblies = true;
    bool lineNumberSupport = false;  // frames keep the offsets from which their lines can be found
    /// Edits every event, on a thread of the service.
    std::function<void(CrashEvent& event)> beforeSend;
};

/// The crash-report service. Once started, it makes an event of every error in the engine's log.
class CrashReports {
public:
    virtual void Start(CrashReportOptions options) = 0;

    /// From now on, events that were caused by an uncaught exception are marked as fatal.
    virtual void ReportUncaughtExceptionsAsFatal() = 0;
    // Additions to all following events.
    virtual void SetUserId(std::string id) = 0;
    virtual void SetCustomKey(std::string name, std::string value) = 0;

protected:
    ~CrashReports() = default;
};

}  // namespace platform
