#include "game/ui/pictures/ResourceSprite.h"

/// A picture that is named by its full resource path.
class SpriteFromResources : public ResourceSprite {
protected:
    std::string PathOf(const std::string& name) const override { return name; }
};

COMPONENT(SpriteFromResources);
