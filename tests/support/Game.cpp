#include "support/Game.h"

#include "game/project/StartupStages.h"

engine::Container& Game::Started() {
    if (!std::exchange(_isInstalled, true)) InstallProject();
    return Stage::Started();
}

Game& Game::Until(std::string_view stage, double seconds) {
    const StartupStage* wanted = FindStartupStage(stage);
    if (!wanted) engine::ThrowMissing(fmt::format("stage {}", stage));
    RunUntil([&] { return wanted->isReached(scenes.Services()); }, seconds);
    return *this;
}

Game& Game::Play(std::string_view stage, double seconds) {
    Started();
    if (scenes.ActiveName().empty()) LoadFirstScene();
    return Until(stage, seconds);
}
