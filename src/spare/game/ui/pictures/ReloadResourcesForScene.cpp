#include "engine/interface/Sprite.h"

/// Uploads the textures of the listed sprites to the GPU again when its scene starts.
class ReloadResourcesForScene : public engine::Component {
protected:
    void OnStart() override {
        if (_spritesForReloadTexture.empty())
            engine::LogInfo("No sprites specified in GameData for reloading textures. Operation cancelled.");
        for (const auto& sprite : _spritesForReloadTexture)
            if (sprite && sprite->Image()) sprite->SetImage(std::make_shared<ui::Image>(*sprite->Image()));
    }

private:
    std::vector<engine::Ref<ui::Sprite>> _spritesForReloadTexture;
};

COMPONENT(ReloadResourcesForScene, _spritesForReloadTexture);
