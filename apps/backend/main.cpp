#include <csignal>

#include "backend/LocalServer.h"
#include "engine/storage/Files.h"
#include "engine/text/Strings.h"

namespace {

constexpr const char* USAGE =
    "./play --serve [OPTION]...     runs the local game server alone, until it is interrupted\n\n"
    "  --port N             listen on this port of loopback, not on any free one\n"
    "  --data DIR           where the accounts live\n"
    "  --help               show this\n";

/// What the command line asks of the server.
struct Options {
    bool wantsHelp = false;
    int port = 0;
    engine::Path dataFolder = engine::UserDataFolder() / "marrowgate";
};

Options ReadOptions(std::span<char*> arguments) {
    Options options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const std::string_view name = *next++;
        const auto takeValue = [&] {
            if (next == arguments.end()) throw std::invalid_argument(fmt::format("{} needs a value", name));
            return std::string_view(*next++);
        };
        if (name == "--help") options.wantsHelp = true;
        else if (name == "--data") options.dataFolder = takeValue();
        else if (name == "--port") options.port = engine::ParseInteger(takeValue()).value_or(-1);
        else if (name != "--serve") throw std::invalid_argument(fmt::format("there is no option {}", name));
    }
    if (!std::in_range<std::uint16_t>(options.port)) throw std::invalid_argument("--port needs a number up to 65535");
    return options;
}

void Serve(const Options& options) {
    // Blocked before the server's threads start, so that only the wait below hears of them.
    sigset_t interrupts;
    sigemptyset(&interrupts);
    for (int signal : {SIGINT, SIGTERM}) sigaddset(&interrupts, signal);
    pthread_sigmask(SIG_BLOCK, &interrupts, nullptr);

    const backend::LocalServer server(options.dataFolder, options.port);
    const engine::Path settingsFile = options.dataFolder / "server" / "client-settings.json";
    engine::WriteFile(settingsFile, server.ClientSettings().ToText());
    fmt::print("settings: {}\nlistening: {}\n", settingsFile.string(), server.Address());
    std::fflush(stdout);

    int signal = 0;
    sigwait(&interrupts, &signal);
}

}  // namespace

int main(int count, char** arguments) {
    try {
        const Options options = ReadOptions(std::span(arguments, std::size_t(count)).subspan(1));
        if (options.wantsHelp) fmt::print("{}", USAGE);
        else Serve(options);
    } catch (const std::invalid_argument& failure) {
        fmt::print(stderr, "play: {}; --serve --help lists the options\n", failure.what());
        return 2;
    } catch (const std::exception& failure) {
        fmt::print(stderr, "play: {}\n", failure.what());
        return 1;
    }
}
