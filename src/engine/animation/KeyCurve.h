#pragma once
#include "engine/Engine.h"

namespace engine {

/// Up to four numbers that change smoothly from key to key, and do not swing beyond a key at which they turn back.
class KeyCurve {
public:
    struct Key {
        float time = 0;
        glm::vec4 value{0};
        bool goesStraight = false;  // to the next key, at constant speed
        glm::vec4 slope{0};         // worked out by the curve
    };

    /// The keys are in order of time, and there is at least one. With a period the last key leads back to the first.
    KeyCurve(std::vector<Key> keys, std::optional<float> period);
    glm::vec4 At(float time) const;

private:
    std::vector<Key> _keys;
};

}  // namespace engine
