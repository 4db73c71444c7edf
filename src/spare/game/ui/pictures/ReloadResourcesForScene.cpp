#include "game/ui/pictures/ReloadResourcesForScene.h"

COMPONENT(ReloadResourcesForScene, _spritesForReloadTexture);

void ReloadResourcesForScene::OnStart() {
    if (_spritesForReloadTexture.empty())
        engine::LogInfo("No sprites specified in GameData for reloading textures. Operation cancelled.");
    for (const auto& sprite : _spritesForReloadTexture)
        if (sprite && sprite->Image()) sprite->SetImage(std::make_shared<ui::Image>(*sprite->Image()));
}
