#include "Client.h"

#include <csignal>

#include "game/project/StartupStages.h"

namespace {
using Seconds = std::chrono::duration<double>;
constexpr double FRAME = 1. / 60;

volatile std::sig_atomic_t isInterrupted = false;

engine::Json ReadSettings(const engine::Path& file) {
    auto settings = engine::ReadFile(file).and_then(engine::Json::TryParse);
    if (!settings || !settings->IsObject())
        throw std::runtime_error(fmt::format("{} holds no JSON object", file.string()));
    return *settings;
}
}  // namespace

Client::Client(Options options)
    : _options(std::move(options)),
      _logFile(_options.dataFolder / "client.log"),
      _console([this](std::string_view line, engine::Severity severity) {
          if (_options.isVerbose || severity == engine::Severity::Error) fmt::print(stderr, "{}\n", line);
      }),
      _runtime(_options.dataFolder) {
    if (!_options.settingsFile.empty()) _runtime.settings.LayOver(ReadSettings(_options.settingsFile));
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isInterrupted = true; });
}

void Client::StartLocalServerUnlessOneIsConfigured() {
    const engine::Json& list = _runtime.settings["serversList"];
    if (list["profileServerList"].Size() > 0 || list["commandServerListUris"].Size() > 0) return;
    _runtime.settings.LayOver(_localServer.emplace(_options.dataFolder).ClientSettings());
}

void Client::Run() {
    StartLocalServerUnlessOneIsConfigured();
    _runtime.InstallProject();
    _runtime.services.Start();
    _runtime.LoadFirstScene();
    while (!_runtime.IsQuitting() && !isInterrupted) {
        RunFrame();
        if (ReportStages()) return;
        if (_options.timeout && _runtime.loop.clock.unscaled >= *_options.timeout)
            throw std::runtime_error(fmt::format("{} seconds ran out{}", *_options.timeout,
                                                 _options.until.empty() ? "" : " before the stage " + _options.until));
    }
    if (!_options.until.empty()) throw std::runtime_error("the game quit before the stage " + _options.until);
}

void Client::RunFrame() {
    if (_options.isFast) return _runtime.loop.RunFrameAhead(FRAME);
    std::this_thread::sleep_until(_lastFrame + Seconds(FRAME));
    auto now = std::chrono::steady_clock::now();
    engine::SetNow({});  // the device's own date holds
    _runtime.loop.RunFrame(Seconds(now - std::exchange(_lastFrame, now)).count());
}

bool Client::ReportStages() {
    if (_options.until.empty()) return false;
    for (auto& [name, isReached] : StartupStages()) {
        if (_reached.contains(name) || !isReached(_runtime.scenes.Services())) continue;
        _reached.insert(name);
        fmt::print("reached: {}\n", name);
        std::fflush(stdout);
        if (name == _options.until) return true;
    }
    return false;
}
