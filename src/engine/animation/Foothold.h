#pragma once
#include "engine/Engine.h"

namespace engine {

/// Keeps a planted foot on its spot in the world, whatever the body does meanwhile. A foot that the clips lift returns
/// to them; one that is left too far behind or twisted, as in a turn on the spot, takes a small step of its own.
class Foothold {
public:
    struct Stance {
        glm::vec3 position{0};  // in the world
        float yaw = 0;          // of the body when the foot was set down
    };

    /// Where the foot is, given where the clips want it.
    Stance Follow(const Stance& wanted, bool isLifted, bool mayStep, float seconds);
    /// Whether it is off the ground.
    bool IsInTheAir() const { return _isInTheAir; }

private:
    void Hold(const Stance& wanted);
    bool NeedsStep(const Stance& wanted, float seconds) const;

    std::optional<Stance> _last;
    glm::vec3 _lastWanted{0};
    glm::vec3 _offset{0};  // from where the clips want it, along the ground
    float _twist = 0;
    float _stepSecondsLeft = 0;
    bool _isInTheAir = false;
};

}  // namespace engine
