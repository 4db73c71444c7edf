#pragma once
#include "game/ui/pictures/ResourceSprite.h"

/// A picture by its whole path in the resources.
class SpriteFromResources : public ResourceSprite {
protected:
    std::string PathOf(const std::string& name) const override { return name; }
};
