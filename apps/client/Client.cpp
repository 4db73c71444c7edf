#include "Client.h"

#include <csignal>
#include <fstream>

#include "backend/HostSettings.h"
#include "engine/crypto/Digest.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Quality.h"
#include "engine/interface/Interface.h"
#include "engine/sound/Speakers.h"
#include "engine/storage/JsonFile.h"
#include "game/composition/steps/Reading.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/config/OwnServer.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/project/quality/QualityLevels.h"
#include "platform/Host.h"

namespace {
constexpr auto TITLE = "Marrowgate";
constexpr glm::ivec2 WINDOW_SIZE{1280, 720};
constexpr double FRAME = 1. / 60;

constexpr std::string_view CONTEXT_KEY = Novaru::Core::Network::SelectionStorage::SERVER_SELECTION_CONTEXT_DATA_PKEY;

volatile std::sig_atomic_t isInterrupted = false;

void PrintLine(std::string_view line) {
    fmt::print("{}\n", line);
    std::fflush(stdout);
}

bool NamesServer(const engine::Json& list) {
    return list["profileServerList"].Size() > 0 || list["commandServerListUris"].Size() > 0;
}

/// Whether others than the host could get to read what the game sends him, such as the player's token. Through a
/// forward proxy it passes encrypted.
bool LeadsElsewhere(const engine::Json& content) {
    const engine::Json way = backend::PartsOf(content).way;
    if (std::ranges::any_of(way.Members(), [](const auto& section) { return section.first != "proxy"; })) return true;
    for (const auto& [country, proxies] : way["proxy"]["proxyConfig"].Members())
        for (const auto& [kind, address] : proxies.Members())
            if (kind != "profileServerProxyUrl") return true;
    return false;
}

/// The game's own files are not from a friend.
bool LiesInAssets(const engine::Path& file) {
    std::error_code ignored;
    const engine::Path folder = std::filesystem::weakly_canonical(engine::Resources::FindFolder(), ignored);
    const engine::Path found = std::filesystem::weakly_canonical(file, ignored);
    return std::ranges::mismatch(folder, found).in1 == folder.end();
}

/// The loading scene would otherwise be drawn once as finely as can be, and keep the memory for that.
void TakeStoredQuality() {
    const engine::Preferences& preferences = engine::Preferences::Current();
    if (preferences.HasKey(QualityLevels::GRAPHICS_LEVEL_KEY))
        engine::Quality::Current().SetLevel(preferences.GetInt(QualityLevels::GRAPHICS_LEVEL_KEY));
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
          if (_options.isVerbose || severity == engine::Severity::Error) _errors.Write(line);
      }),
      _runtime(_options.dataFolder) {
    TakeSettingsFiles();
    if (_options.isHeadless) _runtime.settings.LayOver(engine::Json::Object({{"browser", ""}}));
    if (!_options.locale.empty())
        _runtime.settings.LayOver(
            engine::Json::Object({{"device", engine::Json::Object({{"locale", _options.locale}})}}));
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isInterrupted = true; });
}

void Client::TakeSettingsFiles() {
    engine::Json settings = engine::Json::Object(), foreignRules = engine::Json::Object();
    for (const engine::Path& file : _options.settingsFiles) {
        const engine::Json content = engine::ReadSettingsFile(file);
        // A file that names servers of its own is told none of the secrets by which another host knows his friends.
        if (NamesServer(content["serversList"])) settings = backend::PartsOf(settings).harmless;
        else if (settings.Has("signature") && LeadsElsewhere(content))
            throw std::runtime_error(fmt::format(
                "{} could lead elsewhere what you send to your host; start the game without it", file.string()));
        settings.Merge(content);
        if (!LiesInAssets(file)) foreignRules.Merge(content["server"]);
    }
    settings.Remove("host");  // which only the two below set
    if (NamesServer(settings["serversList"]) || NamesServer(_runtime.settings["serversList"])) {
        _runtime.settings.LayOver(settings);
        return NoteHost(settings);
    }
    // The way to the game's own server is its own affair.
    const backend::SettingsParts parts = backend::PartsOf(settings);
    for (const auto& [section, value] : parts.way.Members())
        engine::LogWarning("The setting \"{}\" is left out: it needs a server that the same files name", section);
    _runtime.settings.LayOver(parts.harmless);
    if (foreignRules.Size() > 0) NoteForeignRules(foreignRules);
}

/// The player's device ids are kept by whose servers the settings lead to. On his own server a host is at home, unless
/// he has played there as a guest: a server may move to a friend's machine.
void Client::NoteHost(const engine::Json& settings) {
    const engine::Json host = backend::HostOf(settings);
    const auto isOwn = [&](const char* file) {
        const auto own = engine::Json::TryParse(engine::ReadFile(_options.dataFolder / "server" / file).value_or(""));
        return own && host["name"] == (*own)["serversList"]["publicKey"]["x"];
    };
    const bool isHome = isOwn("friends.json") || isOwn("client-settings.json");
    const platform::Host guestOf{.name = host["name"].StringOr("")};
    if (isHome && !_runtime.preferences.HasKey(guestOf.KeyOf(CONTEXT_KEY))) return;
    _runtime.settings.LayOver(engine::Json::Object({{"host", host}}));
}

/// The account at home keeps what they bring. So the player is asked, or told where there is nobody to ask.
void Client::NoteForeignRules(const engine::Json& rules) {
    if (_options.isHeadless)
        return _errors.Write(
            "play: the settings change the rules of your game at home, and your account there keeps "
            "what they bring");
    _runtime.settings.LayOver(
        engine::Json::Object({{"host", engine::Json::Object({{"rules", engine::Sha256Hex(rules.ToText())}})}}));
}

void Client::StartLocalServerUnlessOneIsConfigured() {
    if (NamesServer(_runtime.settings["serversList"])) return;
    _localServer.emplace(_options.dataFolder, backend::ServerPlace(), _runtime.settings["server"], _options.serverDays);
    *OwnServer::UnixTime = [this] { return _localServer->UnixTime(); };
    _runtime.settings.LayOver(_localServer->ClientSettings());
}

void Client::Run() {
    StartLocalServerUnlessOneIsConfigured();
    OpenWindow();
    _runtime.InstallProject();
    _runtime.services.Start();
    if (_options.sceneFile.empty()) _runtime.LoadFirstScene();
    else ShowScene();
    if (!_options.script.IsEmpty()) TakeSteps();
    else if (_options.sceneFile.empty() || !_options.isHeadless) Play();
}

void Client::OpenWindow() {
    const bool wantsPicture = _options.script.Has("--screenshot");
    const bool hasWindow = wantsPicture || !_options.isHeadless;
    if (hasWindow || _options.size) engine::Screen::Current().SetSize(_options.size.value_or(WINDOW_SIZE));
    if (!hasWindow) return;
    TakeStoredQuality();
    _window = &_runtime.services.Create<window::Window>();
    const bool isShown = !_options.isHeadless && (window::Window::IsDisplayThere() || !wantsPicture);
    try {
        _window->Open(TITLE, isShown, !_options.size);
    } catch (const std::runtime_error& failure) {
        throw std::runtime_error(fmt::format("{}; --headless runs the game without a window", failure.what()));
    }
    if (!isShown) return;
    if (const auto icon = ui::Image::FromBytes("icon", _runtime.resources.Read("icon.png").value_or("")))
        _window->SetIcon(*icon);
    _runtime.services.Create<engine::Speakers>().Open();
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
    const std::optional<double> timeout = _options.script.Timeout();
    while (!_runtime.IsQuitting() && !isInterrupted) {
        RunFrame();
        if (timeout && engine::Time().unscaled >= *timeout)
            throw std::runtime_error(fmt::format("{} seconds ran out", *timeout));
    }
}

void Client::TakeSteps() {
    const auto runFrame = [this] {
        if (isInterrupted) throw std::runtime_error("the steps were interrupted");
        RunFrame();
    };
    const auto savePicture = [this](const engine::Path& file) { _window->SavePicture({file}); };
    steps::Player player({runFrame, PrintLine, savePicture},
                         _options.script.Timeout().value_or(steps::Player::DEFAULT_TIMEOUT));
    player.NoteArrival();
    try {
        _options.script.Run(player);
    } catch (const std::exception&) {
        PrintScreen();
        throw;
    }
    if (_options.script.Has("--until")) PrintLine(fmt::format("peak memory: {} MB", PeakMegabytes()));
}

/// Tells what the player would have seen when a step failed.
void Client::PrintScreen() {
    try {
        for (const std::string& line : steps::ReadScreen()) PrintLine(line);
    } catch (const std::exception& failure) {
        PrintLine(fmt::format("the screen cannot be read: {}", failure.what()));
    }
}

void Client::RunFrame() {
    const double seconds = _options.isFast ? FRAME : _pacer.WaitForFrame(engine::Screen::Current().SecondsPerFrame());
    if (_window) _window->TakeInput();
    if (_options.isFast) return _runtime.loop.RunFrameAhead(seconds);
    engine::SetNow({});  // the device's own date holds, once the frame has added its seconds
    engine::SetNow(engine::Now() - std::chrono::round<engine::Date::duration>(std::chrono::duration<double>(seconds)));
    _runtime.loop.RunFrame(seconds);
}
