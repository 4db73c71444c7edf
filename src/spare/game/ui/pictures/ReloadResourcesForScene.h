#pragma once
#include "engine/interface/Sprite.h"

/// Uploads the textures of the listed sprites to the GPU again when its scene starts.
class ReloadResourcesForScene : public engine::Component {
protected:
    void OnStart() override;

private:
    std::vector<engine::Ref<ui::Sprite>> _spritesForReloadTexture;
};
