#include "game/features/matchmaking/SquadFacade.h"

COMPONENT(SquadFacade);
