#pragma once
#include "game/ui/pictures/ResourceSprite.h"

/// A picture from the textures of the current interface, in the size that suits this device.
class SpriteFromRes : public ResourceSprite {
protected:
    void OnDisabled() override;
    std::string PathOf(const std::string& name) const override;
};
