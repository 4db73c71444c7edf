#pragma once
#include "engine/Engine.h"

namespace engine {

/// A value that depends on another: straight between its keys, level before the first and behind the last.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<glm::vec2> keys);
    /// None for a curve without keys.
    std::optional<float> At(float x) const;
    bool operator==(const Curve&) const = default;

private:
    std::vector<glm::vec2> _keys;
};
/// In scene texts: x and y of each key, as in "0,1,0.5,0.2,1,0".
bool ReadText(Curve& curve, std::string_view text);

}  // namespace engine
