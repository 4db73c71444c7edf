/*
 * Applies COMPONENT to the pools of three item kinds, each with its own Instance.
 */
#include "game/hangar/shops/ShopItemPool.h"

#include "game/hangar/shops/items/Decal.h"
#include "game/hangar/shops/items/Pattern.h"
#include "game/units/VehicleInfo.h"

COMPONENT(ShopItemPool<Decal>);
COMPONENT(ShopItemPool<Pattern>);
COMPONENT(ShopItemPool<VehicleInfo>);
