#include "game/features/soldier/BodykitController.h"

COMPONENT(BodykitController);
