/*
 * Applies the engine's component macro to the item pools of decals, patterns and units.
 */
#include "game/state/catalogue/items/ShopItemPool.h"

#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/units/VehicleInfo.h"

COMPONENT(ShopItemPool<Decal>);
COMPONENT(ShopItemPool<Pattern>);
COMPONENT(ShopItemPool<VehicleInfo>);
