/*
 * Applies COMPONENT to ModuleShop, the only thing done here.
 */
#include "game/hangar/shops/ModuleShop.h"

COMPONENT(ModuleShop);
