#include "engine/core/Log.h"

#include <cxxabi.h>

#include <cstdlib>
#include <exception>
#include <memory>
#include <mutex>

#include "engine/async/Cancel.h"
#include "engine/core/FailureLine.h"
#include "engine/core/LogStream.h"

namespace engine {

namespace {
std::recursive_mutex mutex;
auto& targets = *new std::vector<const LogTarget::Hear*>;  // never destroyed: statics may log when they end
bool isTelling = false;
thread_local bool isLoggingFailure = false;
}  // namespace

LogTarget::LogTarget(Hear hear) : _hear(std::move(hear)) {
    std::lock_guard lock(mutex);
    targets.push_back(&_hear);
}

LogTarget::~LogTarget() {
    std::lock_guard lock(mutex);
    std::erase(targets, &_hear);
}

/// Failures are logged by handlers that go on, so no target may throw out of them.
void LogLine(std::string_view line, Severity severity) {
    std::lock_guard lock(mutex);
    if (targets.empty() || isTelling) {  // also what a target itself logs
        static auto& errors = *new LogStream(LogStream::ToErrors());
        return errors.Write(line);
    }
    isTelling = true;
    for (auto* hear : targets) {
        try {
            (*hear)(line, severity);
        } catch (...) {  // NOLINT(bugprone-empty-catch): there is nowhere to tell of it
        }
    }
    isTelling = false;
}

bool IsLoggingFailure() { return isLoggingFailure; }

void LogFailure(std::string_view where) {
    isLoggingFailure = true;
    const Finally logged([] { isLoggingFailure = false; });
    try {
        throw;
    } catch (const Cancelled&) {  // NOLINT(bugprone-empty-catch): a cancellation is no failure
    } catch (const std::exception& failure) {
        LogError("{}: {}", where, failure.what());
    } catch (...) {
        LogError("{}: unknown failure", where);
    }
}

void LogFailure(const Object& object, std::string_view callback) {
    LogFailure(fmt::format("{}::{}", NameOf(typeid(object)), callback));
}

std::string NameOf(const std::type_info& type) {
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     &std::free);
    return std::string(WithoutScope(name.get()));
}

}  // namespace engine
