#include "game/features/hangar/shops/ModuleShop.h"

COMPONENT(ModuleShop);
