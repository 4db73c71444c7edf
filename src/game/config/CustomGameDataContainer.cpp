#include "game/config/CustomGameDataContainer.h"

COMPONENT(CustomGameDataContainer, silverMoneyColor, goldMoneyColor, TestString);
