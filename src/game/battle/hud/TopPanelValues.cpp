/*
 * Hands TopPanelValues to the engine's component macro without listing a field.
 */
#include "game/battle/hud/TopPanelValues.h"

COMPONENT(TopPanelValues);
