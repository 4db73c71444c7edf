#include "game/features/battle/hud/InterfaceModuleBase.h"

COMPONENT(InterfaceModuleBase, _wrapper);
