/*
 * Applies COMPONENT to BodykitController, the only thing done here.
 */
#include "game/hangar/showcase/BodykitController.h"

COMPONENT(BodykitController);
