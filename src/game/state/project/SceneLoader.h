#pragma once
#include "engine/Engine.h"

/// Requests a change of scene. Every change passes through the loading scene, whose controller reads the request.
class SceneLoader {
public:
    /// The scene that was last requested with loadScene.
    static inline engine::PerRun<std::string> PreviousScene;

    static void loadScene(std::string sceneName);
    /// Opens the loading scene, which then opens the hangar unless another scene was requested.
    static void gotoLoadingScene();
    /// Reloads the hangar on its main menu, so that all of it reflects a change.
    static void ReloadHangar();
    static void GoToEmptyScene();
    /// Whether a battle is on the screen or being loaded.
    static bool IsBattleShown();

protected:
    /// The scene that the loading scene is to open next; empty for the hangar.
    static inline engine::PerRun<std::string> _loadScene;
};
