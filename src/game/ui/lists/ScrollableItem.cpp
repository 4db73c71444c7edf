/*
 * Declares to the engine the abstract base of list items.
 */
#include "game/ui/lists/ScrollableItem.h"

COMPONENT(ScrollableItem);
