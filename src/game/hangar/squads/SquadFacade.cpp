/*
 * Applies COMPONENT to SquadFacade, the only thing done here.
 */
#include "game/hangar/squads/SquadFacade.h"

COMPONENT(SquadFacade);
