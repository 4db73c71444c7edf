#pragma once
#include "engine/Engine.h"
#include "game/state/project/SceneLoader.h"

class GameData;
class LoadDialogs;
class NovaruSplashScreen;
class OptionsLoader;
class ProfileInfo;
namespace Http {
class BattleServer;
}
namespace Novaru::Loading {
class ServerChooser;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// The controller of the loading scene, through which every change of scene passes. On the first entry it waits for the
/// server's data and saves the profile.
class Loading : public engine::Component, public SceneLoader {
protected:
    void OnStart() override;

private:
    void ShowOverlay();
    engine::Flow StartAndLoadingAsync();
    engine::Task<bool> SaveProfile();
    engine::Task<> LoadAsync();
    engine::Task<> WaitForBattleEnd();
    engine::Task<bool> SwapBundle(std::string target);

    static inline engine::PerRun<std::string> _lastLoadedScene;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<LoadDialogs> _dialogs;
    engine::Inject<OptionsLoader> _options;
    engine::Inject<NovaruSplashScreen> _splashScreen;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<Novaru::Loading::ServerChooser> _serverChooser;
};
