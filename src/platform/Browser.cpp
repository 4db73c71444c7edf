#include "platform/Browser.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace platform {

namespace {
/// Opens the browser that the desktop or the variable BROWSER names. No setting names a program: settings files come
/// from friends.
constexpr const char* PROGRAM = "xdg-open";
constexpr int STILL_RUNNING = -1, NO_PROGRAM = 127;
constexpr double START_SECONDS = 10;  // a program that ends later had opened the page
}  // namespace

void Browser::Open(const std::string& address) {
    if ((!address.starts_with("http://") && !address.starts_with("https://")) || address.contains('\0'))
        return engine::LogError("The browser opens only http and https addresses");
    onOpen.Raise(address);

    if ((*_settings)["browser"].StringOr("").empty()) return;
    std::string program = PROGRAM, argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    const bool isStarted = posix_spawnp(&child, PROGRAM, nullptr, nullptr, arguments, environ) == 0;
    const auto exitCode = std::make_shared<std::atomic<int>>(isStarted ? STILL_RUNNING : NO_PROGRAM);
    FollowStart(address.substr(0, address.find('?')), exitCode);
    if (!isStarted) return engine::LogError("The browser cannot be started: there is no {}", PROGRAM);
    std::thread([child, exitCode] {
        int status = 0;
        waitpid(child, &status, 0);
        *exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 0;
    }).detach();
}

/// The program that chooses a browser ends at once, and with an error if there is none.
engine::Flow Browser::FollowStart(std::string page, std::shared_ptr<std::atomic<int>> exitCode) {
    const auto hasEnded = [exitCode] { return *exitCode != STILL_RUNNING; };
    co_await engine::NextFrame();
    co_await engine::AnyOf(engine::Until(hasEnded), engine::RealSeconds(START_SECONDS));
    if (hasEnded() && *exitCode != 0) onFailure.Raise(page);
}

}  // namespace platform
