#include "game/features/hangar/bank/VipShopPage.h"

COMPONENT(VipShopPage);
