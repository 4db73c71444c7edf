#include "support/Program.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <filesystem>
#include <utility>

#include "engine/async/Clock.h"

Program::Program(const std::string& name, std::vector<std::string> arguments) {
    arguments.insert(arguments.begin(), std::filesystem::canonical("/proc/self/exe").replace_filename(name));
    std::vector<char*> pointers;
    pointers.reserve(arguments.size() + 1);
    for (std::string& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("there is no pipe for " + name);
    _output.reset(fdopen(ends[0], "r"));
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    for (int stream : {STDOUT_FILENO, STDERR_FILENO}) posix_spawn_file_actions_adddup2(&actions, ends[1], stream);
    const int failure = posix_spawn(&_id, pointers[0], &actions, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    if (failure) throw std::runtime_error(name + " cannot be started");
}

// NOLINTNEXTLINE(bugprone-exception-escape): a program that cannot be ended shall stop the test
Program::~Program() {
    if (_id) End(SIGKILL);
}

std::string Program::ReadAfter(std::string_view start) {
    std::string skipped;
    for (std::array<char, 4096> bytes; std::fgets(bytes.data(), bytes.size(), _output.get()); skipped += bytes.data())
        if (const std::string_view line = bytes.data(); line.starts_with(start))
            return std::string(line.substr(0, line.find('\n')).substr(start.size()));
    throw std::runtime_error(fmt::format("no line begins with \"{}\":\n{}", start, skipped));
}

int Program::End(int signal) {
    if (!_id) throw std::logic_error("the program has ended already");
    if (signal) kill(_id, signal);
    int status = 0;
    waitpid(std::exchange(_id, 0), &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

InTheMachinesYear::InTheMachinesYear() {
    using namespace std::chrono;
    const year_month_day today = floor<days>(system_clock::now());
    engine::SetNow(sys_days(today.year() / June / Monday[3]) + hours(12));
}
