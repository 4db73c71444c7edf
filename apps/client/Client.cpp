#include "Client.h"

#include <csignal>
#include <fstream>

#include "Tapping.h"
#include "engine/graphics/Camera.h"
#include "engine/interface/Interface.h"
#include "engine/sound/Speakers.h"
#include "game/composition/StartupStages.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"

namespace {
constexpr auto TITLE = "Marrowgate";
constexpr glm::ivec2 WINDOW_SIZE{1280, 720};
constexpr double FRAME = 1. / 60;
constexpr double CALM = .4, LONGEST_SETTLING = 3;  // seconds

volatile std::sig_atomic_t isInterrupted = false;

engine::Json ReadSettings(const engine::Path& file) {
    auto settings = engine::ReadFile(file).and_then(engine::Json::TryParse);
    if (!settings || !settings->IsObject())
        throw std::runtime_error(fmt::format("{} holds no JSON object", file.string()));
    return *settings;
}

/// The most memory that this program has held so far.
int PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    int kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == "VmHWM:") status >> kilobytes;
    return kilobytes / 1024;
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
    if (!_options.locale.empty())
        _runtime.settings.LayOver(
            engine::Json::Object({{"device", engine::Json::Object({{"locale", _options.locale}})}}));
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isInterrupted = true; });
}

void Client::StartLocalServerUnlessOneIsConfigured() {
    const engine::Json& list = _runtime.settings["serversList"];
    if (list["profileServerList"].Size() > 0 || list["commandServerListUris"].Size() > 0) return;
    _runtime.settings.LayOver(_localServer.emplace(_options.dataFolder).ClientSettings());
}

void Client::Run() {
    StartLocalServerUnlessOneIsConfigured();
    OpenWindow();
    _runtime.InstallProject();
    _runtime.services.Start();
    try {
        if (_options.sceneFile.empty()) _runtime.LoadFirstScene();
        else ShowScene();
        const bool hasScript = !_options.screenshot.empty() || !_options.clicks.empty();
        if (_options.sceneFile.empty() || !(hasScript || _options.isHeadless)) Play();
        if (hasScript) Settle();
        for (const std::string& name : _options.clicks) Click(name);
    } catch (const std::exception&) {
        TakeScreenshot();  // it shows what was in the way
        throw;
    }
    TakeScreenshot();
}

void Client::OpenWindow() {
    const bool wantsPicture = !_options.screenshot.empty();
    const bool hasWindow = wantsPicture || !_options.isHeadless;
    if (hasWindow || _options.size) engine::Screen::Current().SetSize(_options.size.value_or(WINDOW_SIZE));
    if (!hasWindow) return;
    _window = &_runtime.services.Create<window::Window>();
    const bool isShown = !_options.isHeadless && (window::Window::IsDisplayThere() || !wantsPicture);
    _window->Open(TITLE, isShown);
    if (isShown) _runtime.services.Create<engine::Speakers>().Open();
}

/// A text that has neither a canvas nor a camera is a piece of the interface, and gets a canvas.
void Client::ShowScene() {
    const std::string file = _options.sceneFile.string();
    const std::optional<std::string> text = engine::ReadFile(file);
    if (!text) throw std::runtime_error("cannot read " + file);
    _runtime.scenes.Load(_options.sceneFile.stem(), engine::Template::FromText(file, *text));
    _runtime.scenes.Change();
    if (_runtime.scenes.ActiveName().empty()) throw std::runtime_error(file + " was refused");
    NovaruSplashScreen::SetActive(false, false);
    if (auto& indicator = NovaruSplashScreen::Instance->WaitingIndicator())
        indicator->Owner().SetActive(false);  // the start-up goes on behind the scene, and would show it

    engine::SceneObject& root = _runtime.scenes.Root();
    if (root.GetBelow<ui::Canvas>() || root.GetBelow<engine::Camera>()) return;
    const std::vector<engine::SceneObject*> objects = root.Children();
    engine::SceneObject& canvas = root.Load("canvas: Canvas");
    for (engine::SceneObject* object : objects) object->SetParent(canvas, engine::Keep::Local);
}

void Client::Play() {
    while (!_runtime.IsQuitting() && !isInterrupted) {
        RunFrame();
        if (ReportStages()) return;
        if (_options.timeout && _runtime.loop.clock.unscaled >= *_options.timeout)
            throw std::runtime_error(fmt::format("{} seconds ran out{}", *_options.timeout,
                                                 _options.until.empty() ? "" : " before the stage " + _options.until));
    }
    if (!_options.until.empty()) throw std::runtime_error("the game quit before the stage " + _options.until);
}

void Client::Click(const std::string& name) {
    for (const double end = engine::Time().unscaled + LONGEST_SETTLING; !TryToTap(name); RunFrame())
        if (engine::Time().unscaled >= end) throw std::runtime_error(name + " cannot be tapped");
    Settle();
}

void Client::Settle() {
    const double& now = engine::Time().unscaled;
    const double end = now + LONGEST_SETTLING;
    for (double changedAt = now; now < std::min(changedAt + CALM, end) && !_runtime.IsQuitting() && !isInterrupted;) {
        const std::uint64_t before = engine::SceneObject::Changes();
        RunFrame();
        if (engine::SceneObject::Changes() != before) changedAt = now;
    }
}

void Client::TakeScreenshot() {
    if (!_options.screenshot.empty()) _window->SavePicture({_options.screenshot});
}

void Client::RunFrame() {
    const double seconds = _options.isFast ? FRAME : _pacer.WaitForFrame(engine::Screen::Current().SecondsPerFrame());
    if (_window) _window->TakeInput();
    if (_options.isFast) return _runtime.loop.RunFrameAhead(seconds);
    engine::SetNow({});  // the device's own date holds, once the frame has added its seconds
    engine::SetNow(engine::Now() - std::chrono::round<engine::Date::duration>(std::chrono::duration<double>(seconds)));
    _runtime.loop.RunFrame(seconds);
}

bool Client::ReportStages() {
    if (_options.until.empty()) return false;
    for (auto& [name, isReached] : StartupStages()) {
        if (_reached.contains(name) || !isReached(_runtime.scenes.Services())) continue;
        _reached.insert(name);
        fmt::print("reached: {}\n", name);
        std::fflush(stdout);
        if (name != _options.until) continue;
        fmt::print("peak memory: {} MB\n", PeakMegabytes());
        return true;
    }
    return false;
}
