/*
 * Installs the project's services on first use and drives the game from a test, either up to a
 * named start-up stage or through a script of steps. Play and Take load the first scene only while
 * none is active, so they can follow one another on a running game.
 */
#include "support/Game.h"

#include "game/common/status/GameStage.h"
#include "game/composition/steps/Script.h"
#include "game/features/loading/NovaruSplashScreen.h"

engine::Container& Game::Started() {
    // The flag is set before the installation, so a call that comes back here during it goes
    // straight on instead of installing twice. Settings for the new profile are looked at on the
    // first call only.
    if (std::exchange(_isInstalled, true)) return Stage::Started();
    // The player has the tutorials behind him, unless the test's settings say how far he is: see NewPlayer.
    if (!settings["server"]["newProfile"].Has("CompletedTutorials"))
        server.Configure(resources.ReadJson("server/trained.json")["server"]);
    InstallProject();
    return Stage::Started();
}

engine::SceneObject& Game::Show(std::string_view text) {
    Started();
    NovaruSplashScreen::SetActive(false, false);
    return Stage::Show(text);
}

Game& Game::Until(std::string_view stage, double seconds) {
    const GameStage* wanted = GameStage::Find(stage);
    // A misspelt stage fails at once, rather than after the whole waiting time.
    if (!wanted) engine::ThrowMissing(fmt::format("stage {}", stage));
    RunUntil([&] { return wanted->IsReached(); }, seconds);
    return *this;
}

Game& Game::Play(std::string_view stage, double seconds) {
    Started();
    if (scenes.ActiveName().empty()) LoadFirstScene();
    return Until(stage, seconds);
}

Game& Game::Veteran() {
    settings.LayOver(resources.ReadJson("server/veteran.json"));
    // Works on the account still to be created, so it belongs before the start.
    server.Configure(settings["server"]);
    return *this;
}

Game& Game::Take(std::string_view steps) {
    const auto script = steps::Script::Parse(steps);
    Started();
    if (script.Has("--until") && scenes.ActiveName().empty()) LoadFirstScene();
    // Each Take starts with an empty list, so Read returns the lines of its own steps only.
    printed.clear();
    // The player gets three functions: one runs frames, one collects printed lines, and the last
    // refuses what would need a window. A timeout in the script goes before the default.
    steps::Player player({[this] { RunFrames(); }, [this](std::string_view line) { printed.emplace_back(line); },
                          [](const engine::Path&) { throw std::logic_error("a test's game has no window"); }},
                         script.Timeout().value_or(steps::Player::DEFAULT_TIMEOUT));
    script.Run(player);
    return *this;
}

std::vector<std::string> Game::Read() { return Take("--wait 0.5 --read").printed; }
