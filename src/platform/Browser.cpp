#include "platform/Browser.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace platform {

void Browser::Open(const std::string& address) {
    if ((!address.starts_with("http://") && !address.starts_with("https://")) || address.contains('\0'))
        return engine::LogError("The browser opens only http and https addresses");
    onOpen.Raise(address);

    std::string program = (*_settings)["browser"].StringOr(""), argument = address;
    if (program.empty()) return;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return engine::LogError("The browser cannot be started: there is no {}", program);
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
}

}  // namespace platform
