#include "game/features/battle/hud/TopPanelValues.h"

COMPONENT(TopPanelValues);
