/*
 * Stores the name of the wanted scene, then opens the loading scene.
 */
#include "game/state/project/SceneLoader.h"

#include "game/state/project/IHangar.h"

void SceneLoader::loadScene(std::string sceneName) {
    *_loadScene = *PreviousScene = std::move(sceneName);
    gotoLoadingScene();
}

void SceneLoader::gotoLoadingScene() { engine::Scenes::Current().Load("LoadingScene"); }

void SceneLoader::ReloadHangar() {
    *IHangar::IsHangarReloadRequired = true;
    gotoLoadingScene();
}

// While a battle loads, the active scene is still another one, so the requested name counts too.
bool SceneLoader::IsBattleShown() {
    return engine::Scenes::Current().ActiveName().starts_with("scnb") || _loadScene->starts_with("scnb");
}

void SceneLoader::GoToEmptyScene() { engine::Scenes::Current().Load("EmptyScene"); }
