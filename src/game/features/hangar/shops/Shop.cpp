#include "game/features/hangar/shops/Shop.h"

COMPONENT(Shop);
