#include "engine/graphics/ParticleSystem.h"

COMPONENT(engine::ParticleSystem);
