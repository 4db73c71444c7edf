#pragma once
#include "engine/interface/Sprite.h"

/// Hands the pictures of some sprites to the graphics device anew when its scene starts.
class ReloadResourcesForScene : public engine::Component {
protected:
    void OnStart() override;

private:
    std::vector<engine::Ref<ui::Sprite>> _spritesForReloadTexture;
};
