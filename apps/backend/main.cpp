#include <malloc.h>

#include <csignal>

#include "backend/Allowance.h"
#include "backend/DataFolder.h"
#include "backend/LocalServer.h"
#include "backend/SettingsCheck.h"
#include "backend/rooms/RoomServer.h"
#include "backend/storage/WriteBack.h"
#include "engine/core/Log.h"
#include "engine/core/LogStream.h"
#include "engine/network/SocketAddress.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/FolderOwner.h"
#include "engine/storage/JsonFile.h"
#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"

namespace {

constexpr const char* USAGE =
    "./play --serve [OPTION]...     runs the game server and its room server alone, until it is interrupted\n\n"
    "  --host NAME          open both to friends, who reach this machine by that name or address; else only to "
    "loopback\n"
    "  --port N             listen on ports N and N + 1; else on 7349 and 7350 with --host, and on any without it\n"
    "  --data DIR           where the accounts live\n"
    "  --settings FILE      lay the file's \"server\" section over the server's settings; can be repeated\n"
    "  --server-days N      set the server's date N days ahead\n"
    "  --help               show this\n";

constexpr int PORT_FOR_FRIENDS = 7349, LAST_PORT = 65535;
/// From this size on, memory goes back to the system at once. By default a process keeps what it took for an upload or
/// the hash of a password, each thread for itself.
constexpr int LARGE_BLOCK = 1 << 20;
/// How long the room server rests between two polls.
constexpr timespec TICK{.tv_nsec = 4'000'000};

/// What the command line asks of the server.
struct Options {
    bool wantsHelp = false;
    std::optional<int> port;
    std::optional<std::string> host;
    std::int64_t daysAhead = 0;
    std::vector<engine::Path> settingsFiles;
    engine::Path dataFolder;
};

Options ReadOptions(std::span<char*> arguments) {
    Options options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const std::string_view name = *next++;
        const auto takeValue = [&] {
            if (next == arguments.end() || !**next) throw std::invalid_argument(fmt::format("{} needs a value", name));
            return std::string_view(*next++);
        };
        if (name == "--help") options.wantsHelp = true;
        else if (name == "--data") options.dataFolder = takeValue();
        else if (name == "--settings") options.settingsFiles.emplace_back(takeValue());
        else if (name == "--server-days") options.daysAhead = engine::ParseInteger(takeValue()).value_or(-1);
        else if (name == "--host") options.host = takeValue();
        else if (name == "--port") options.port = engine::ParseInteger(takeValue()).value_or(-1);
        else throw std::invalid_argument(fmt::format("there is no option {}", name));
    }
    if (options.dataFolder.empty() && !options.wantsHelp) options.dataFolder = engine::UserDataFolder() / "marrowgate";
    if (options.port && (*options.port < 0 || *options.port >= LAST_PORT))
        throw std::invalid_argument("--port needs a number below 65535");
    if (options.host && !engine::IsHostName(*options.host))
        throw std::invalid_argument("--host needs a name or an address, without a scheme or a port");
    return options;
}

backend::ServerPlace PlaceOf(const Options& options) {
    const int port = options.port.value_or(options.host ? PORT_FOR_FRIENDS : 0);
    return {.port = port, .roomsPort = port == 0 ? 0 : port + 1, .host = options.host.value_or("")};
}

/// The "server" sections of the files, later ones over earlier ones. The store is closed unless they open it.
engine::Json ReadServerSettings(const std::vector<engine::Path>& files) {
    engine::Json merged = engine::Json::Parse(R"({"server": {"store": {"acceptStandIn": false}}})");
    for (const engine::Path& file : files) merged.Merge(engine::ReadSettingsFile(file));
    return merged["server"];
}

void Complain(std::string_view reason) { engine::LogStream::ToErrors().Write(fmt::format("play: {}", reason)); }

/// The log on the error stream. Strangers can cause lines, but not so many that they fill a disk.
class ServerLog {
public:
    ServerLog() : _target([this](std::string_view line, engine::Severity severity) { Write(line, severity); }) {}

private:
    void Write(std::string_view line, engine::Severity severity) {
        constexpr std::string_view NAMES[] = {"", "warning: ", "error: "};
        const auto now = std::chrono::steady_clock::now();
        _lines.Refill(std::chrono::duration<double>(now - std::exchange(_last, now)).count());
        if (_lines.Left() < 1) return _errors.Drop();
        _lines.Spend(1);
        const auto time = engine::FormatDate(engine::ToLocal(engine::Now()), "yyyy-MM-dd HH:mm:ss");
        _errors.Write(fmt::format("{} {}{}", time, NAMES[int(severity)], line));
    }

    engine::LogStream _errors = engine::LogStream::ToErrors();
    backend::Allowance _lines{1, 1000, 1000};
    std::chrono::steady_clock::time_point _last = std::chrono::steady_clock::now();
    const engine::LogTarget _target;
};

void Serve(const Options& options) {
    // Blocked before the server's threads start, so that only the wait below hears of them.
    sigset_t interrupts;
    sigemptyset(&interrupts);
    for (int signal : {SIGINT, SIGTERM}) sigaddset(&interrupts, signal);
    pthread_sigmask(SIG_BLOCK, &interrupts, nullptr);

    ServerLog log;
    const engine::Path folder = options.dataFolder / "server";
    if (const auto foreign = engine::FindForeignFiles(options.dataFolder, backend::FILES_OF_THE_GAME); !foreign.empty())
        throw std::runtime_error(engine::ExplainForeignFiles(foreign));
    const engine::FolderLock lock(folder);
    if (!lock.IsHeld())
        throw std::runtime_error(fmt::format("another --serve runs on {}; stop it, or name another folder with --data",
                                             options.dataFolder.string()));

    backend::RaiseLimitOfOpenFiles();
    mallopt(M_MMAP_THRESHOLD, LARGE_BLOCK);
    backend::LocalServer server(options.dataFolder, PlaceOf(options), ReadServerSettings(options.settingsFiles),
                                options.daysAhead);
    server.Visit(backend::RequirePlayable);
    server.Visit(backend::LeaveWriteBack);
    const std::jthread writeBack = backend::WriteBackEveryMinute(folder / "server.sqlite");
    // A quick look without --host leaves the friends' file as it is.
    const engine::Path settingsFile = folder / (options.host ? "friends.json" : "client-settings.json");
    engine::WriteFile(settingsFile, server.ClientSettings().ToText());
    engine::LogStream::ToOutput().Write(fmt::format("settings: {}\nrooms: {}\nlistening: {}", settingsFile.string(),
                                                    server.Rooms().Address(), server.Address()));

    using Clock = std::chrono::steady_clock;
    for (auto last = Clock::now(); sigtimedwait(&interrupts, nullptr, &TICK) < 0;) {
        const auto now = Clock::now();
        server.Rooms().Poll(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
}

}  // namespace

int main(int count, char** arguments) {
    try {
        const Options options = ReadOptions(std::span(arguments, std::size_t(count)).subspan(1));
        if (options.wantsHelp) fmt::print("{}", USAGE);
        else Serve(options);
    } catch (const std::invalid_argument& failure) {
        Complain(fmt::format("{}; --serve --help lists the options", failure.what()));
        return 2;
    } catch (const std::exception& failure) {
        Complain(failure.what());
        return 1;
    }
}
