#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {

/// The limits between which each particle draws a value of its own.
struct Spread {
    float least = 0, most = 0;

    float Draw() const { return Random::Current().Range(least, most); }
};
/// In scene texts: `0.2,0.5`, or one number for both. Negative numbers and a falling pair are refused.
bool ReadText(Spread& spread, std::string_view text);

/// The colours that something runs through during its life, evenly spaced.
struct Gradient {
    std::vector<ui::Color> colors{ui::Color()};

    glm::vec4 At(float share) const;
};
/// In scene texts: one or more colours, `paper,gold,#FF8B2E00`.
bool ReadText(Gradient& gradient, std::string_view text);

}  // namespace engine
