#pragma once
#include "engine/Engine.h"

namespace engine {

/// Whatever sends out sparks, smoke or dust from its object.
class ParticleSystem : public Component {
public:
    virtual void Play() = 0;
    /// Sends no more; those on their way live on.
    virtual void Stop() = 0;

    glm::vec4 startColor{1};  // of those that it sends from now on
};

}  // namespace engine
