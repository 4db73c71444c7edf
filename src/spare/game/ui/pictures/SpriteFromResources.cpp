#include "game/ui/pictures/SpriteFromResources.h"

COMPONENT(SpriteFromResources);
