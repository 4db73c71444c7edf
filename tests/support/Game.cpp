#include "support/Game.h"

#include "game/composition/StartupStages.h"
#include "game/features/loading/NovaruSplashScreen.h"

engine::Container& Game::Started() {
    if (!std::exchange(_isInstalled, true)) InstallProject();
    return Stage::Started();
}

engine::SceneObject& Game::Show(std::string_view text) {
    Started();
    NovaruSplashScreen::SetActive(false, false);
    return Stage::Show(text);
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
