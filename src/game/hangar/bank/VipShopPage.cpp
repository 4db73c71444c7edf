/*
 * Applies COMPONENT to VipShopPage, the only thing done here.
 */
#include "game/hangar/bank/VipShopPage.h"

COMPONENT(VipShopPage);
