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

void SceneLoader::GoToEmptyScene() { engine::Scenes::Current().Load("EmptyScene"); }
