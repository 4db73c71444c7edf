/*
 * Applies COMPONENT to IapManager, whose store checks derived classes supply.
 */
#include "game/hangar/bank/IapManager.h"

COMPONENT(IapManager);
