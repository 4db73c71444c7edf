/*
 * Registers the component with the fields that are listed by name.
 */
#include "game/state/config/CustomGameDataContainer.h"

COMPONENT(CustomGameDataContainer, silverMoneyColor, goldMoneyColor, TestString);
