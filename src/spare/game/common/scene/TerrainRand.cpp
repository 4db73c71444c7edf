#include "engine/Engine.h"

/// Keeps in a scene what was scattered over its terrain, and how. It does nothing in the game.
class TerrainRand : public engine::Component {
public:
    engine::Template model;
    int count = 1000;
    bool randomRotationX = false, randomRotationY = false, randomRotationZ = false;
};

COMPONENT(TerrainRand, model, count, randomRotationX, randomRotationY, randomRotationZ);
