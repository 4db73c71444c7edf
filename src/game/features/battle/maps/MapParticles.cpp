#include "game/features/battle/maps/MapParticles.h"

COMPONENT(MapParticles, _cameraParticles, _groundDustTSL);
