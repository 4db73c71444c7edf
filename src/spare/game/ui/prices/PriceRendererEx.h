#pragma once
#include "game/ui/prices/PriceRenderer.h"

/// Shows a price with separate sprites for gold and for silver.
class PriceRendererEx : public PriceRenderer {
protected:
    void UpdateElements() override;

private:
    std::vector<engine::Ref<ui::Sprite>> _goldSprites, _silverSprites;
};
