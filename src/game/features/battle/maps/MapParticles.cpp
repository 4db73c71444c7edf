#include "game/features/battle/maps/MapParticles.h"

#include "game/features/effects/ParticleSystemWrapper.h"

COMPONENT(MapParticles, _cameraParticles, _groundDust, _groundDustTSL, _groundDustPrefabPath, _cloudsColor,
          _waterTrail);
